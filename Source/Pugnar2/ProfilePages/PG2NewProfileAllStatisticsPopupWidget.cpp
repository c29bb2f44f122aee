#include "ProfilePages/PG2NewProfileAllStatisticsPopupWidget.h"

#include "ProfilePages/PG2ControllerNewProfileWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2NewProfileFightResultWidget.h"
#include "PostFight/PG2PostFightStatLine.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2NewProfileAllStatisticsPopupWidget::Open(APG2HUD& HUD)
{
	const UPG2ControllerNewProfileWidgets& Widgets =
		*HUD.GetGameInstance<UPG2GameInstance>()->GetControllerNewProfileWidgets();
	if (auto* Popup = Cast<UPG2NewProfileAllStatisticsPopupWidget>(
			OpenPopup(HUD, Widgets.NewProfileAllStatisticsPopupWidgetClass)))
		Popup->Fill();
}

void UPG2NewProfileAllStatisticsPopupWidget::Fill()
{
	const UPG2ControllerProfileInfo& Controller = *GetPG2GameInstance()->GetControllerProfileInfo();
	SetText(TitleTextRef, GetText(TEXT("PROFILE"), TEXT("MORE_INFO")));
	SetText(StyleStatsTextBoxRef, GetText(TEXT("PROFILE"), TEXT("STYLE_STATISTICS")));
	SetText(ActionStatsTextBoxRef, GetText(TEXT("PROFILE"), TEXT("ACTION_STATISTICS")));
	SetText(LastFightsTextBoxRef, GetText(TEXT("PROFILE"), TEXT("LAST_5_FIGHTS")));
	UPG2PostFightStatLine::Fill(StyleStatsVBoxRef, Controller.GetStyleStatistics());
	UPG2PostFightStatLine::Fill(ActionStatsVBoxRef, Controller.GetActionStatistics());

	if (!FightResultHBoxRef)
		return;
	FightResultHBoxRef->ClearChildren();
	UClass* const ResultClass =
		GetPG2GameInstance()->GetControllerNewProfileWidgets()->NewProfileMatchResultWidgetClass;
	const TArray<EFightResult> Results = Controller.GetLastFightResults();
	Show(LastFightsTextBoxRef, !Results.IsEmpty());
	for (const EFightResult Result : Results)
	{
		auto* Widget = CreateWidget<UPG2NewProfileFightResultWidget>(this, ResultClass);
		if (!Widget)
			return;
		Widget->Initialize();
		Widget->SetResult(Result);
		FightResultHBoxRef->AddChildToHorizontalBox(Widget);
	}
}
