#pragma once

#include "Object/Object.h"
#include "UI/Widgets/Geometry.h"
#include "UI/Widgets/WidgetEnums.h"
#include "UI/Widgets/WidgetTransform.h"
#include "Widget.generated.h"

class APlayerController;
class FWidgetPainter;
class UGameInstance;
class UPanelSlot;
class UPanelWidget;
struct FPointerEvent;

/**
 * Something on the screen with a place of its own. It says how much room it would like, is given a place by whatever
 * contains it, and gives places to what is in it. Nothing is laid out again until something changes.
 */
UCLASS(Abstract)
class UWidget : public UObject
{
	GENERATED_BODY()

public:
	/** What the parent knows of this widget; null without a parent. */
	UPROPERTY(Transient)
	UPanelSlot* Slot;
	UPROPERTY()
	ESlateVisibility Visibility;
	UPROPERTY()
	bool bIsEnabled = true;
	UPROPERTY()
	float RenderOpacity = 1.0f;
	UPROPERTY()
	FWidgetTransform RenderTransform;
	/** The point that stays when the widget is turned or scaled, in fractions of its size. */
	UPROPERTY()
	FVector2D RenderTransformPivot{0.5f, 0.5f};

	ESlateVisibility GetVisibility() const { return Visibility; }
	UFUNCTION()
	virtual void SetVisibility(ESlateVisibility InVisibility);
	bool IsVisible() const
	{
		return Visibility != ESlateVisibility::Collapsed && Visibility != ESlateVisibility::Hidden;
	}
	bool GetIsEnabled() const { return bIsEnabled; }
	UFUNCTION()
	virtual void SetIsEnabled(bool bInIsEnabled) { bIsEnabled = bInIsEnabled; }

	float GetRenderOpacity() const { return RenderOpacity; }
	UFUNCTION()
	void SetRenderOpacity(float Opacity) { RenderOpacity = Opacity; }
	UFUNCTION()
	void SetRenderTransform(FWidgetTransform Transform) { RenderTransform = Transform; }
	UFUNCTION()
	void SetRenderTranslation(FVector2D Translation) { RenderTransform.Translation = Translation; }
	UFUNCTION()
	void SetRenderScale(FVector2D Scale) { RenderTransform.Scale = Scale; }
	UFUNCTION()
	void SetRenderShear(FVector2D Shear) { RenderTransform.Shear = Shear; }
	UFUNCTION()
	void SetRenderTransformAngle(float Angle) { RenderTransform.Angle = Angle; }
	float GetRenderTransformAngle() const { return RenderTransform.Angle; }
	UFUNCTION()
	void SetRenderTransformPivot(FVector2D Pivot) { RenderTransformPivot = Pivot; }
	/** Colours the widget, for those that have a colour. */
	virtual void SetTint(const FLinearColor& Color) {}

	UPanelWidget* GetParent() const;
	virtual void RemoveFromParent();
	virtual void BeginDestroy() override;

	UGameInstance* GetGameInstance() const;
	template <typename T>
	T* GetGameInstance() const
	{
		return Cast<T>(GetGameInstance());
	}
	APlayerController* GetOwningPlayer() const;

	/** The room this widget would like. Nothing when it is collapsed. */
	const FVector2D& GetDesiredSize();
	bool NeedsLayout() const { return !bChildrenArranged; }
	/** Brings the desired size up to date now instead of before the next frame. */
	void ForceLayoutPrepass() { GetDesiredSize(); }
	/** Says that sizes or places may have changed. */
	void InvalidateLayoutAndVolatility();
	/** To be called when members were changed directly. */
	virtual void SynchronizeProperties() { InvalidateLayoutAndVolatility(); }

	/** Gives the widget its place, in the units of its container. The scale tells how many of those a unit of its own
	 * is. */
	void Arrange(const FVector2D& Position, const FVector2D& Size, const FVector2D& Scale = FVector2D::UnitVector);
	/** Where the last layout put the widget, and where that is on the screen now. All zeros before the first layout. */
	FGeometry GetCachedGeometry() const;

	/** Prepares the widget and all in it for being seen: when it comes onto the screen, and each time it comes back. */
	void TakeWidget();
	/** The reverse, when it leaves the screen. */
	void ReleaseWidget();
	bool IsConstructed() const { return bConstructed; }

protected:
	friend class FWidgetPainter;
	friend class FWidgetScreen;
	friend class UPanelWidget;
	friend class UUserWidget;

	/** The parent, or the user widget whose root this is. */
	UPROPERTY(Transient)
	UWidget* Container;

	virtual void RebuildWidget() {}
	virtual void OnWidgetRebuilt() {}
	virtual void OnWidgetReleased() {}
	virtual void ReleaseSlateResources(bool bReleaseChildren) {}

	virtual FVector2D ComputeDesiredSize() { return FVector2D(); }
	/** Gives places to the widgets in this one, which has this size. */
	virtual void ArrangeChildren(const FVector2D& Size) {}
	/** For a widget that only moves what is in it: the desired sizes stay, so nothing around it needs to know. */
	void ArrangeAgain() { ArrangeChildren(LayoutSize); }
	/** The widgets in this one that have their turn to be seen, from back to front. */
	virtual int32 GetShownCount() const { return 0; }
	virtual UWidget* GetShown(int32 Index) const { return nullptr; }

	/** Whether what hangs over the edges is neither seen nor touched. */
	virtual bool ClipsContent() const { return false; }

	virtual bool WantsTick() const { return false; }
	virtual void Tick(const FGeometry& Geometry, float DeltaTime) {}
	virtual void Paint(FWidgetPainter& Painter) const;

	/** Whether the widget takes this touch, and with it all that the finger does until it is lifted. */
	virtual bool OnPointerPressed(const FGeometry& Geometry, const FPointerEvent& Event) { return false; }
	virtual void OnPointerMoved(const FGeometry& Geometry, const FPointerEvent& Event) {}
	virtual void OnPointerReleased(const FGeometry& Geometry, const FPointerEvent& Event) {}
	/** Another widget has taken the touch over, or it was cancelled. */
	virtual void OnPointerLost() {}
	/** Whether the widget takes over a touch that went to a widget in it, now that the finger has moved so far. */
	virtual bool TakesOverDrag(const FVector2D& Travelled) const { return false; }
	/** Whether the widget gives its touch away when one around it would take it over. */
	virtual bool YieldsToDrag(const FVector2D& Travelled) const { return true; }
	/** Whether a finger only stops the widget, and presses nothing in it. */
	virtual bool RollsBy() const { return false; }
	virtual bool OnMouseWheel(float Steps) { return false; }

	/** What is typed goes to the widget that has the focus. These answer whether it was of any use there. */
	virtual bool OnTextTyped(const FString& Typed) { return false; }
	virtual bool OnKeyPressed(const FName& Key) { return false; }
	virtual void OnFocusLost() {}

private:
	FVector2D DesiredSize;
	FVector2D LayoutPosition;
	FVector2D LayoutSize;
	FVector2D LayoutScale;
	bool bArranged;
	bool bConstructed;
	// Where one of these is false, it is false in all containers, too, up to one that is collapsed.
	bool bDesiredSizeKnown;
	bool bChildrenArranged;

	FGeometry GetGeometryIn(const FGeometry& Outer) const;
};
