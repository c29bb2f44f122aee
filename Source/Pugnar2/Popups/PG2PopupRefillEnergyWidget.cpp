#include "Popups/PG2PopupRefillEnergyWidget.h"

#include "Popups/PG2ControllerRefillEnergyWidgets.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Game/PG2GameInstance.h"
#include "Menu/TopBarTexts.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Popups/PG2EnergyBarWidget.h"
#include "Popups/PG2PopupConditionRefill.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UMG/Common/WidgetHelpers.h"

namespace
{
struct FDescriptionRow
{
	int32 FirstMax, LastMax;
	int32 First, Last;
	const TCHAR* TextKey;
	int32 Level;
};
/** Of those that fit, the last one counts. */
constexpr FDescriptionRow Descriptions[] = {
	{0, 5, 0, MAX_int32, TEXT("ENERGY_HALF"), 1},
	{6, 7, 3, MAX_int32, TEXT("ENERGY_HALF"), 1},
	{8, 8, 4, 6, TEXT("ENERGY_HALF"), 1},
	{10, 10, 4, 7, TEXT("ENERGY_HALF"), 1},
	{8, 8, 7, MAX_int32, TEXT("ENERGY_ALMOST_FULL"), 0},
	{10, 10, 8, MAX_int32, TEXT("ENERGY_ALMOST_FULL"), 0},
	{8, 8, 3, 3, TEXT("ENERGY_LESS_THAN_HALF"), 2},
	{10, 10, 3, 3, TEXT("ENERGY_LESS_THAN_HALF"), 2},
	{6, 8, 2, 2, TEXT("ENERGY_ALMOST_ZERO"), 2},
	{10, 10, 2, 2, TEXT("ENERGY_ALMOST_ZERO"), 2},
	{0, MAX_int32, 1, 1, TEXT("ENERGY_NEAR_ZERO"), 2},
};
constexpr FLinearColor LevelColors[] = {PaletteLime, PaletteGold, PaletteOrange, PaletteRed};

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

FString GetUnlimitedText()
{
	return GetText(TEXT("STORE"), TEXT("TEXT_UNLIMITED")) + TEXT(" ") + GetText(TEXT("POPUPS"), TEXT("ENERGY"));
}

/** Whoever has free refills of his own also reads how many. */
void ShowPrice(UWidget* Box, UPG2TextBlock* Amount, UPG2Image* Icon, const FRefillPrice& Price, int32 Free = 0)
{
	Show(Box, Price.Amount > 0 || Free > 0);
	Show(Icon, Price.Amount > 0);
	SetText(Amount,
		Price.Amount > 0 ? FString::FromInt(Price.Amount)
						 : GetText(TEXT("LOTTERY"), TEXT("FREE")) + FString::Printf(TEXT(" (%d)"), Free));
	if (Icon)
		Icon->ShowAtlasItem(FCurrencyLook::Find(Price.IsVideo() ? ECurrencyType::ECT_Ad : Price.Currency).Icon);
}
}

FConditionDescription FConditionDescription::Find(int32 MaxCondition, int32 CurrentCondition)
{
	if (CurrentCondition == 0)
		return {TEXT("ENERGY_ZERO"), 3};
	if (CurrentCondition == MaxCondition)
		return {TEXT("ENERGY_FULL"), 0};
	FConditionDescription Found;
	for (const FDescriptionRow& Row : Descriptions)
	{
		if (MaxCondition >= Row.FirstMax && MaxCondition <= Row.LastMax && CurrentCondition >= Row.First
			&& CurrentCondition <= Row.Last)
			Found = {Row.TextKey, Row.Level};
	}
	return Found;
}

void UPG2PopupRefillEnergyWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const TCHAR* const Table = TEXT("CONDITION_POPUP_REFILL");
	SetText(EnergyTitleTextBlockRef, GetText(TEXT("POPUPS"), TEXT("ENERGY")));
	SetText(ExtraSlotsText, GetText(TEXT("POPUPS"), TEXT("MORE_ENERGY_SLOTS")));
