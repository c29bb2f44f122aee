/*
 * Tells the panel that its layout is out of date; a slot taken out of its panel has none and does
 * nothing.
 */
#include "UI/Widgets/PanelSlot.h"

#include "UI/Widgets/PanelWidget.h"

void UPanelSlot::SynchronizeProperties()
{
	if (Parent)
		Parent->InvalidateLayoutAndVolatility();
}
