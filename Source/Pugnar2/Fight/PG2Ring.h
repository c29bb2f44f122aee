#pragma once

#include "World/Actor.h"
#include "PG2Ring.generated.h"

class APG2Boxer;
class UBoxComponent;

/** The ring: where boxers may walk, and where they stand when a round begins. */
UCLASS()
class APG2Ring : public AActor
{
	GENERATED_BODY()

public:
	APG2Ring();

	UPROPERTY(EditAnywhere)
	UBoxComponent* Bounds;

	/** Whatever its height. */
	bool IsPointInside(const FVector& Point) const;
	/** At the same height. */
	FVector GetNearestPointInside(const FVector& Point) const;
	/** Whether the place so far behind somebody is still inside. */
	bool IsRoomBehind(const FTransform& Transform, float Distance) const;
	/** From the circle that touches the ropes; below 0 inside of it. */
	float GetDistanceOutside(const FVector& Point) const;
	/** Both stand across the ring and one of them begins the greeting, which is a longer one before the first round. */
	void PlaceBoxersForGreeting(int32 RoundIndex, APG2Boxer* BoxerA, APG2Boxer* BoxerB);
	/** Half the size, as it stands in the level. */
	FVector GetExtent() const;
};
