#include "Career/PG2CareerMenuStageStarWonWidget.h"

/** Seconds. */
static constexpr float FlightTime = 1.1f;

void UPG2CareerMenuStageStarWonWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (WidgetStarRef)
		WidgetStarRef->SetVisibility(ESlateVisibility::Hidden);
}

void UPG2CareerMenuStageStarWonWidget::StartStarWonAnimation()
{
	Time = 0.0f;
	UpdateStarPosition(0.0f);
	if (WidgetStarRef)
		WidgetStarRef->SetVisibility(ESlateVisibility::HitTestInvisible);
}

void UPG2CareerMenuStageStarWonWidget::UpdateStarPosition(float LerpAmount)
{
	if (!WidgetStarRef)
		return;
	FVector2D Place = FMath::Lerp(StartPosition, EndPosition, LerpAmount);
	Place.X += 0.2f * FMath::Sin(PI * LerpAmount) * (StartPosition.X - EndPosition.X);
	WidgetStarRef->SetRenderTranslation(GetCachedGeometry().AbsoluteToLocal(Place));
	// Largest on its way.
	WidgetStarRef->SetRenderScale(FVector2D(1.0f + 1.2f * FMath::Sin(PI * LerpAmount)));
}

void UPG2CareerMenuStageStarWonWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (Time < 0.0f)
		return;
	Time += InDeltaTime;
	const float Part = FMath::Min(Time / FlightTime, 1.0f);
	UpdateStarPosition(0.5f - 0.5f * FMath::Cos(PI * Part));
	if (Part < 1.0f)
		return;
	Time = -1.0f;
	WidgetStarRef->SetVisibility(ESlateVisibility::Hidden);
}
