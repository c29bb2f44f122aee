/*
 * Moves an offset in one of three states: held by a finger, gliding on with its speed, or settling
 * towards Target. Grab, Drag and ScrollTo choose the state at once, LetGo goes by the speed, and
 * Tick does the moving over time. Tick also measures the movement since the tick before, which
 * gives the finger's speed.
 */
#include "UI/Widgets/ScrollMotion.h"

#include "Core/Math.h"

void FScrollMotion::SetEnd(float NewEnd)
{
	// A list shorter than its view would have a negative end, and the clamping needs one of at
	// least 0.
	End = FMath::Max(NewEnd, 0.0f);
	KeepInside();
}

void FScrollMotion::KeepInside()
{
	Offset = FMath::Clamp(Offset, 0.0f, End);
	Target = FMath::Clamp(Target, 0.0f, End);
}

void FScrollMotion::Grab()
{
	State = EState::Held;
	Velocity = 0.0f;
	// Gives up a soft movement under way, so the list doesn't go on with it after the finger lets
	// go.
	Target = Offset;
}

void FScrollMotion::Drag(float Distance)
{
	State = EState::Held;
	Offset = Target = Offset + Distance;
	KeepInside();
}

void FScrollMotion::LetGo()
{
	// The game may have sent the list elsewhere since the finger last moved it.
	if (State != EState::Held)
		return;
	// Without speed the list stays where it is, as Target followed Offset while it was held.
	State = Velocity == 0.0f ? EState::Settling : EState::Gliding;
}

void FScrollMotion::ScrollTo(float NewOffset, bool bSoftly)
{
	State = EState::Settling;
	Velocity = 0.0f;
	Target = NewOffset;
	if (!bSoftly)
		Offset = Target;
}

bool FScrollMotion::IsFast() const
{
	constexpr float AimableSpeed = 300.0f;
	return IsInertialScrolling() && FMath::Abs(Velocity) > AimableSpeed;
}

void FScrollMotion::Tick(float DeltaTime)
{
	if (State == EState::Held)
		FollowFinger(DeltaTime);
	else if (State == EState::Gliding)
		Glide(DeltaTime);
	else
		Offset = FMath::FInterpTo(Offset, FMath::Clamp(Target, 0.0f, End), DeltaTime, InterpSpeed);
	LastMovement = FMath::Abs(Offset - OffsetBefore);
	// Comes last, because FollowFinger and the movement above need the old value.
	OffsetBefore = Offset;
}

void FScrollMotion::FollowFinger(float DeltaTime)
{
	// No time has passed, so there is no speed to work out, and the old one stays.
	if (DeltaTime <= 0.0f)
		return;
	// The last frame alone would make the speed jump, and a finger that rests must take all of it away soon.
	constexpr float SecondsRemembered = 0.05f;
	const float Present = (Offset - OffsetBefore) / DeltaTime;
	// At 60 frames a second the new speed counts for a third: from 0, a finger at 900 gives 300,
	// then 500. A frame of 0.05 seconds or more takes the present speed alone.
	Velocity = FMath::Lerp(Velocity, Present, FMath::Min(DeltaTime / SecondsRemembered, 1.0f));
}

void FScrollMotion::Glide(float DeltaTime)
{
	const float Speed = FMath::Abs(Velocity);
	// With a friction of 2 and a drag of 100, a speed of 1000 falls to 790 in 0.1 seconds. The
	// fixed part brings it to 0 in the end, which the share alone wouldn't.
	const float Slower =
		Speed * (1.0f - FMath::Min(FrictionCoefficient * DeltaTime, 1.0f)) - StaticVelocityDrag * DeltaTime;
	Velocity = FMath::Sign(Velocity) * FMath::Max(Slower, 0.0f);

	const float Wanted = Offset + Velocity * DeltaTime;
	Offset = Target = Wanted;
	KeepInside();
	// Offset differs from Wanted when KeepInside cut it off, so the glide also ends at either end
	// of the list.
	if (Velocity == 0.0f || Offset != Wanted)
		State = EState::Settling;
}
