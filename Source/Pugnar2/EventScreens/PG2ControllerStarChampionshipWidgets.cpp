#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"

#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "EventScreens/PG2PopupStarChampionshipQualifiedWidget.h"
#include "EventScreens/PG2StarChampionshipBoxerEntryWidget.h"
#include "EventScreens/PG2StarChampionshipFightRecordEntry.h"
#include "EventScreens/PG2StarChampionshipFightsRecordList.h"
#include "EventScreens/PG2StarChampionshipLeaderboardEntry.h"
#include "EventScreens/PG2StarChampionshipLeaderboardList.h"
#include "EventScreens/PG2StarChampionshipMainWidget.h"
#include "EventScreens/PG2StarChampionshipNotificationWidget.h"
#include "EventScreens/PG2StarChampionshipRulesPopup.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAds.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "Shared/GameText.h"

UPG2ControllerStarChampionshipWidgets::UPG2ControllerStarChampionshipWidgets()
{
	StarChampMainWidgetClass = UPG2StarChampionshipMainWidget::StaticClass();
	StarChampNotificationClass = UPG2StarChampionshipNotificationWidget::StaticClass();
	StarChampRulesPopupClass = UPG2StarChampionshipRulesPopup::StaticClass();
	StarChampFightsRecordsPopupClass = UPG2StarChampionshipFightsRecordList::StaticClass();
	StarChampFightsRecordEntryClass = UPG2StarChampionshipFightRecordEntry::StaticClass();
	StarChampLeaderbaordPopupClass = UPG2StarChampionshipLeaderboardList::StaticClass();
	StarChampEntryLeaderboardEntryClass = UPG2StarChampionshipLeaderboardEntry::StaticClass();
	StarChampBoxerEntryClass = UPG2StarChampionshipBoxerEntryWidget::StaticClass();
	StarChampQualifiedPopupClass = UPG2PopupStarChampionshipQualifiedWidget::StaticClass();
}

void UPG2ControllerStarChampionshipWidgets::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (UPG2ControllerCareerCarouselMenu* Carousel = GameInstance->GetControllerCareerCarouselMenu())
		Carousel->OnOpenChanged.AddUObject(this, &UPG2ControllerStarChampionshipWidgets::OnCarouselOpenChanged);
}

void UPG2ControllerStarChampionshipWidgets::OnCarouselOpenChanged(bool bOpen)
{
	ReleaseStarChampNotification();
	const UPG2ControllerStarChampionshipMaster* Master = GameInstance->GetControllerStarChampionshipMaster();
	const UPG2ControllerStarChampionship* Open = GameInstance->GetControllerStarChampionshipOpenClass();
	// The fights of the last round are decided as soon as he looks at them, before he could spend anything.
	if (!bOpen || !Master || !Master->IsChampionshipAvailable() || !Open->HasJoined() || Open->IsBlocked()
		|| Open->IsLastRound())
		return;
	if (GameInstance->GetPlayerProfile()->GetStarChampionshipTokens() <= 0)
		OfferFreeToken();
	else if (Master->AreNotificationsEnabled())
		StarChampNotification =
			GameInstance->GetControllerWidgets()->CreateWidget<UPG2StarChampionshipNotificationWidget>(
				StarChampNotificationClass, EWA_MainMenu);
}

void UPG2ControllerStarChampionshipWidgets::OfferFreeToken()
{
	const TCHAR* const Texts = TEXT("STAR_CHAMPIONSHIP");
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!HUD || HUD->GetPopupController()->IsAnyPopupShown()
		|| !GameInstance->GetControllerAds()->CanShowAd(ERVPlacement::ERV_StarChampionship)
		|| !GameInstance->GetControllerStarChampionshipOpenClass()->TakeFreeTokenOffer())
		return;
	HUD->ShowMessagePopup(false,
		{{SMK_Title, GetText(Texts, TEXT("FREE_TOKEN"))}, {SMK_Message, GetText(Texts, TEXT("FREE_TOKEN_VIDEO"))},
			{SMK_LeftButton, GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG NO")), {}, PaletteSlate},
			{SMK_RightButton, GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG YES")),
				FSimpleDelegate::CreateUObject(this, &UPG2ControllerStarChampionshipWidgets::WatchVideoForToken)}});
}

void UPG2ControllerStarChampionshipWidgets::WatchVideoForToken()
{
	const auto OnFinished = [this](ERVPlacement, bool bWatched)
	{
		if (!bWatched)
			return;
		GetPlayerPurse(*GameInstance)
			.AddCurrency(1, ECurrencyType::ECT_StarChampionshipToken, true, TEXT("StarChampionshipRV"));
		if (StarChampionshipMainWidget)
			StarChampionshipMainWidget->RefreshTokens();
	};
	GameInstance->GetControllerAds()->ShowRewardedVideo(
		ERVPlacement::ERV_StarChampionship, FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

void UPG2ControllerStarChampionshipWidgets::ReleaseStarChampNotification()
{
	if (StarChampNotification)
		GameInstance->GetControllerWidgets()->ReleaseWidget(StarChampNotification);
	StarChampNotification = nullptr;
}

UPG2StarChampionshipMainWidget* UPG2ControllerStarChampionshipWidgets::GetOrCreateMainWidget()
{
	const UPG2ControllerStarChampionship* Open = GameInstance->GetControllerStarChampionshipOpenClass();
	if (!StarChampionshipMainWidget && Open && Open->IsAvailable())
		StarChampionshipMainWidget = GameInstance->GetControllerWidgets()->CreateWidget<UPG2StarChampionshipMainWidget>(
			StarChampMainWidgetClass, EWA_MainMenu);
	return StarChampionshipMainWidget;
}

void UPG2ControllerStarChampionshipWidgets::RemoveMainWidget()
{
	if (StarChampionshipMainWidget)
		GameInstance->GetControllerWidgets()->ReleaseWidget(StarChampionshipMainWidget);
	StarChampionshipMainWidget = nullptr;
}
