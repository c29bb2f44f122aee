#include "UI/Widgets/CanvasPanel.h"

FVector2D UCanvasPanel::ComputeDesiredSize()
{
	FVector2D Size;
	for (const UPanelSlot* Child : Slots)
	{
		const FVector2D Wanted = static_cast<const UCanvasPanelSlot*>(Child)->GetDesiredSize();
		Size = {FMath::Max(Size.X, Wanted.X), FMath::Max(Size.Y, Wanted.Y)};
	}
	return Size;
}

void UCanvasPanel::ArrangeChildren(const FVector2D& Size)
{
	BackToFront = Slots;
	BackToFront.Sort([](const UPanelSlot* A, const UPanelSlot* B)
		{ return static_cast<const UCanvasPanelSlot*>(A)->ZOrder < static_cast<const UCanvasPanelSlot*>(B)->ZOrder; });
	for (UPanelSlot* Child : Slots)
		static_cast<UCanvasPanelSlot*>(Child)->ArrangeContent(Size);
}