#define SET_UP(Button, Text, Color, Handler) \
	if (Button) \
	{ \
		Button->SetButtonText(Text); \
		Button->SetButtonColor(Color); \
		OnClick(Button, &UPG2PopupRefillEnergyWidget::Handler); \
	}
	SET_UP(SingleRefillButton, GetText(Table, TEXT("1_REFILL")), PaletteGreen, OnButtonRefillReleased)
	SET_UP(SingleCashButton, GetText(Table, TEXT("1_REFILL")), PaletteGreen, OnSingleCashReleased)
	SET_UP(FullRefillButton, GetText(Table, TEXT("FULL_REFILL")), PaletteGreen, OnMaxButtonReleased)
	SET_UP(FullCashButton, GetText(Table, TEXT("FULL_REFILL")), PaletteGreen, OnFullCashReleased)
	SET_UP(FightButton, GetText(TEXT("MAIN_MENU"), TEXT("MM FIGHT")), PaletteRed, OnFightButtonReleased)
	SET_UP(UnlimitedButton, GetUnlimitedText(), PaletteBlue, OnUnlimitedReleased)
	SET_UP(BackButton, GetText(TEXT("OPTIONS"), TEXT("BACK")), PaletteDarkGrey, OnButtonBackReleased)
#undef SET_UP
}

void UPG2PopupRefillEnergyWidget::Setup(UPG2PopupConditionRefill* InKeeper)
{
	StopFollowing();
	Keeper = InKeeper;
	Keeper->OnConditionShown.AddUObject(this, &UPG2PopupRefillEnergyWidget::Refresh);
	Keeper->OnCountdown.AddUObject(this, &UPG2PopupRefillEnergyWidget::RefreshEverySecond);
	Keeper->UpdateCondition();
	Refresh();
	StartLesson();
}

void UPG2PopupRefillEnergyWidget::StartLesson()
{
	if (!TutorialLayerRef || !TutorialLayerRef->ButtonAllRef || !Keeper->IsFirstRefillDue())
		return;
	TutorialLayerRef->ShowOverScreen(*this, GetText(TEXT("ONBOARDING 1.3"), TEXT("TUTORIAL_MENU_45_1_3")));
	TutorialLayerRef->ButtonAllRef->SetVisibility(ESlateVisibility::Visible);
	OnClick(TutorialLayerRef->ButtonAllRef, &UPG2PopupRefillEnergyWidget::OnTutorialScreenClicked);
}

void UPG2PopupRefillEnergyWidget::OnTutorialScreenClicked()
{
	constexpr float UntilLaidOut = 0.1f;
	if (!Keeper->IsFirstRefillDue())
		return;
	const FRefillPrice Price = Keeper->PayFirstRefill();
	RefreshButtons();
	TutorialLayerRef->ShowOverScreen(*this,
		GetText(TEXT("ONBOARDING 1.3"), TEXT("TUTORIAL_MENU_46_1_3"))
			.Replace(TEXT("<number>"), *FString::FromInt(Price.Amount)),
		{FullRefillButton});
	TutorialLayerRef->ButtonAllRef->SetVisibility(ESlateVisibility::Collapsed);
	if (FullRefillButton)
		TutorialLayerRef->SetFingerToButton(
			FullRefillButton->ButtonRef, ETutorialFingerDirection::UpLeft, UntilLaidOut);
}

void UPG2PopupRefillEnergyWidget::StopFollowing()
{
	if (!Keeper)
		return;
	Keeper->OnConditionShown.RemoveAll(this);
	Keeper->OnCountdown.RemoveAll(this);
}

void UPG2PopupRefillEnergyWidget::Refresh()
{
	const UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
	if (EnergyBar)
		EnergyBar->SetCondition(Profile.GetCondition(), Profile.GetMaxCondition());
	UpdateConditionDescription(Profile.GetMaxCondition(), Profile.GetCondition());
	RefreshEverySecond();
	if (TutorialLayerRef && Profile.GetCondition() > 0)
		TutorialLayerRef->HideTutorialHighlights();
}

