#pragma once

#include "Core/Optional.h"
#include "HUD/TWHUDObject.h"
#include "TWHUDScrollbox.generated.h"

class UTWHUDScrollbox;

/** How far the content has moved, in pixels. */
DECLARE_MULTICAST_DELEGATE_ThreeParams(FScrollboxScrolled, UTWHUDScrollbox*, float, float);
DECLARE_DELEGATE_TwoParams(FScrollboxPageChanged, UTWHUDScrollbox*, int32);

/**
 * A window onto a longer list. The list stands in `ScrollArea`, which the screen makes as long as it needs:
 *
 *	UTWHUDScrollbox* Box = UTWHUDScrollbox::Create(Panel, TEXT("area_scrolllist"));
 *	Box->ScrollArea->SetSize({Box->GetSize().X, RowHeight * Rows.Num()});
 *
 * Fingers drag and fling it; taps and long touches are for what lies under the finger. With a page size it rests on
 * whole pages. The offset is 0 at the start and falls towards the end.
 */
UCLASS()
class UTWHUDScrollbox : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UTWHUDScrollbox* Create(UTWHUDObject* Parent, const FName& LayoutName = NAME_None)
	{
		return Make<UTWHUDScrollbox>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName = NAME_None);

	UPROPERTY()
	UTWHUDObject* ScrollArea;
	FScrollboxScrolled OnScrolled;
	FScrollboxPageChanged OnPageChanged;

	/** Down, unless told otherwise. */
	virtual void SetHorizontal(bool bNewHorizontal) { bHorizontal = bNewHorizontal; }
	/** Pixels; 0 for a list without pages. */
	virtual void SetPageSize(int32 NewPageSize) { PageSize = NewPageSize; }
	/** How strongly a finger is drawn to whole pages: 0 not at all, 1 from one to the next without a stop between. */
	virtual void SetPageMagnet(float Strength) { PageMagnet = FMath::Clamp(Strength, 0.0f, 1.0f); }
	/** The list goes on without end, if it is longer than the window by more than a page. */
	virtual void SetLooping(bool bNewLooping) { bLooping = bNewLooping; }
	/** Ends give way under the finger and spring back. */
	virtual void SetElastic(bool bNewElastic) { bElastic = bNewElastic; }
	/** Without dragging, taps still arrive. */
	void SetDragEnabled(bool bEnabled) { bDragEnabled = bEnabled; }
	/** Pixels a second, while nobody touches it. */
	void SetAutoScrollSpeed(float Speed) { AutoScrollSpeed = Speed; }

	/** 0 at the start, 1 at the end. */
	float GetScrollFraction() const;
	void SetScrollFraction(float Fraction);
	void ScrollToDistance(float Distance);
	void AnimateToDistance(float Distance);
	/** By as many notches of a mouse wheel: a page each, or else a part of what is seen. */
	void ScrollBy(float Notches);
	/** Glides to a page. */
	void ScrollToIndex(int32 Index);

	bool IsHorizontal() const { return bHorizontal; }
	float GetContentLength() const { return GetAlong(ScrollArea->GetSize()); }
	float GetViewLength() const { return GetAlong(GetSize()); }
	int32 GetPageSize() const { return PageSize; }
	int32 GetPageIndex() const { return PageIndex; }
	/** At how many places it can come to rest; 0 for a list without pages. */
	int32 GetPageCount() const;

	/** The window takes all touches, and passes on those that don't scroll. */
	virtual UTWHUDObject* FindTouchTarget(const FVector2D& Point) override;
	virtual void OnTouchBegan(const FFocusHandle& Touch) override;
	virtual void OnTouchMoved(const FFocusHandle& Touch) override;
	virtual void OnTouchEnded(const FFocusHandle& Touch) override;
	virtual void OnTouchCancelled(const FFocusHandle& Touch) override;
	virtual void Tick(float DeltaSeconds) override;

private:
	bool bHorizontal = false;
	bool bLooping = false;
	bool bElastic = true;
	bool bDragEnabled = true;
	float PageMagnet = 0.0f;
	float AutoScrollSpeed = 0.0f;
	/** Where the wheel leads; the list may still be on its way. Nowhere once somebody else has moved it. */
	TOptional<float> WheelTarget;
	int32 PageSize = 0;
	int32 PageIndex = 0;
	/** How far a finger pulls beyond an end: above 0 at the start, below 0 at the end. */
	float Overscroll = 0.0f;
	/** How much of that is seen. */
	float DampedOverscroll = 0.0f;

	/** What it does at the moment. */
	class FState;
	struct FStates;
	TSharedPtr<FState> State;
	/** What lies under the finger. */
	TWeakObjectPtr<UTWHUDObject> TouchedChild;

	void Run(TFunctionRef<void(FState&)> Step);
	/** What a finger there presses; nothing once the list is gone, or lies behind something else. */
	UTWHUDObject* FindItem(const FVector2D& Place);

	float GetAlong(const FVector2D& Vector) const { return bHorizontal ? Vector.X : Vector.Y; }
	FVector2D WithAlong(const FVector2D& Vector, float Along) const;
	bool IsLoopingNow() const
	{
		return bLooping && GetContentLength() - static_cast<float>(PageSize) > GetViewLength();
	}
	/** From the start to the end. */
	float GetScrollRange() const { return GetContentLength() - (IsLoopingNow() ? 0.0f : GetViewLength()); }
	float GetScrollOffset() const { return GetAlong(ScrollArea->GetPosition()); }

	float GetNearestPage(float Offset) const;
	/** Only fingers can pull beyond the ends. */
	void SetScrollOffset(bool bFromTouch, float Offset);
	float ComputeOffset(bool bFromTouch, float Offset);
	float PullToPage(float Offset) const;
	float StretchEnds(bool bFromTouch, float Offset);
	/** Moves what has left the window at one end to the other end. */
	void WrapItems();
	bool IsStretched() const { return !IsLoopingNow() && bElastic && !FMath::IsNearlyZero(Overscroll); }
};
