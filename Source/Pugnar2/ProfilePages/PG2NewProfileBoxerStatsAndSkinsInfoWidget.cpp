#include "ProfilePages/PG2NewProfileBoxerStatsAndSkinsInfoWidget.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2BoxerMenu.h"
#include "Offers/PG2ControllerOffers.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "Profile/PG2PlayerProfile.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2LoaderWidget.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PageDots.h"
#include "UMG/Common/PG2StatsBar.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewProfileBoxerStatsAndSkinsInfoWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(PreviousBoxerButtonRef, &UPG2NewProfileBoxerStatsAndSkinsInfoWidget::PreviousBoxerButtonReleased);
	OnClick(NextBoxerButtonRef, &UPG2NewProfileBoxerStatsAndSkinsInfoWidget::NextBoxerButtonReleased);
	OnClick(ShowStatsButtonRef, &UPG2NewProfileBoxerStatsAndSkinsInfoWidget::OnShowStatsButtonReleased);
	OnClick(HideStatsButtonRef, &UPG2NewProfileBoxerStatsAndSkinsInfoWidget::OnHideStatsButtonReleased);
	if (!SkinOfferButtonRef)
		return;
	SkinOfferButtonRef->Initialize();
	SkinOfferButtonRef->SetButtonText(GetText(TEXT("STORE"), TEXT("BUY")));
	OnClick(SkinOfferButtonRef, &UPG2NewProfileBoxerStatsAndSkinsInfoWidget::OnSkinOfferButtonReleased);
}

void UPG2NewProfileBoxerStatsAndSkinsInfoWidget::Step(int32 Direction)
{
	const int32 Count = GetPG2GameInstance()->GetControllerProfileInfo()->GetBoxers().Num();
	SelectedBoxerIndex = (SelectedBoxerIndex + Direction + Count) % FMath::Max(Count, 1);
	Refresh();
}

void UPG2NewProfileBoxerStatsAndSkinsInfoWidget::Refresh()
{
	const UPG2ControllerProfileInfo& Controller = *GetPG2GameInstance()->GetControllerProfileInfo();
	const TArray<FPIBoxerInfo>& Boxers = Controller.GetBoxers();
	for (UPG2Button* Arrow : {PreviousBoxerButtonRef, NextBoxerButtonRef})
	{
		if (Arrow)
			Arrow->SetVisibility(Boxers.Num() > 1 ? ESlateVisibility::Visible : ESlateVisibility::Hidden);
	}
	// Somebody else may have fewer.
	if (!Boxers.IsValidIndex(SelectedBoxerIndex))
		SelectedBoxerIndex = 0;
	if (Boxers.IsEmpty())
		return;
	PageDots::Show(BoxerInfoDotsContainerRef, Boxers.Num(), SelectedBoxerIndex);
	const bool bOffer = SkinOfferButtonRef && !Controller.FindSkinOffer(Boxers[SelectedBoxerIndex]).IsEmpty();
	WidgetHelpers::Show(SkinOfferButtonRef, bOffer);
	WidgetHelpers::SetText(BoxerInfoNameTextRef, Boxers[SelectedBoxerIndex].Name);
	Controller.ApplyBoxerToMenuBoxer(Boxers[SelectedBoxerIndex]);
	ShowLoader();
	ShowStats();
}

void UPG2NewProfileBoxerStatsAndSkinsInfoWidget::ShowLoader() const
{
	const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance();
	if (!SkinLoaderRef || !Boxer)
		return;
	UPG2CustomizationComponent& Looks = *Boxer->CustomizationComponent;
	SkinLoaderRef->Initialize();
	WidgetHelpers::Show(SkinLoaderRef, Looks.IsDressing());
	Looks.OnAppearanceLoaded.RemoveAll(SkinLoaderRef);
	Looks.OnAppearanceLoaded.AddWeakLambda(SkinLoaderRef,
		[Loader = SkinLoaderRef](bool, UPG2ContentLoaderPackage*) { WidgetHelpers::Show(Loader, false); });
}

void UPG2NewProfileBoxerStatsAndSkinsInfoWidget::ShowStats()
{
	const UPG2ControllerProfileInfo& Controller = *GetPG2GameInstance()->GetControllerProfileInfo();
	const UPG2FighterProfile* Fighter = Controller.MakeFighter(Controller.GetBoxers()[SelectedBoxerIndex]);
	const struct
	{
		EFighterStat Stat;
		const TCHAR* Icon;
		UPG2StatsBar* Bar;
	} Bars[] = {
		{EFighterStat::EFS_Strength, TEXT("IT_icon_stats_strength"), StrengthBarRef},
		{EFighterStat::EFS_Stamina, TEXT("IT_icon_stats_stamina"), StaminaBarRef},
		{EFighterStat::EFS_Speed, TEXT("IT_icon_stats_speed"), SpeedBarRef},
		{EFighterStat::EFS_Health, TEXT("IT_icon_stats_health"), HealthBarRef},
	};
	const int32 Largest = FMath::Max(
		UPG2FighterCreatorStatsManager::GetBarScale(*GetPG2GameInstance()), Controller.GetMaxBoxerStatValue());
	for (const auto& Row : Bars)
	{
		if (!Row.Bar)
			continue;
		Row.Bar->Initialize();
		Row.Bar->Show(Row.Icon, Fighter->GetScaledStat(Row.Stat), Fighter->GetStatValue(Row.Stat), Largest);
	}
}

void UPG2NewProfileBoxerStatsAndSkinsInfoWidget::SetStatsShown(bool bShown)
{
	WidgetHelpers::Show(StatsRef, bShown);
	for (UPG2Button* Button : {ShowStatsButtonRef, HideStatsButtonRef})
	{
		const bool bOffered = (Button == HideStatsButtonRef) == bShown;
		if (Button)
			Button->SetVisibility(bOffered ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	}
}

void UPG2NewProfileBoxerStatsAndSkinsInfoWidget::OnShowStatsButtonReleased()
{
	SetStatsShown(true);
	GetPG2GameInstance()->GetControllerProfileInfo()->ReportAction(TEXT("show_boxer_stats"));
}

void UPG2NewProfileBoxerStatsAndSkinsInfoWidget::OnSkinOfferButtonReleased()
{
	const UPG2ControllerProfileInfo& Controller = *GetPG2GameInstance()->GetControllerProfileInfo();
	const FPIBoxerInfo& Boxer = Controller.GetBoxers()[SelectedBoxerIndex];
	Controller.ReportAction(TEXT("buy_now"), {.Texts = {{TEXT("skin"), Boxer.ItemUID}}});
	GetPG2GameInstance()->GetControllerOffers()->ShowOfferIfAllowed(Controller.FindSkinOffer(Boxer),
		EOfferTrigger::PlayerProfile,
		FSimpleDelegate::CreateUObject(this, &UPG2NewProfileBoxerStatsAndSkinsInfoWidget::Refresh), true);
}
