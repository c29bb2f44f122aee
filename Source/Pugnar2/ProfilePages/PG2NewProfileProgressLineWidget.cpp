#include "ProfilePages/PG2NewProfileProgressLineWidget.h"

#include "ProfilePages/PG2ProfileInfoRecords.h"
#include "UI/Widgets/ProgressBar.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewProfileProgressLineWidget::Show(const FPIProgress& Progress)
{
	constexpr int32 Full = 100;
	const int32 Percent = FMath::Clamp(Progress.Value, 0, Full);
	WidgetHelpers::SetText(ProgressNameTextRef, Progress.Label);
	WidgetHelpers::SetText(ValueTextRef, FString::Printf(TEXT("%d%%"), Percent));
	if (!ProgressBarRef)
		return;
	ProgressBarRef->SetPercent(static_cast<float>(Percent) / Full);
	ProgressBarRef->SetFillColorAndOpacity(Progress.Color);
}
