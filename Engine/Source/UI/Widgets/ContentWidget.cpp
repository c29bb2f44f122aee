#include "UI/Widgets/ContentWidget.h"

UPanelSlot* UContentWidget::SetContent(UWidget* Content)
{
	ClearChildren();
	return AddChild(Content);
}

FVector2D UContentWidget::ComputeDesiredSize()
{
	return HasAnyChildren() ? static_cast<UAlignedSlot*>(Slots[0])->GetDesiredSize() : FVector2D();
}

void UContentWidget::ArrangeChildren(const FVector2D& Size)
{
	if (HasAnyChildren())
		static_cast<UAlignedSlot*>(Slots[0])->ArrangeContent({{}, Size});
}