void UPG2PopupRefillEnergyWidget::UpdateConditionDescription(int32 MaxCondition, int32 CurrentCondition)
{
	const FConditionDescription Description = FConditionDescription::Find(MaxCondition, CurrentCondition);
	if (!Description.TextKey)
		return;
	SetText(Description1TextBlockRef, GetText(TEXT("POPUPS"), Description.TextKey));
	if (ConditionGlowImageRef)
		ConditionGlowImageRef->SetColorAndOpacity(LevelColors[Description.Level].CopyWithNewOpacity(0.35f));
}

void UPG2PopupRefillEnergyWidget::RefreshEverySecond()
{
	RefreshTimer();
	// There may be a video now.
	RefreshButtons();
}

void UPG2PopupRefillEnergyWidget::RefreshTimer()
{
	const FString Unlimited = TopBarTexts::GetUnlimitedTime(*GetPG2GameInstance()->GetPlayerProfile());
	Show(UnlimitedTimerTextBlockRef, !Unlimited.IsEmpty());
	Show(TimerTextBlockRef, Unlimited.IsEmpty());
	SetText(UnlimitedTimerTextBlockRef, GetUnlimitedText() + TEXT(" : ") + Unlimited);
	const int32 Seconds = Keeper->GetSecondsLeft();
	SetText(TimerTextBlockRef,
		GetText(TEXT("POPUPS"), TEXT("FREE_REFILL"))
			+ FString::Printf(TEXT(" : %02d:%02d"), Seconds / 60, Seconds % 60));
	if (EnergyBar && Seconds > 0)
		EnergyBar->SetNextPointProgress(Keeper->GetNextPointProgress());
}

void UPG2PopupRefillEnergyWidget::RefreshButtons()
{
	const FConditionOffer& Offer = Keeper->ShowOffer();
	const UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
	Show(SingleRefillBoxRef, Offer.bSingle);
	ShowPrice(
		SinglePriceBoxRef, SinglePriceTextBlockRef, SinglePriceImageRef, Offer.SinglePrice, Profile.GetFreeRefills());
	ShowPrice(SingleCashBoxRef, SingleCashTextBlockRef, SingleCashImageRef,
		Offer.bSingle ? Offer.SingleCash : FRefillPrice());
	Show(FullRefillBoxRef, Offer.bFull);
	ShowPrice(FullPriceBoxRef, FullPriceTextBlockRef, FullPriceImageRef, Offer.FullPrice, Profile.GetFreeFullRefills());
	ShowPrice(FullCashBoxRef, FullCashTextBlockRef, FullCashImageRef, Offer.bFull ? Offer.FullCash : FRefillPrice());
	Show(FightButton, Offer.bRested);
	Show(UnlimitedButton, !Offer.bRested && Keeper->IsUnlimitedOnSale());
}

void UPG2PopupRefillEnergyWidget::OnButtonRefillReleased()
{
	Keeper->RefillOne();
}

void UPG2PopupRefillEnergyWidget::OnSingleCashReleased()
{
	Keeper->BuyForMoney(false);
}

void UPG2PopupRefillEnergyWidget::OnMaxButtonReleased()
{
	Keeper->RefillAll();
}

void UPG2PopupRefillEnergyWidget::OnFullCashReleased()
{
	Keeper->BuyForMoney(true);
}

void UPG2PopupRefillEnergyWidget::OnUnlimitedReleased()
{
	const FOfferRequest Request{.Offer = TEXT("MicroSubscriptionOffer"), .Place = TEXT("ConditionRefill")};
	if (!GetPG2GameInstance()->GetControllerOffers()->TryShowOffer(Request, true, false))
		Keeper->OfferUnlimited();
}

void UPG2PopupRefillEnergyWidget::OnButtonBackReleased()
{
	Keeper->Report(TEXT("Back"), false);
	Dismiss();
}

void UPG2PopupRefillEnergyWidget::OnPopupClosed()
{
	Super::OnPopupClosed();
	StopFollowing();
	GetPG2GameInstance()->GetControllerRefillEnergyWidgets()->PopupConditionWidget = nullptr;
}

void UPG2PopupRefillEnergyWidget::OnFightButtonReleased()
{
	UPG2PopupConditionRefill* const OldKeeper = Keeper;
	OldKeeper->Report(TEXT("Fight"), false);
	Dismiss();
	OldKeeper->GoToFight();
}
