#include "World/PrimitiveComponent.h"

#include "World/HitResult.h"
#include "World/World.h"

namespace
{
/** Centimetres that a sweep goes between two looks. Nothing that blocks is thinner. */
constexpr float SweepStep = 4.0f;
/** Whoever flies farther in one frame may miss something. */
constexpr float LongestCarefulSweep = 10000.0f;

/** The distance between two outlines, below 0 when they overlap. The first one counts as round. */
float GetGap(const FCollisionOutline& Round, const FCollisionOutline& Other, FVector& OutNormal)
{
	if (FMath::Abs(Round.Center.Z - Other.Center.Z) >= Round.Extent.Z + Other.Extent.Z)
		return BIG_NUMBER;

	const FRotator Turn(0.0f, Other.Yaw, 0.0f);
	const FVector Place = Turn.UnrotateVector(Round.Center - Other.Center);
	const FVector Away(FMath::Abs(Place.X) - Other.Extent.X, FMath::Abs(Place.Y) - Other.Extent.Y, 0.0f);
	const FVector Outside(FMath::Max(Away.X, 0.0f), FMath::Max(Away.Y, 0.0f), 0.0f);
	const FVector Side(Place.X < 0.0f ? -1.0f : 1.0f, Place.Y < 0.0f ? -1.0f : 1.0f, 0.0f);
	// Whoever is inside gets out through the nearest wall.
	const bool bInside = Outside.IsZero();
	const FVector Way = !bInside ? Outside : Away.X > Away.Y ? FVector(1.0f, 0.0f, 0.0f) : FVector(0.0f, 1.0f, 0.0f);
	OutNormal = Turn.RotateVector((Way * Side).GetSafeNormal());
	return (bInside ? FMath::Max(Away.X, Away.Y) : Outside.Size()) - Round.Radius - Other.Radius;
}

struct FObstacle
{
	UPrimitiveComponent* Component;
	FCollisionOutline Outline;
	float GapBefore;
};

TArray<FObstacle> FindObstacles(const UPrimitiveComponent& Moved, const FCollisionOutline& Start)
{
	TArray<FObstacle> Obstacles;
	for (const AActor* Actor : Moved.GetWorld()->GetActors())
	{
		if (Actor == Moved.GetOwner())
			continue;
		for (UActorComponent* Part : Actor->GetComponents())
		{
			UPrimitiveComponent* Component = Cast<UPrimitiveComponent>(Part);
			FObstacle Obstacle{Component, {}, 0.0f};
			if (!Component || !Component->BlocksMovement() || !Component->GetOutline(Obstacle.Outline))
				continue;
			FVector Normal;
			Obstacle.GapBefore = GetGap(Start, Obstacle.Outline, Normal);
			Obstacles.Add(Obstacle);
		}
	}
	return Obstacles;
}
}

void UPrimitiveComponent::SetCollisionProfileName(const FName& ProfileName)
{
	CollisionEnabled =
		ProfileName == FName(TEXT("NoCollision")) ? ECollisionEnabled::NoCollision : ECollisionEnabled::QueryAndPhysics;
	bLetsThrough = ProfileName.ToString().StartsWith(TEXT("Overlap"));
}

bool UPrimitiveComponent::Sweep(const FVector& Delta, FHitResult& OutHit)
{
	OutHit = FHitResult();
	const FVector Start = GetComponentLocation();
	FCollisionOutline Outline;
	const bool bCanHit = GetWorld() && BlocksMovement() && GetOutline(Outline);
	const TArray<FObstacle> Obstacles = bCanHit ? FindObstacles(*this, Outline) : TArray<FObstacle>();

	const FVector OutlineStart = Outline.Center;
	const int32 StepCount = FMath::Max(FMath::CeilToInt(FMath::Min(Delta.Size(), LongestCarefulSweep) / SweepStep), 1);
	float FreeTime = 0.0f;
	for (int32 Step = 1; Step <= StepCount && !OutHit.bBlockingHit && !Obstacles.IsEmpty(); ++Step)
	{
		const float Time = static_cast<float>(Step) / static_cast<float>(StepCount);
		Outline.Center = OutlineStart + Delta * Time;
		for (const FObstacle& Obstacle : Obstacles)
		{
			FVector Normal;
			const float Gap = GetGap(Outline, Obstacle.Outline, Normal);
			if (Gap >= 0.0f || Gap >= Obstacle.GapBefore)
				continue;
			OutHit.bBlockingHit = true;
			OutHit.Normal = Normal;
			OutHit.Component = Obstacle.Component;
			OutHit.Actor = Obstacle.Component->GetOwner();
			// Backs out of what it went into, but never behind the last free place.
			const float Speed = -(Delta | Normal);
			OutHit.Time = Speed > SMALL_NUMBER ? FMath::Clamp(Time + Gap / Speed, FreeTime, Time) : FreeTime;
			break;
		}
		FreeTime = Time;
	}

	OutHit.Location = Start + Delta * OutHit.Time;
	OutHit.ImpactPoint = OutHit.Location - OutHit.Normal * Outline.Radius;
	SetWorldLocation(OutHit.Location);
	return OutHit.bBlockingHit;
}
