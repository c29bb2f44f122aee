#include "UI/Widgets/Widget.h"

#include "UI/Widgets/PanelWidget.h"
#include "UI/Widgets/WidgetPainter.h"
#include "World/GameInstance.h"

void UWidget::SetVisibility(ESlateVisibility InVisibility)
{
	if (Visibility == InVisibility)
		return;
	const bool bRoomChanges =
		(Visibility == ESlateVisibility::Collapsed) != (InVisibility == ESlateVisibility::Collapsed);
	Visibility = InVisibility;
	if (bRoomChanges && Container)
		Container->InvalidateLayoutAndVolatility();
}

UPanelWidget* UWidget::GetParent() const
{
	return Slot ? Slot->Parent : nullptr;
}

void UWidget::RemoveFromParent()
{
	if (UPanelWidget* Parent = GetParent())
		Parent->RemoveChild(this);
}

UGameInstance* UWidget::GetGameInstance() const
{
	return GetTypedOuter<UGameInstance>();
}

APlayerController* UWidget::GetOwningPlayer() const
{
	const UGameInstance* GameInstance = GetGameInstance();
	return GameInstance ? GameInstance->GetFirstLocalPlayerController() : nullptr;
}

void UWidget::BeginDestroy()
{
	// A widget that was marked for destruction may still be in a panel that stays.
	if (UPanelWidget* Parent = GetParent())
		Parent->RemoveSlot(Slot);
	Super::BeginDestroy();
}

const FVector2D& UWidget::GetDesiredSize()
{
	if (Visibility == ESlateVisibility::Collapsed)
		return FVector2D::ZeroVector;
	if (!bDesiredSizeKnown)
	{
		bDesiredSizeKnown = true;
		DesiredSize = ComputeDesiredSize();
	}
	return DesiredSize;
}

void UWidget::InvalidateLayoutAndVolatility()
{
	for (UWidget* Widget = this; Widget && (Widget->bDesiredSizeKnown || Widget->bChildrenArranged);
		 Widget = Widget->Container)
	{
		Widget->bDesiredSizeKnown = false;
		Widget->bChildrenArranged = false;
		// What happens in a collapsed widget moves nothing outside.
		if (Widget->Visibility == ESlateVisibility::Collapsed)
			return;
	}
}

void UWidget::Arrange(const FVector2D& Position, const FVector2D& Size, const FVector2D& Scale)
{
	bArranged = true;
	LayoutPosition = Position;
	LayoutScale = Scale;
	if (bChildrenArranged && LayoutSize == Size)
		return;
	LayoutSize = Size;
	bChildrenArranged = true;
	ArrangeChildren(Size);
}

FGeometry UWidget::GetGeometryIn(const FGeometry& Outer) const
{
	FGeometry Geometry = Outer.MakeChild(LayoutSize, LayoutPosition, LayoutScale);
	if (!RenderTransform.IsIdentity())
		Geometry.ToScreen =
			RenderTransform.ToTransform2D().About(LayoutSize * RenderTransformPivot) * Geometry.ToScreen;
	return Geometry;
}

FGeometry UWidget::GetCachedGeometry() const
{
	FGeometry Geometry;
	for (const UWidget* Widget = this; Widget; Widget = Widget->Container)
	{
		if (!Widget->bArranged)
			return FGeometry();
		const FGeometry Step = Widget->GetGeometryIn(FGeometry());
		Geometry.ToScreen = Geometry.ToScreen * Step.ToScreen;
		Geometry.Scale *= Step.Scale;
	}
	Geometry.Size = LayoutSize;
	return Geometry;
}

void UWidget::TakeWidget()
{
	if (bConstructed)
		return;
	bConstructed = true;
	RebuildWidget();
	SynchronizeProperties();
	OnWidgetRebuilt();
}

void UWidget::ReleaseWidget()
{
	if (!bConstructed)
		return;
	bConstructed = false;
	bArranged = false;
	OnWidgetReleased();
	ReleaseSlateResources(true);
}

void UWidget::Paint(FWidgetPainter& Painter) const
{
	const auto PaintContent = [&] { Painter.PaintShown(*this); };
	ClipsContent() ? Painter.Clip(PaintContent) : PaintContent();
}
