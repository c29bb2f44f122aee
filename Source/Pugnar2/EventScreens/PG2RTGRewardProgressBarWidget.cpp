#include "EventScreens/PG2RTGRewardProgressBarWidget.h"

#include "UI/Widgets/ProgressBar.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2RTGRewardProgressBarWidget::SetupBar(int32 Tier, float Progress)
{
	if (BarRef)
		BarRef->SetPercent(FMath::Clamp(GetPlace(Progress) - static_cast<float>(Tier - 1), 0.0f, 1.0f));
	WidgetHelpers::Show(FullDotImage, static_cast<float>(Tier) <= Progress);
}
