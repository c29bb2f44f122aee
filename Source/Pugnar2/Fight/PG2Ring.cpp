#include "Fight/PG2Ring.h"

#include "World/BoxComponent.h"

APG2Ring::APG2Ring()
{
	Bounds = CreateDefaultSubobject<UBoxComponent>(TEXT("Walking Area"));
	Bounds->SetBoxExtent(FVector(250.0f, 250.0f, 50.0f));
	Bounds->SetCollisionProfileName(TEXT("NoCollision"));
	Bounds->ShapeColor = FColor(80, 80, 200, 255);
	RootComponent = Bounds;
}

FVector APG2Ring::GetExtent() const
{
	return Bounds ? Bounds->GetScaledBoxExtent() : FVector();
}

bool APG2Ring::IsPointInside(const FVector& Point) const
{
	const FVector Offset = Point - GetActorLocation();
	const FVector Extent = GetExtent();
	return FMath::Abs(Offset | GetActorForwardVector()) <= Extent.X
		&& FMath::Abs(Offset | GetActorRightVector()) <= Extent.Y;
}

bool APG2Ring::IsRoomBehind(const FTransform& Transform, float Distance) const
{
	return IsPointInside(
		Transform.GetLocation() - Transform.GetRotation().RotateVector(FVector::ForwardVector) * Distance);
}

float APG2Ring::GetDistanceOutside(const FVector& Point) const
{
	return Bounds ? FVector::Dist2D(Point, GetActorLocation()) - GetExtent().X : 0.0f;
}
