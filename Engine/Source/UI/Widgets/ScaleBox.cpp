/*
 * Scales a single child to the room that its padding leaves, and places it by the alignment of its
 * slot. The setters store their value and invalidate the layout; the scale itself is worked out
 * anew with each arrangement.
 */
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
	// Set once, when the child is added, so an alignment chosen later stays.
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
	const FVector2D Padding = ContentSlot->Padding.GetDesiredSize();
	// The padding isn't scaled, so it is taken off first and added again afterwards. Content of
	// 100 by 50 with 10 on each side in a box of 220 by 120 has 200 by 100 left, which fits a
	// scale of 2.
	const FVector2D Scale = GetStretchScale(Stretch, StretchDirection, Wanted, Size - Padding);
	// What fills the box may reach beyond it, on the sides that it isn't aligned with.
	const FVector2D Whole = Wanted * Scale + Padding;
	const FVector2D Room{FMath::Max(Whole.X, Size.X), FMath::Max(Whole.Y, Size.Y)};
	// Aligns the box within the larger room and moves the room back by that much. Centred content
	// 300 wide in a box of 200 has the box at 50, so it starts at -50 and reaches out equally on
	// both sides.
	const FLayoutArea Seen =
		AlignInSlot({{}, Room}, FMargin(), ContentSlot->HorizontalAlignment, ContentSlot->VerticalAlignment, Size);
	ContentSlot->ArrangeContent({-Seen.Position, Room}, Scale);
}
