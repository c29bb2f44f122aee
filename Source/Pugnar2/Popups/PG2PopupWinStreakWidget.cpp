#include "Popups/PG2PopupWinStreakWidget.h"

#include "Events/PG2ControllerWinStreak.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "OfferScreens/PG2OfferSale.h"
#include "Popups/PopupReport.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWithIconWidget.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2PopupWinStreakWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetupOffer({TEXT("WinStreakPopup")});
	Sale->OnSold.AddUObject(this, &UPG2PopupWinStreakWidget::OnVideosWatched);
	ShowTexts();
	OnRelease(BuyWithHcButtonRef, &UPG2PopupWinStreakWidget::BuyWithHcButtonReleased);
}

void UPG2PopupWinStreakWidget::ShowTexts()
{
	using WidgetHelpers::SetText;
	const auto GetText = [](const TCHAR* Key) { return ::GetText(TEXT("WINSTREAK"), Key); };
	SetText(TitleTextRef, GetText(TEXT("NOT END")));
	SetText(DescTopTextRef, GetText(TEXT("OH NO")));
	SetText(DescCenterTextRef, GetText(TEXT("TO CONTINUE")));
	SetText(CurrencyTextRef, GetText(TEXT("NOT ENOUGH CURRENCY")));
	WidgetHelpers::Show(CurrencyTextRef, false);
	for (UWidget* Part : {static_cast<UWidget*>(WatchAdButtonRef), static_cast<UWidget*>(OrTextRef)})
		WidgetHelpers::Show(Part, Sale->CanWatchVideo());
	Price = GetStreak().GetProtectionCost();
	const int32 Streak = GetStreak().GetLostStreak();
	SetText(PercentTextRef, FString::Printf(TEXT("+%d%%"), Streak));
	BuyWithHcButtonRef->SetButtonText(FString::FromInt(Price));
	BuyWithHcButtonRef->IconImageRef->ShowAtlasItem(TEXT("IT_hard_currency"));
	if (const auto* Videos = Cast<UPG2RhomboidButtonWithIconWidget>(WatchAdButtonRef))
		Videos->IconImageRef->ShowAtlasItem(TEXT("IT_icon_watch_ad"));
	UpdateWinStreakArrowPosition(static_cast<float>(Streak) / 100.0f);
}

void UPG2PopupWinStreakWidget::UpdateWinStreakArrowPosition(float Progress) const
{
	constexpr float Width = 600.0f;
	if (ArrowRef)
		ArrowRef->SetRenderTranslation({(FMath::Clamp(Progress, 0.0f, 1.0f) - 0.5f) * Width, 0.0f});
}

UPG2ControllerWinStreak& UPG2PopupWinStreakWidget::GetStreak() const
{
	return *GetPG2GameInstance()->GetControllerWinStreak();
}

void UPG2PopupWinStreakWidget::BuyWithHcButtonReleased()
{
	if (Price < 1)
		return;
	if (!GetHUD()->GetPlayerProfileManager()->SpendCurrency(Price, ECurrencyType::ECT_Gems))
		return WidgetHelpers::Show(CurrencyTextRef, true);
	GetStreak().BuyProtection();
	PopupReport::Send(*GetPG2GameInstance(), TEXT("economy.quantitySpend"),
		{.Texts = {{TEXT("item"), TEXT("WinStreakProtection")}, {TEXT("currency"), TEXT("Diamonds")}},
			.Integers = {{TEXT("cost"), Price}, {TEXT("quantity"), 1}}});
	CloseWithDecision(TEXT("BoughtWithHC"));
}

void UPG2PopupWinStreakWidget::OnVideosWatched(const TCHAR* Decision)
{
	// The offer closes itself.
	GetStreak().BuyProtection();
}

void UPG2PopupWinStreakWidget::OnCloseRequested()
{
	if (Sale->IsBusy())
		return;
	GetStreak().ResetStreak();
	CloseWithDecision(TEXT("exit"));
}

void UPG2PopupWinStreakWidget::OnProfileReplaced()
{
	// The streak that he has now would be exchanged for the lost one, or given up.
	if (GetPG2GameInstance()->GetPlayerProfile()->IsWinStreakProtectionOffered())
		ShowTexts();
	else
		Dismiss();
}

void UPG2PopupWinStreakWidget::CloseWithDecision(const TCHAR* Decision)
{
	PopupReport::Send(*GetPG2GameInstance(), TEXT("popup_loseStreak"),
		{.Texts = {{TEXT("decision"), Decision}}, .Integers = {{TEXT("xpboost"), GetStreak().GetLostStreak()}}});
	CloseOffer(Decision);
}

void UPG2PopupWinStreakWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	UPG2ControllerWinStreak& Streak = GetStreak();
	if (Streak.WinStreakPopup == this)
		Streak.WinStreakPopup = nullptr;
	Super::ReleaseSlateResources(bReleaseChildren);
}
