#include "Fight/PG2Ring.h"

#include "Boxer/PG2BoxerFight.h"
#include "World/BoxComponent.h"
#include "World/CapsuleComponent.h"

static EActionType ChooseGreeting(int32 RoundIndex)
{
	static constexpr EActionType FirstRound[] = {EActionType::AT_GreetingPlayer01, EActionType::AT_GreetingPlayer02,
		EActionType::AT_GreetingPlayer03, EActionType::AT_GreetingPlayer04, EActionType::AT_GreetingPlayer05};
	return RoundIndex == 0 ? FirstRound[FMath::Rand() % std::size(FirstRound)] : EActionType::AT_GreetingPlayer06;
}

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

FVector APG2Ring::GetNearestPointInside(const FVector& Point) const
{
	const FVector Offset = Point - GetActorLocation();
	const FVector Extent = GetExtent();
	const float Forward = Offset | GetActorForwardVector();
	const float Right = Offset | GetActorRightVector();
	return Point + GetActorForwardVector() * (FMath::Clamp(Forward, -Extent.X, Extent.X) - Forward)
		+ GetActorRightVector() * (FMath::Clamp(Right, -Extent.Y, Extent.Y) - Right);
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

void APG2Ring::PlaceBoxersForGreeting(int32 RoundIndex, APG2Boxer* BoxerA, APG2Boxer* BoxerB)
{
	if (!BoxerA || !BoxerB)
		return;
	const EActionType Greeting = ChooseGreeting(RoundIndex);
	const FActionDescription A = BoxerA->GetActionDescription(Greeting);
	const FActionDescription B = BoxerB->GetActionDescription(GetOppositeActionSyncAction(Greeting));
	if (!A.Montage || !B.Montage)
		return;

	const FVector Diagonal = (GetActorForwardVector() + GetActorRightVector()).GetSafeNormal();
	const FVector Middle =
		GetActorLocation() + FVector(0.0f, 0.0f, BoxerA->CapsuleComponent->GetScaledCapsuleHalfHeight());
	BoxerB->MultiTeleportTo(Middle + Diagonal * A.Distance, (-Diagonal).Rotation());
	BoxerA->MultiTeleportTo(Middle - Diagonal * B.Distance, Diagonal.Rotation());
	if (APG2BoxerFight* First = Cast<APG2BoxerFight>(FMath::RandBool() ? BoxerA : BoxerB))
		First->ServerSetAction(Greeting);
}
