#include "Boxer/BoxerFootwork.h"

namespace
{
/** So far from its place a foot can stand, in centimetres and degrees. */
constexpr float LongestReach = 8.5f;
constexpr float WidestTurn = 16.0f;
/** Both feet leave the floor when one of them is as bad as this. */
constexpr float HopStrain = 2.6f;
constexpr float StepTime = 0.17f;
/** A step goes ahead of the boxer by what he covers in so many seconds. */
constexpr float Foresight = 0.13f;
constexpr float LiftHeight = 4.5f;
/** Whoever gets further in one frame was put somewhere else. */
constexpr float LongestMove = 30.0f;

FVector TurnClockwise(const FVector& V, float Degrees)
{
	const float Angle = FMath::DegreesToRadians(Degrees);
	// Forward and to the left.
	return {V.X * FMath::Cos(Angle) + V.Y * FMath::Sin(Angle), V.Y * FMath::Cos(Angle) - V.X * FMath::Sin(Angle), V.Z};
}
}

float FBoxerFootwork::FFoot::GetStrain() const
{
	return FMath::Max(Offset.Size() / LongestReach, FMath::Abs(Turn) / WidestTurn);
}

void FBoxerFootwork::Tick(float DeltaSeconds, const FVector& NewPlace, float NewYaw, const FBoxerPose& Stance)
{
	IdleTime += DeltaSeconds;
	const FVector InLevel(NewPlace.X - Place.X, Place.Y - NewPlace.Y, 0.0f);
	const FVector Moved = TurnClockwise(InLevel, -NewYaw);
	const float Turned = FMath::FindDeltaAngleDegrees(Yaw, NewYaw);
	Place = NewPlace;
	Yaw = NewYaw;
	if (!std::exchange(bPlaced, true) || Moved.Size() > LongestMove)
	{
		Left = Right = FFoot();
		Velocity = FVector::ZeroVector;
		return;
	}

	if (DeltaSeconds > 0.0f)
		Velocity = FMath::VInterpTo(Velocity, Moved / DeltaSeconds, DeltaSeconds, 12.0f);
	CarryOn(Left, Stance.LeftFoot, Moved, Turned);
	CarryOn(Right, Stance.RightFoot, Moved, Turned);
	StartSteps();
	Step(Left, DeltaSeconds);
	Step(Right, DeltaSeconds);
}

/** The boxer moves on, the foot stays. */
void FBoxerFootwork::CarryOn(FFoot& Foot, const FVector& Home, const FVector& Moved, float Turned) const
{
	const FVector Flat(Home.X, Home.Y, 0.0f);
	const auto Leave = [&](const FVector& Offset) { return TurnClockwise(Flat + Offset, -Turned) - Flat - Moved; };
	Foot.Offset = Leave(Foot.Offset);
	Foot.From = Leave(Foot.From);
	Foot.Turn -= Turned;
	Foot.FromTurn -= Turned;
}

void FBoxerFootwork::StartSteps()
{
	FFoot& Worse = Left.GetStrain() > Right.GetStrain() ? Left : Right;
	FFoot& Other = &Worse == &Left ? Right : Left;
	const float Strain = Worse.GetStrain();
	if (Worse.Steps() || Strain < 1.0f || (Other.Steps() && Strain < HopStrain))
		return;
	Worse.Way = 0.0f;
	Worse.From = Worse.Offset;
	Worse.FromTurn = Worse.Turn;
}

void FBoxerFootwork::Step(FFoot& Foot, float DeltaSeconds) const
{
	if (!Foot.Steps())
		return;
	Foot.Way = FMath::Min(Foot.Way + DeltaSeconds / StepTime, 1.0f);
	const float Share = Foot.Way * Foot.Way * (3.0f - 2.0f * Foot.Way);
	const FVector Goal = (Velocity * Foresight).GetClampedToMaxSize(LongestReach * 1.6f);
	Foot.Offset = FMath::Lerp(Foot.From, Goal, Share);
	Foot.Turn = FMath::Lerp(Foot.FromTurn, 0.0f, Share);
}

void FBoxerFootwork::ApplyTo(FBoxerPose& Pose) const
{
	ApplyFoot(Left, Pose.LeftFoot, Pose.LeftToes);
	ApplyFoot(Right, Pose.RightFoot, Pose.RightToes);

	const float Bounce = FMath::Sin(IdleTime * 5.2f);
	Pose.Hips.Z += Bounce * 1.1f;
	Pose.Hips.Y += FMath::Sin(IdleTime * 2.6f) * 1.3f;
	Pose.Spine.X += FMath::Sin(IdleTime * 2.1f) * 1.2f;
	const float Breath = FMath::Sin(IdleTime * 2.6f + 0.8f);
	Pose.LeftHand += FVector(Breath * 0.9f, 0.0f, Bounce * 0.9f);
	Pose.RightHand += FVector(-Breath * 0.7f, 0.0f, Bounce * 0.8f);
}

void FBoxerFootwork::ApplyFoot(const FFoot& Foot, FVector& Ankle, FVector& Toes)
{
	Ankle += Foot.Offset;
	Toes.Z += Foot.Turn;
	if (Foot.Steps())
		Ankle.Z += FMath::Sin(Foot.Way * PI) * LiftHeight * FMath::Min(Foot.From.Size() / 6.0f, 1.0f);
}
