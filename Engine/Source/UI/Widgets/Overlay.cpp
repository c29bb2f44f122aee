/*
 * Gives each child the panel's whole area, so that they lie over each other, and asks for the
 * largest width and the largest height among them, which may come from different children.
 */
#include "UI/Widgets/Overlay.h"

#include "UI/Widgets/AlignedSlot.h"

FVector2D UOverlay::ComputeDesiredSize()
{
	FVector2D Size;
	for (const UPanelSlot* Child : Slots)
	{
		const FVector2D Wanted = static_cast<const UAlignedSlot*>(Child)->GetDesiredSize();
		Size = {FMath::Max(Size.X, Wanted.X), FMath::Max(Size.Y, Wanted.Y)};
	}
	return Size;
}

void UOverlay::ArrangeChildren(const FVector2D& Size)
{
	for (UPanelSlot* Child : Slots)
		static_cast<UAlignedSlot*>(Child)->ArrangeContent({{}, Size});
}
