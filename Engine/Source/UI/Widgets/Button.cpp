#include "UI/Widgets/Button.h"

#include "UI/Widgets/PointerEvent.h"
#include "UI/Widgets/WidgetPainter.h"
#include "UI/Widgets/WidgetScreen.h"

void UButton::OnSlotAdded(UPanelSlot* Slot)
{
	UAlignedSlot* Added = static_cast<UAlignedSlot*>(Slot);
	Added->HorizontalAlignment = HAlign_Center;
	Added->VerticalAlignment = VAlign_Center;
	Added->Padding = FMargin(16.0f, 8.0f);
}

void UButton::ReleaseSlateResources(bool bReleaseChildren)
{
	bPressed = false;
	Super::ReleaseSlateResources(bReleaseChildren);
}

const FSlateBrush& UButton::GetBrush(bool bEnabled) const
{
	if (!bEnabled)
		return WidgetStyle.Disabled;
	if (bPressed)
		return WidgetStyle.Pressed;
	return FWidgetScreen::Get().IsHovered(this) ? WidgetStyle.Hovered : WidgetStyle.Normal;
}

void UButton::Paint(FWidgetPainter& Painter) const
{
	Painter.DrawBrush(GetBrush(Painter.IsEnabled()), FVector2D::ZeroVector, Painter.GetSize(), BackgroundColor);
	// What can't be pressed looks like it, whatever it consists of.
	const FLinearColor& Look = Painter.IsEnabled() ? FLinearColor::White : WidgetStyle.Disabled.TintColor;
	Painter.PaintTinted(*this, ColorAndOpacity * Look);
}

bool UButton::OnPointerPressed(const FGeometry& Geometry, const FPointerEvent& Event)
{
	bPressed = true;
	OnPressed.Broadcast();
	return true;
}

void UButton::OnPointerMoved(const FGeometry& Geometry, const FPointerEvent& Event)
{
	bPressed = Event.bOverWidget;
}

void UButton::OnPointerReleased(const FGeometry& Geometry, const FPointerEvent& Event)
{
	bPressed = false;
	if (!Event.bOverWidget)
		return;
	OnReleased.Broadcast();
	OnClicked.Broadcast();
}
