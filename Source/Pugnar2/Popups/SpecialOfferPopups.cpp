#include "Popups/SpecialOfferPopups.h"

#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2ControllerArenasIntroduction.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "OfferScreens/PG2PopupMailingListWidget.h"
#include "Popups/PG2OfferItemOfTheDayWidget.h"
#include "Popups/PG2PopupBlackFridayWidget.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupDiscordWidget.h"
#include "Popups/PG2PopupDoubleOffer.h"
#include "Popups/PG2PopupRateUs.h"
#include "Popups/PG2PopupSale.h"
#include "Popups/PG2PopupUpdateReward.h"
#include "Store/PG2ControllerStore.h"

namespace
{
using FOpen = void (*)(UPG2GameInstance& Game, const FString& Place);

const TMap<FString, FOpen>& GetPopups()
{
	static const TMap<FString, FOpen> Popups = {{TEXT("DoubleOffer"), &UPG2PopupDoubleOffer::OpenPopup},
		{TEXT("Subscription"),
			[](UPG2GameInstance& Game, const FString& Place)
			{ Game.GetControllerStore()->ShowSubscriptionPopup(Place); }},
		{TEXT("BlackFridayPopup"),
			[](UPG2GameInstance& Game, const FString& Place)
			{ UPG2PopupBlackFridayWidget::Open(*Game.GetMenuHUD(), Place); }},
		{TEXT("DiscordPopup"),
			[](UPG2GameInstance& Game, const FString& Place)
			{ UPG2PopupDiscordWidget::Open(*Game.GetMenuHUD(), Place); }},
		{TEXT("ItemOfTheDayPopup"),
			[](UPG2GameInstance& Game, const FString& Place)
			{ UPG2OfferItemOfTheDayWidget::Open(*Game.GetMenuHUD(), Place); }},
		{TEXT("ArenasIntroductionPopup"),
			[](UPG2GameInstance& Game, const FString& Place)
			{ Game.GetControllerArenasIntroduction()->Show(EArenasIntroduction::OnRequest, Place); }},
		{TEXT("LiveOpsPopup"), [](UPG2GameInstance& Game, const FString& Place) {
			 Game.GetControllerLiveOpsWidgets()->ShowEvent(Place);
		 }}};
	return Popups;
}

/** The popup on top, and none that lies over it. */
void RunWhenClosed(UPG2PopupController& Popups, const FSimpleDelegate& OnClosed)
{
	const TWeakObjectPtr<UObject> Popup = Popups.GetTopPopup()->GetPopupObject();
	const TSharedRef<FDelegateHandle> Handle = MakeShared<FDelegateHandle>();
	*Handle = Popups.OnPopupClosed.AddWeakLambda(&Popups,
		[&Popups, Popup, OnClosed, Handle](bool)
		{
			if (Popup && Popups.IsPopupKnown(Popup.Get()))
				return;
			const FSimpleDelegate Next = OnClosed;
			// This ends the lambda, too.
			Popups.OnPopupClosed.Remove(*Handle);
			Next.ExecuteIfBound();
		});
}
}

bool SpecialOfferPopups::Show(UPG2GameInstance& Game, const FOfferRequest& Request)
{
	const FOpen* Open = GetPopups().Find(Request.Offer);
	if (!Open || !Game.GetMenuHUD())
		return false;
	UPG2PopupController& Popups = *Game.GetMenuHUD()->GetPopupController();
	const IPG2PopupInterface* Before = Popups.GetTopPopup();
	(*Open)(Game, Request.Place);
	if (Popups.GetTopPopup() == Before)
		return false;
	RunWhenClosed(Popups, Request.OnClosed);
	return true;
}

void SpecialOfferPopups::ShowOnCareerMap(APG2HUD& HUD, bool bJustWon)
{
	UPG2ControllerStore* Store = HUD.GetGameInstance<UPG2GameInstance>()->GetControllerStore();
	if (HUD.CheckPopupVisible())
	{
		// If that is an offer, it has taken the place of the store's own popup now, and not at the next visit as well.
		if (Store)
			Store->bSkipNextPopup = false;
		return;
	}
	// Who has just won may well say something nice, but wants to go on.
	if (UPG2PopupRateUs::OpenIfDue(HUD) || bJustWon)
		return;
	if ((Store && Store->ShowSubscriptionRewardIfDue()) || UPG2PopupUpdateReward::OpenIfDue(HUD))
		return;
	UPG2PopupSale::OpenIfDue(HUD);
	if (!HUD.CheckPopupVisible())
		UPG2PopupMailingListWidget::OpenIfDue(HUD);
}
