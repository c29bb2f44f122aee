#pragma once

#include "World/InputComponent.h"
#include "PG2InputComponent.generated.h"

/** A finger on the screen. Places are in pixels. */
struct FPG2TouchRecord
{
	float HoldTime = 0.0f;
	int32 FingerIndex = 0;
	FVector2D StartLocation;
	FVector2D Location;
	FVector2D PreviousLocation;
	/** How far it had gone when it became a swipe. */
	FVector SwipeVector;
	/** How far it is from its start; Z is how much two fingers have closed up. */
	FVector Delta;
	/** Where it began: 0 upper left, 1 upper right, 2 lower left, 3 lower right. */
	int32 Zone = 0;
};

/** The first four are the zones themselves. */
enum class ETouchZone : uint8
{
	UpperLeft,
	UpperRight,
	LowerLeft,
	LowerRight,
	LeftHalf,
	RightHalf,
	Anywhere
};

enum class EGestureValue : uint8
{
	Action,
	Drag,
	Swipe
};

/** What happened since a finger last came down. */
enum class EGestureState : uint8
{
	Pressed,
	Released,
	Moved,
	Idle = 5
};

DECLARE_DELEGATE_OneParam(FPG2GestureDelegate, FVector);

/** A gesture and who wants it. Vectors come as shares of the gesture scale, from -1 to 1 on each axis. */
struct FPG2TouchBinding
{
	bool bConsumeInput = true;
	EInputEvent KeyEvent = IE_Pressed;
	FSimpleDelegate ActionDelegate;
	FPG2GestureDelegate DragDelegate;
	FPG2GestureDelegate SwipeDelegate;
	/** It takes exactly so many. */
	int32 FingerCount = 1;
	ETouchZone Zone = ETouchZone::Anywhere;
	EGestureValue ValueKind = EGestureValue::Action;
};

/** Sees taps, swipes and drags of up to two fingers, and runs what the pawn has bound to them. */
UCLASS()
class UPG2InputComponent : public UInputComponent
{
	GENERATED_BODY()

public:
	void OnTouch(EInputEvent Event, int32 FingerIndex, const FVector& Location, float Force);
	/** A finger that stays where it is becomes a press after a while. */
	virtual void TickTouches(float DeltaTime, bool bGamePaused);

	/** Values that make no sense are replaced. A negative scale turns its axis round. */
	void SetGestureSettings(float InPressDelay, float InZoneSplitX, float InZoneSplitY, float ThresholdX,
		float ThresholdY, float ThresholdZ, float ScaleX, float ScaleY, float ScaleZ);
	void BindTouchGesture(const FPG2TouchBinding& Binding) { TouchBindings.Add(Binding); }
	/** Forgets the fingers, too. */
	void ClearTouchBindings();
	/** The next movement is measured from here. */
	void ResetDeltas();

	TArray<FPG2TouchRecord> GetTouches(EGestureState& OutState) const
	{
		OutState = GestureState;
		return Touches;
	}
	int32 GetTouchCount() const { return Touches.Num(); }
	int32 GetLastFingerIndex() const { return LastFingerIndex; }
	float GetLastTouchForce() const { return LastTouchForce; }

private:
	static constexpr int32 MostTouches = 2;

	TArray<FPG2TouchRecord> Touches;
	EGestureState GestureState = EGestureState::Idle;
	int32 LastFingerIndex = 0;
	float PressDelay = 0.2f;
	FVector2D ZoneSplit{0.5f, 0.5f};
	FVector SwipeThreshold{0.45f};
	FVector SwipeScale{50.0f};
	TArray<FPG2TouchBinding> TouchBindings;
	/** Those that had as many fingers as they want when the last one came down. */
	TArray<int32> ActiveBindings;
	float LastTouchForce = 0.0f;

	void AddTouch(int32 FingerIndex, const FVector2D& Location);
	void MoveTouch(int32 FingerIndex, const FVector2D& Location);
	int32 FindZone(const FVector2D& Location) const;

	void DispatchTouchEvent(EInputEvent Event);
	void ActivateBindings();
	void DispatchMovement(EInputEvent Event);
	void DispatchRelease();
	// These may run a handler, which may clear everything. They tell whether the binding fired.
	bool TryPressBinding(EInputEvent Event, int32 TouchIndex, const FPG2TouchBinding& Binding);
	bool TryMoveBinding(EInputEvent Event, const FPG2TouchRecord& Touch, const FPG2TouchBinding& Binding) const;
	bool TryReleaseBinding(const FPG2TouchRecord& Touch, const FPG2TouchBinding& Binding) const;
	bool TryDrag(EInputEvent Event, const FPG2TouchRecord& Touch, const FPG2TouchBinding& Binding) const;
	bool MustWait(EInputEvent Event, const FPG2TouchRecord& Touch) const;
	bool IsFarEnough(const FVector& Movement) const;
	FVector Normalize(const FVector& Movement) const;
};
