#include "Fight/PG2InputComponent.h"

#include "World/Engine.h"
#include "World/GameViewportClient.h"

static bool IsInZone(int32 TouchZone, ETouchZone Wanted)
{
	switch (Wanted)
	{
	case ETouchZone::Anywhere:
		return true;
	case ETouchZone::LeftHalf:
		return TouchZone % 2 == 0;
	case ETouchZone::RightHalf:
		return TouchZone % 2 == 1;
	default:
		return TouchZone == static_cast<int32>(Wanted);
	}
}

void UPG2InputComponent::SetGestureSettings(float InPressDelay, float InZoneSplitX, float InZoneSplitY,
	float ThresholdX, float ThresholdY, float ThresholdZ, float ScaleX, float ScaleY, float ScaleZ)
{
	const auto IsShare = [](float Value) { return Value > 0.0f && Value < 1.0f; };
	const auto GetThreshold = [](float Value) { return Value >= 0.0f && Value < 1.0f ? Value : 0.0f; };
	const auto GetScale = [](float Value) { return FMath::Abs(Value) > 1.0f ? Value : 1.0f; };

	PressDelay = IsShare(InPressDelay) ? InPressDelay : 0.2f;
	if (IsShare(InZoneSplitX))
		ZoneSplit.X = InZoneSplitX;
	if (IsShare(InZoneSplitY))
		ZoneSplit.Y = InZoneSplitY;
	SwipeThreshold = FVector(GetThreshold(ThresholdX), GetThreshold(ThresholdY), GetThreshold(ThresholdZ));
	SwipeScale = FVector(GetScale(ScaleX), GetScale(ScaleY), GetScale(ScaleZ));
}

void UPG2InputComponent::ClearTouchBindings()
{
	TouchBindings.Empty();
	ActiveBindings.Empty();
	Touches.Empty();
}

void UPG2InputComponent::ResetDeltas()
{
	if (GestureState != EGestureState::Moved)
		return;
	for (FPG2TouchRecord& Touch : Touches)
		Touch.StartLocation = Touch.Location;
}

void UPG2InputComponent::OnTouch(EInputEvent Event, int32 FingerIndex, const FVector& Location, float Force)
{
	const FVector2D Place(Location.X, Location.Y);
	if (Event == IE_Pressed && Touches.Num() < MostTouches)
		AddTouch(FingerIndex, Place);
	// What a third one does would end what the others hold.
	if (!Touches.ContainsByPredicate([&](const FPG2TouchRecord& Touch) { return Touch.FingerIndex == FingerIndex; }))
		return;
	LastFingerIndex = FingerIndex;
	LastTouchForce = Force;
	if (Event == IE_Repeat)
		MoveTouch(FingerIndex, Place);

	DispatchTouchEvent(Event);
	if (Event == IE_Released)
		Touches.RemoveAll([&](const FPG2TouchRecord& Touch) { return Touch.FingerIndex == FingerIndex; });
}

void UPG2InputComponent::AddTouch(int32 FingerIndex, const FVector2D& Location)
{
	// What one finger did before the second came doesn't count for both.
	for (FPG2TouchRecord& Touch : Touches)
	{
		Touch.StartLocation = Touch.PreviousLocation = Touch.Location;
		Touch.Delta = FVector::ZeroVector;
	}
	FPG2TouchRecord Touch;
	Touch.FingerIndex = FingerIndex;
	Touch.StartLocation = Touch.Location = Touch.PreviousLocation = Location;
	Touch.Zone = FindZone(Location);
	Touches.Add(Touch);
}

