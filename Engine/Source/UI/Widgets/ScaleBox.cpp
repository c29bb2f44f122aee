#include "UI/Widgets/ScaleBox.h"

void UScaleBox::SetStretch(EStretch::Type InStretch)
{
	Stretch = InStretch;
	InvalidateLayoutAndVolatility();
}

void UScaleBox::SetStretchDirection(EStretchDirection::Type InStretchDirection)
{
	StretchDirection = InStretchDirection;
	InvalidateLayoutAndVolatility();
}

void UScaleBox::OnSlotAdded(UPanelSlot* Slot)
{
	UAlignedSlot* Added = static_cast<UAlignedSlot*>(Slot);
	Added->HorizontalAlignment = HAlign_Center;
	Added->VerticalAlignment = VAlign_Center;
}

void UScaleBox::ArrangeChildren(const FVector2D& Size)
{
	if (!HasAnyChildren())
		return;
	UAlignedSlot* ContentSlot = static_cast<UAlignedSlot*>(Slots[0]);
	const FVector2D Wanted = GetContent()->GetDesiredSize();
	const FVector2D Scale =
		GetStretchScale(Stretch, StretchDirection, Wanted, Size - ContentSlot->Padding.GetDesiredSize());
	ContentSlot->ArrangeContent({{}, Size}, Scale);
}
