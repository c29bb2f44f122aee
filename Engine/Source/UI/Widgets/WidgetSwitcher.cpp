#include "UI/Widgets/WidgetSwitcher.h"

#include "UI/Widgets/AlignedSlot.h"

void UWidgetSwitcher::SetActiveWidgetIndex(int32 Index)
{
	if (ActiveWidgetIndex == Index)
		return;
	ActiveWidgetIndex = Index;
	InvalidateLayoutAndVolatility();
}

FVector2D UWidgetSwitcher::ComputeDesiredSize()
{
	return HasAnyChildren() ? static_cast<UAlignedSlot*>(GetActiveWidget()->Slot)->GetDesiredSize() : FVector2D();
}

void UWidgetSwitcher::ArrangeChildren(const FVector2D& Size)
{
	if (HasAnyChildren())
		static_cast<UAlignedSlot*>(GetActiveWidget()->Slot)->ArrangeContent({{}, Size});
}
