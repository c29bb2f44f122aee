#include "UMG/Common/PG2TouchGestureAreaWidget.h"

#include "Menu/PG2BoxerMenu.h"
#include "UI/Widgets/CanvasPanelSlot.h"
#include "World/EngineUtils.h"

void UPG2TouchGestureAreaWidget::SetBoxerMenuTouchEnabled(bool bEnabled)
{
	const bool bHasPlace = Cast<UCanvasPanelSlot>(Slot) != nullptr;
	for (TActorIterator<APG2BoxerMenu> Boxer(GetWorld()); Boxer; ++Boxer)
		Boxer->SetTouchArea(bEnabled, bEnabled && bHasPlace ? this : nullptr);
}
