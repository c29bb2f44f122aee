#include "ProfilePages/PG2NewProfileBoxerStatsAndSkinsInfoWidget.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "Profile/PG2PlayerProfile.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2StatsBar.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewProfileBoxerStatsAndSkinsInfoWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (PreviousBoxerButtonRef)
		PreviousBoxerButtonRef->OnClicked.AddUniqueDynamic(
			this, &UPG2NewProfileBoxerStatsAndSkinsInfoWidget::PreviousBoxerButtonReleased);
	if (NextBoxerButtonRef)
		NextBoxerButtonRef->OnClicked.AddUniqueDynamic(
			this, &UPG2NewProfileBoxerStatsAndSkinsInfoWidget::NextBoxerButtonReleased);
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
	if (!Boxers.IsValidIndex(SelectedBoxerIndex))
		return;
	const bool bOwnBoxer = SelectedBoxerIndex == 0;
	WidgetHelpers::SetText(
		BoxerInfoNameTextRef, bOwnBoxer ? Controller.GetBasicInfo().Name : Boxers[SelectedBoxerIndex].Name);
	Controller.ApplyBoxerToMenuBoxer(Boxers[SelectedBoxerIndex]);
	ShowStats();
}

void UPG2NewProfileBoxerStatsAndSkinsInfoWidget::ShowStats()
{
	const UPG2FighterProfile* Fighter =
		GetPG2GameInstance()->GetControllerProfileInfo()->GetShownProfile()->GetCurrentFighter();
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
	int32 Largest = 100;
	for (const auto& Row : Bars)
		Largest = FMath::Max(Largest, Fighter->GetStatValue(Row.Stat));
	for (const auto& Row : Bars)
	{
		if (!Row.Bar)
			continue;
		Row.Bar->Initialize();
		Row.Bar->Show(Row.Icon, Fighter->GetScaledStat(Row.Stat), Fighter->GetStatValue(Row.Stat), Largest);
		if (Fighter->GetItemBonus(Row.Stat) == 0)
			WidgetHelpers::SetText(Row.Bar->ChangeTextRef, FString());
	}
}
