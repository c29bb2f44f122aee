#pragma once

#include "UI/Widgets/AlignedSlot.h"
#include "UI/Widgets/Axis.h"
#include "UI/Widgets/PanelWidget.h"
#include "UI/Widgets/ScrollMotion.h"
#include "ScrollBox.generated.h"

DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FOnUserScrolledEvent, float, CurrentOffset);

UCLASS()
class UScrollBoxSlot : public UAlignedSlot
{
	GENERATED_BODY()
};

/** A row or column of children of which a part is seen. It moves with the finger and the mouse wheel. */
UCLASS()
class UScrollBox : public UPanelWidget
{
	GENERATED_BODY()

public:
	UScrollBox() { Visibility = ESlateVisibility::Visible; }

	UPROPERTY()
	EOrientation Orientation = Orient_Vertical;
	UPROPERTY()
	FOnUserScrolledEvent OnUserScrolled;

	UFUNCTION()
	void SetOrientation(EOrientation NewOrientation);

	UFUNCTION()
	float GetScrollOffset() const { return Motion.GetOffset(); }
	/** The offset with which the last child is seen. */
	UFUNCTION()
	float GetScrollOffsetOfEnd() const { return Motion.GetEnd(); }
	UFUNCTION()
	void SetScrollOffset(float NewScrollOffset);
	UFUNCTION()
	void ScrollToStart() { SetScrollOffset(0.0f); }
	UFUNCTION()
	void ScrollToEnd() { SetScrollOffset(GetScrollOffsetOfEnd()); }
	/** Happens with the next frame, when the place of a new widget is known. */
	UFUNCTION()
	void ScrollWidgetIntoView(UWidget* WidgetToFind, bool AnimateScroll = true,
		EDescendantScrollDestination ScrollDestination = EDescendantScrollDestination::IntoView, float Padding = 0.0f);

protected:
	FScrollMotion Motion;

	/** Whether a finger moves the list. */
	virtual bool CanBeDragged() const { return true; }
	virtual void TickScroll(float DeltaTime) { Motion.Tick(DeltaTime); }
	virtual void HandleUserScrolled(float CurrentOffset) { OnUserScrolled.Broadcast(CurrentOffset); }

	virtual UClass* GetSlotClass() const override { return UScrollBoxSlot::StaticClass(); }
	virtual FVector2D ComputeDesiredSize() override;
	virtual void ArrangeChildren(const FVector2D& Size) override;
	virtual bool ClipsContent() const override { return true; }
	virtual bool WantsTick() const override { return true; }
	virtual void Tick(const FGeometry& Geometry, float DeltaTime) override;

	virtual bool OnPointerPressed(const FGeometry& Geometry, const FPointerEvent& Event) override;
	virtual void OnPointerMoved(const FGeometry& Geometry, const FPointerEvent& Event) override;
	virtual void OnPointerReleased(const FGeometry& Geometry, const FPointerEvent& Event) override { Motion.LetGo(); }
	virtual void OnPointerLost() override { Motion.LetGo(); }
	virtual bool TakesOverDrag(const FVector2D& Travelled) const override;
	virtual bool YieldsToDrag(const FVector2D& Travelled) const override { return !TakesOverDrag(Travelled); }
	virtual bool RollsBy() const override { return CanBeDragged() && Motion.IsFast(); }
	virtual bool OnMouseWheel(float Steps) override;

private:
	/** Where to scroll with the next frame; null for nowhere. */
	UPROPERTY(Transient)
	UWidget* WidgetToShow;
	EDescendantScrollDestination Destination;
	float DestinationPadding;
	bool bShowSoftly;
	/** The list moves because of the player, not of the game. */
	bool bUserScrolls;

	void ShowWidget(const FGeometry& Geometry);
	FAxis GetAxis() const { return {Orientation}; }
};