void UPG2InputComponent::MoveTouch(int32 FingerIndex, const FVector2D& Location)
{
	for (FPG2TouchRecord& Touch : Touches)
	{
		if (Touch.FingerIndex != FingerIndex)
			continue;
		Touch.PreviousLocation = Touch.Location;
		Touch.Location = Location;
		const FVector2D Way = Touch.Location - Touch.StartLocation;
		Touch.Delta = FVector(Way.X, Way.Y, 0.0f);
	}
	if (Touches.Num() != MostTouches)
		return;
	const float Pinch = (Touches[0].StartLocation - Touches[1].StartLocation).Size()
		- (Touches[0].Location - Touches[1].Location).Size();
	Touches[0].Delta.Z = Touches[1].Delta.Z = Pinch;
}

int32 UPG2InputComponent::FindZone(const FVector2D& Location) const
{
	FVector2D Size;
	if (GEngine && GEngine->GameViewport)
		GEngine->GameViewport->GetViewportSize(Size);
	const bool bRight = Size.X > 0.0f && Location.X / Size.X > ZoneSplit.X;
	const bool bLower = Size.Y > 0.0f && Location.Y / Size.Y > ZoneSplit.Y;
	return (bRight ? 1 : 0) + (bLower ? 2 : 0);
}

void UPG2InputComponent::TickTouches(float DeltaTime, bool bGamePaused)
{
	if (bGamePaused)
		return;
	for (FPG2TouchRecord& Touch : Touches)
		Touch.HoldTime += DeltaTime;
	DispatchMovement(IE_Repeat);
	// Nobody tells when a finger stands still.
	for (FPG2TouchRecord& Touch : Touches)
		Touch.PreviousLocation = Touch.Location;
}

void UPG2InputComponent::DispatchTouchEvent(EInputEvent Event)
{
	if (Event == IE_Pressed)
	{
		ActivateBindings();
		return;
	}
	DispatchMovement(Event);
	if (Event == IE_Released)
		DispatchRelease();
}

void UPG2InputComponent::ActivateBindings()
{
	if (GestureState == EGestureState::Moved)
		return;
	if (GestureState == EGestureState::Idle)
		ActiveBindings.Empty();
	for (int32 Index = 0; Index < TouchBindings.Num(); ++Index)
		if (TouchBindings[Index].FingerCount == Touches.Num())
			ActiveBindings.Add(Index);
	GestureState = EGestureState::Idle;
}

void UPG2InputComponent::DispatchMovement(EInputEvent Event)
{
	for (int32 TouchIndex = 0; TouchIndex < Touches.Num(); ++TouchIndex)
	{
		if (GestureState == EGestureState::Released)
			continue;
		const bool bFirst = GestureState == EGestureState::Idle;
		for (int32 Index = 0; Index < ActiveBindings.Num() && TouchIndex < Touches.Num(); ++Index)
		{
			const FPG2TouchBinding Binding = TouchBindings[ActiveBindings[Index]];
			if (!IsInZone(Touches[TouchIndex].Zone, Binding.Zone))
				continue;
			if (bFirst && TryPressBinding(Event, TouchIndex, Binding))
				GestureState = EGestureState::Pressed;
			else if (!bFirst && TryMoveBinding(Event, FPG2TouchRecord(Touches[TouchIndex]), Binding))
				GestureState = EGestureState::Moved;
		}
	}
}

void UPG2InputComponent::DispatchRelease()
{
	for (int32 TouchIndex = 0; TouchIndex < Touches.Num() && GestureState != EGestureState::Idle; ++TouchIndex)
	{
		for (int32 Index = 0; Index < ActiveBindings.Num() && TouchIndex < Touches.Num(); ++Index)
		{
			const FPG2TouchBinding Binding = TouchBindings[ActiveBindings[Index]];
			if (TryReleaseBinding(FPG2TouchRecord(Touches[TouchIndex]), Binding))
				GestureState = EGestureState::Released;
		}
	}
	// The finger that stays goes on as a movement.
	if (Touches.Num() <= 1)
		GestureState = EGestureState::Idle;
	else if (GestureState == EGestureState::Released)
		GestureState = EGestureState::Moved;
}

