#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlVirtualStick.generated.h"

class UPG2ControlVirtualStick;
class UTWHUDImage;

DECLARE_MULTICAST_DELEGATE_OneParam(FVirtualStickEvent, UPG2ControlVirtualStick*);
DECLARE_MULTICAST_DELEGATE_ThreeParams(FVirtualStickMoved, UPG2ControlVirtualStick*, float, float);

/** A stick on the screen. Its direction goes from -1 to 1 to the right and upwards. */
UCLASS()
class UPG2ControlVirtualStick : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlVirtualStick* Create(UTWHUDObject* Parent, const FName& LayoutName)
	{
		return Make<UPG2ControlVirtualStick>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName);

	/** With every movement and every frame, while it points anywhere. */
	FVirtualStickMoved OnStickMoved;
	FVirtualStickEvent OnStickPressed;
	/** Still has its last direction. */
	FVirtualStickEvent OnStickReleased;
	FVirtualStickEvent OnStickCancelled;

	bool bInvertX = false;
	bool bInvertY = true;
	/** Anything less counts as nothing. */
	FVector2D DeadZone{0.15f, 0.15f};
	/** How far the knob goes, as a part of the size. */
	static constexpr float UsualRadius = 0.3f;
	float RadiusFactor = UsualRadius;
	/** The knob is at rest wherever the finger comes down. */
	bool bRelativeGrab = false;
	/** Otherwise a stick that can't move either way is hidden. */
	bool bKeepImagesVisible = true;

	// An atlas item on an area; a second call replaces the first.

	virtual void SetKnobImage(const FName& LayoutName, int32 ImageIndex);
	virtual void SetBaseImage(const FName& LayoutName, int32 ImageIndex);
	virtual void SetSecondImage(const FName& LayoutName, int32 ImageIndex);

	/** It also answers to fingers on that area, and the knob goes as much further; on none without a name. */
	void SetTouchSpace(const FName& Area);
	virtual void SetAxisLocks(bool bNewLockX, bool bNewLockY);
	const FVector2D& GetOutput() const { return Output; }
	bool IsPressed() const { return bPressed; }
	/** Seconds since the finger came down. */
	float GetHoldTime() const { return HoldTime; }
	/** Shows where it could be moved, while nobody touches it. */
	void SetKnobOffset(const FVector2D& Offset);
	void SetKnobAlpha(float NewAlpha);

	virtual void SetSize(const FVector2D& NewSize) override;
	virtual bool ContainsPoint(const FVector2D& Point) const override;
	virtual void Tick(float DeltaSeconds) override;
	virtual void OnTouchBegan(const FFocusHandle& Touch) override;
	virtual void OnTouchMoved(const FFocusHandle& Touch) override;
	virtual void OnTouchEnded(const FFocusHandle& Touch) override;
	virtual void OnTouchCancelled(const FFocusHandle& Touch) override;

protected:
	UPROPERTY()
	UTWHUDImage* BaseImage;
	UPROPERTY()
	UTWHUDImage* SecondImage;

	void Recentre();

private:
	UPROPERTY()
	UTWHUDImage* Knob;

	/** From its top left corner. */
	FVector2D TouchSpaceStart;
	FVector2D TouchSpaceSize;
	FVector2D Output;
	/** From the middle of the stick to that of the knob. */
	FVector2D KnobOffset;
	/** From the middle of the stick to where it was taken. */
	FVector2D GrabOffset;
	bool bLockX = false;
	bool bLockY = false;
	bool bPressed = false;
	float HoldTime = 0.0f;

	void SetImage(UTWHUDImage*& Image, const FName& LayoutName, int32 ImageIndex);
	void UpdateImages();
	/** From the middle of the stick. */
	FVector2D GetPoint(const FFocusHandle& Touch) const;
	void PointTo(const FVector2D& Offset);
	void PlaceKnob(const FVector2D& Offset);
};
