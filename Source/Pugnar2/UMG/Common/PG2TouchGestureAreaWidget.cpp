/*
 * Gives this widget to every menu boxer as touch area, but only from the first tick that finds it
 * with a width; switching off takes effect at once and also ends the wait.
 */
#include "UMG/Common/PG2TouchGestureAreaWidget.h"

#include "Menu/PG2BoxerMenu.h"
#include "World/EngineUtils.h"

void UPG2TouchGestureAreaWidget::SetBoxerMenuTouchEnabled(bool bEnabled)
{
	bWaitsForPlace = bEnabled;
	if (!bEnabled)
		Apply(false);
}

void UPG2TouchGestureAreaWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (!bWaitsForPlace || MyGeometry.GetLocalSize().X <= 0.0f)
		return;
	bWaitsForPlace = false;
	Apply(true);
}

void UPG2TouchGestureAreaWidget::Apply(bool bEnabled)
{
	for (TActorIterator<APG2BoxerMenu> Boxer(GetWorld()); Boxer; ++Boxer)
		Boxer->SetTouchArea(bEnabled, bEnabled ? this : nullptr);
}