bool UPG2InputComponent::TryPressBinding(EInputEvent Event, int32 TouchIndex, const FPG2TouchBinding& Binding)
{
	FPG2TouchRecord& Touch = Touches[TouchIndex];
	if (Binding.ValueKind == EGestureValue::Drag)
		return TryDrag(Event, FPG2TouchRecord(Touch), Binding);
	if (Binding.KeyEvent != IE_Pressed)
		return false;
	if (Binding.ValueKind == EGestureValue::Action)
		return !MustWait(Event, Touch) && Binding.ActionDelegate.ExecuteIfBound();
	if (!IsFarEnough(Touch.Delta) || !Binding.SwipeDelegate.IsBound())
		return false;
	Touch.SwipeVector = Touch.Delta;
	return Binding.SwipeDelegate.ExecuteIfBound(Normalize(Touch.Delta));
}

bool UPG2InputComponent::TryMoveBinding(
	EInputEvent Event, const FPG2TouchRecord& Touch, const FPG2TouchBinding& Binding) const
{
	if (Binding.ValueKind == EGestureValue::Drag)
		return TryDrag(Event, Touch, Binding);
	if (Binding.KeyEvent != IE_Repeat || Binding.ValueKind != EGestureValue::Swipe)
		return false;
	const FVector2D Way = Touch.Location - Touch.PreviousLocation;
	const FVector Motion(Way.X, Way.Y, 0.0f);
	if (Event != IE_Released && !IsFarEnough(Motion))
		return false;
	Binding.SwipeDelegate.ExecuteIfBound(Normalize(Motion));
	return true;
}

bool UPG2InputComponent::TryReleaseBinding(const FPG2TouchRecord& Touch, const FPG2TouchBinding& Binding) const
{
	if (Binding.KeyEvent != IE_Released || !IsInZone(Touch.Zone, Binding.Zone))
		return false;
	const bool bSwiped = !Touch.SwipeVector.IsZero();
	if (Binding.ValueKind == EGestureValue::Swipe)
		return bSwiped && Binding.SwipeDelegate.ExecuteIfBound(Normalize(Touch.SwipeVector));
	return Binding.ValueKind == EGestureValue::Action && !bSwiped && Binding.ActionDelegate.ExecuteIfBound();
}

bool UPG2InputComponent::TryDrag(EInputEvent Event, const FPG2TouchRecord& Touch, const FPG2TouchBinding& Binding) const
{
	if (Binding.KeyEvent != IE_Repeat)
		return false;
	if (Event == IE_Released)
		return Binding.DragDelegate.ExecuteIfBound(FVector::ZeroVector);
	return IsFarEnough(Touch.Delta) && Binding.DragDelegate.ExecuteIfBound(Normalize(Touch.Delta));
}

/** A press could still become a swipe. */
bool UPG2InputComponent::MustWait(EInputEvent Event, const FPG2TouchRecord& Touch) const
{
	if (Event == IE_Released || Touch.HoldTime >= PressDelay)
		return false;
	int32 Count = 0;
	for (int32 Index : ActiveBindings)
		Count += TouchBindings[Index].KeyEvent == IE_Pressed;
	return Count > 1;
}

bool UPG2InputComponent::IsFarEnough(const FVector& Movement) const
{
	return FMath::Abs(Movement.X) > SwipeThreshold.X * FMath::Abs(SwipeScale.X)
		|| FMath::Abs(Movement.Y) > SwipeThreshold.Y * FMath::Abs(SwipeScale.Y)
		|| FMath::Abs(Movement.Z) > SwipeThreshold.Z * FMath::Abs(SwipeScale.Z);
}

FVector UPG2InputComponent::Normalize(const FVector& Movement) const
{
	return FVector(FMath::Clamp(Movement.X / SwipeScale.X, -1.0f, 1.0f),
		FMath::Clamp(Movement.Y / SwipeScale.Y, -1.0f, 1.0f), FMath::Clamp(Movement.Z / SwipeScale.Z, -1.0f, 1.0f));
}
