#include "ProfilePages/PG2NewProfileMainStatsInfoWidget.h"

#include "Game/PG2GameInstance.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2NewProfileAllStatisticsPopupWidget.h"
#include "PostFight/PG2PostFightStatLine.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewProfileMainStatsInfoWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	WidgetHelpers::SetText(MainStatsTextBoxRef, GetText(TEXT("PROFILE"), TEXT("MAIN_STATISTICS")));
	if (!MoreStatisticsButtonRef)
		return;
	MoreStatisticsButtonRef->Initialize();
	MoreStatisticsButtonRef->SetButtonText(GetText(TEXT("VIP"), TEXT("VMORE")));
	OnClick(MoreStatisticsButtonRef, &UPG2NewProfileMainStatsInfoWidget::MoreStatisticsButtonReleased);
}

void UPG2NewProfileMainStatsInfoWidget::Refresh()
{
	UPG2PostFightStatLine::Fill(
		StatLinesVerticalBoxRef, GetPG2GameInstance()->GetControllerProfileInfo()->GetProfileSummary());
}

void UPG2NewProfileMainStatsInfoWidget::MoreStatisticsButtonReleased()
{
	UPG2NewProfileAllStatisticsPopupWidget::Open(*GetHUD());
	GetPG2GameInstance()->GetControllerProfileInfo()->ReportAction(TEXT("more_info"));
}
