#include "UI/Widgets/CanvasPanelSlot.h"

#include "UI/Widgets/CanvasPanel.h"

void UCanvasPanelSlot::SetLayout(const FAnchorData& InLayoutData)
{
	LayoutData = InLayoutData;
	SynchronizeProperties();
}

void UCanvasPanelSlot::SetPosition(FVector2D InPosition)
{
	LayoutData.Offsets.Left = InPosition.X;
	LayoutData.Offsets.Top = InPosition.Y;
	SynchronizeProperties();
}

void UCanvasPanelSlot::SetSize(FVector2D InSize)
{
	LayoutData.Offsets.Right = InSize.X;
	LayoutData.Offsets.Bottom = InSize.Y;
	SynchronizeProperties();
}

void UCanvasPanelSlot::SetOffsets(FMargin InOffset)
{
	LayoutData.Offsets = InOffset;
	SynchronizeProperties();
}

void UCanvasPanelSlot::SetAnchors(FAnchors InAnchors)
{
	LayoutData.Anchors = InAnchors;
	SynchronizeProperties();
}

void UCanvasPanelSlot::SetAlignment(FVector2D InAlignment)
{
	LayoutData.Alignment = InAlignment;
	SynchronizeProperties();
}

void UCanvasPanelSlot::SetAutoSize(bool bInbAutoSize)
{
	bAutoSize = bInbAutoSize;
	SynchronizeProperties();
}

void UCanvasPanelSlot::SetZOrder(int32 InZOrder)
{
	ZOrder = InZOrder;
	SynchronizeProperties();
}

FVector2D UCanvasPanelSlot::GetContentSize() const
{
	return bAutoSize ? Content->GetDesiredSize() : GetSize();
}

FVector2D UCanvasPanelSlot::GetDesiredSize() const
{
	if (Content->GetVisibility() == ESlateVisibility::Collapsed)
		return FVector2D();
	const FVector2D Wanted = Content->GetDesiredSize();
	FVector2D Size = GetContentSize();
	if (LayoutData.Anchors.IsStretchedHorizontal())
		Size.X = Wanted.X;
	if (LayoutData.Anchors.IsStretchedVertical())
		Size.Y = Wanted.Y;
	return GetCanvasSizeFor(LayoutData, Size);
}

void UCanvasPanelSlot::ArrangeContent(const FVector2D& PanelSize)
{
	if (Content->GetVisibility() == ESlateVisibility::Collapsed)
		return;
	const FLayoutArea Area = PlaceOnCanvas(LayoutData, GetContentSize(), PanelSize);
	Content->Arrange(Area.Position, Area.Size);
}
