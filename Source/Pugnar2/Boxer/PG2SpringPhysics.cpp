#include "Boxer/PG2SpringPhysics.h"

/** Seconds. Longer steps would make it swing ever wider. */
static constexpr float MaxStep = 0.05f;

static FVector ClampAxes(const FVector& Value, const FVector& A, const FVector& B)
{
	return FVector(FMath::Clamp(Value.X, FMath::Min(A.X, B.X), FMath::Max(A.X, B.X)),
		FMath::Clamp(Value.Y, FMath::Min(A.Y, B.Y), FMath::Max(A.Y, B.Y)),
		FMath::Clamp(Value.Z, FMath::Min(A.Z, B.Z), FMath::Max(A.Z, B.Z)));
}

static float Reduce(float Value, float Amount)
{
	return FMath::Sign(Value) * FMath::Max(FMath::Abs(Value) - FMath::Abs(Amount), 0.0f);
}

void FSpringPhysics::Step(float DeltaTime)
{
	const float Time = FMath::Min(DeltaTime, MaxStep);
	const FVector Pulled =
		ForceLimit >= 0.0f ? ClampAxes(Position, FVector(-ForceLimit), FVector(ForceLimit)) : Position;
	const FVector Acceleration = Velocity * Damping + Pulled * Stiffness + Force;
	const FVector Friction = GetFriction(Acceleration) * Time;

	Velocity += Acceleration * Time;
	Velocity = FVector(Reduce(Velocity.X, Friction.X), Reduce(Velocity.Y, Friction.Y), Reduce(Velocity.Z, Friction.Z));
	if (Velocity.IsZero())
		return;
	Position += Velocity * Time;
	KeepWithinLimits();
}

FVector FSpringPhysics::GetFriction(const FVector& Acceleration) const
{
	const float Speed = Velocity.Size();
	const float Sticking = (FMath::Pow(100.0f, 1.0f / (0.25f * Speed + 0.5f)) - 1.0f) / 9999.0f;
	const float Strength = FrictionStatic * Sticking + FrictionLinear * Speed;
	if (Speed * Speed > 0.01f)
		return Velocity * (-Strength / Speed);
	const float Pull = Acceleration.Size();
	if (Pull < Strength || Pull * Pull <= SMALL_NUMBER)
		return -Acceleration;
	return Acceleration * (-Strength / Pull);
}

void FSpringPhysics::KeepWithinLimits()
{
	const FVector Kept = ClampAxes(Position, Frame.RotateVector(MinPosition), Frame.RotateVector(MaxPosition));
	// Whatever runs into a limit stops there.
	Velocity = FVector(Kept.X == Position.X ? Velocity.X : 0.0f, Kept.Y == Position.Y ? Velocity.Y : 0.0f,
		Kept.Z == Position.Z ? Velocity.Z : 0.0f);
	Position = Kept;
}
