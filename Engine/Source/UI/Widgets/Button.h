#pragma once

#include "UI/Widgets/ButtonStyle.h"
#include "UI/Widgets/ContentWidget.h"
#include "Button.generated.h"

DECLARE_DYNAMIC_MULTICAST_DELEGATE(FOnButtonClickedEvent);
DECLARE_DYNAMIC_MULTICAST_DELEGATE(FOnButtonPressedEvent);
DECLARE_DYNAMIC_MULTICAST_DELEGATE(FOnButtonReleasedEvent);

/**
 * Something to tap, with any content. The events come in the order pressed, released, clicked. Who slides off the
 * button before lifting the finger, or begins to drag the list around it, has changed his mind: then only "pressed"
 * came.
 */
UCLASS()
class UButton : public UContentWidget
{
	GENERATED_BODY()

public:
	UButton() { Visibility = ESlateVisibility::Visible; }

	UPROPERTY()
	FButtonStyle WidgetStyle;
	/** Colours the content. */
	UPROPERTY()
	FLinearColor ColorAndOpacity = FLinearColor::White;
	UPROPERTY()
	FLinearColor BackgroundColor{0.2f, 0.24f, 0.3f};
	UPROPERTY()
	FOnButtonClickedEvent OnClicked;
	UPROPERTY()
	FOnButtonPressedEvent OnPressed;
	UPROPERTY()
	FOnButtonReleasedEvent OnReleased;

	UFUNCTION()
	void SetStyle(FButtonStyle InStyle) { WidgetStyle = InStyle; }
	UFUNCTION()
	void SetColorAndOpacity(FLinearColor InColorAndOpacity) { ColorAndOpacity = InColorAndOpacity; }
	virtual void SetTint(const FLinearColor& Color) override { ColorAndOpacity = Color; }
	UFUNCTION()
	void SetBackgroundColor(FLinearColor InBackgroundColor) { BackgroundColor = InBackgroundColor; }
	UFUNCTION()
	bool IsPressed() const { return bPressed; }

protected:
	virtual void OnSlotAdded(UPanelSlot* Slot) override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;
	virtual void Paint(FWidgetPainter& Painter) const override;

	virtual bool OnPointerPressed(const FGeometry& Geometry, const FPointerEvent& Event) override;
	virtual void OnPointerMoved(const FGeometry& Geometry, const FPointerEvent& Event) override;
	virtual void OnPointerReleased(const FGeometry& Geometry, const FPointerEvent& Event) override;
	virtual void OnPointerLost() override { bPressed = false; }

private:
	bool bPressed;

	const FSlateBrush& GetBrush(bool bEnabled) const;
};
