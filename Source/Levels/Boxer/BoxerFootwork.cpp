#include "Boxer/BoxerFootwork.h"

namespace
{
/** What both feet together cover in a pair of steps. */
constexpr float PairLength = 56.0f;
constexpr float LongestStride = 15.0f;
constexpr float LiftHeight = 4.5f;
/** Turning on the spot takes steps, too. */
constexpr float StepsPerDegree = 0.25f;
}

void FBoxerFootwork::Tick(float DeltaSeconds, float Speed, float Direction, float TurnSpeed)
{
	const float Movement = Speed + FMath::Abs(TurnSpeed) * StepsPerDegree;
	StepPhase = FMath::Frac(StepPhase + Movement / PairLength * DeltaSeconds);
	IdleTime += DeltaSeconds;
	Stride = FMath::FInterpTo(Stride, FMath::Min(Speed * 0.22f, LongestStride), DeltaSeconds, 9.0f);

	const float Angle = FMath::DegreesToRadians(Direction);
	const FVector Wanted(FMath::Cos(Angle), -FMath::Sin(Angle), 0.0f);
	Way = FMath::VInterpTo(Way, Wanted, DeltaSeconds, 9.0f);
}

void FBoxerFootwork::ApplyTo(FBoxerPose& Pose) const
{
	MoveFoot(Pose.LeftFoot, StepPhase);
	MoveFoot(Pose.RightFoot, FMath::Frac(StepPhase + 0.5f));

	const float Bounce = FMath::Sin(IdleTime * 5.2f);
	Pose.Hips.Z += Bounce * 1.1f - Stride * 0.08f;
	Pose.Hips.Y += FMath::Sin(IdleTime * 2.6f) * 1.3f;
	Pose.Spine.X += FMath::Sin(IdleTime * 2.1f) * 1.2f;
	const float Breath = FMath::Sin(IdleTime * 2.6f + 0.8f);
	Pose.LeftHand += FVector(Breath * 0.9f, 0.0f, Bounce * 0.9f);
	Pose.RightHand += FVector(-Breath * 0.7f, 0.0f, Bounce * 0.8f);
}

void FBoxerFootwork::MoveFoot(FVector& Foot, float Phase) const
{
	// For the first half the foot stands and the boxer passes over it; then it swings to where it stands next.
	const bool bStands = Phase < 0.5f;
	const float Share = bStands ? Phase * 2.0f : Phase * 2.0f - 1.0f;
	const float Place = bStands ? 1.0f - 2.0f * Share : -FMath::Cos(Share * PI);
	Foot += Way * (Place * Stride * 0.5f);
	if (!bStands)
		Foot.Z += FMath::Sin(Share * PI) * LiftHeight * FMath::Min(Stride / 6.0f, 1.0f);
}
