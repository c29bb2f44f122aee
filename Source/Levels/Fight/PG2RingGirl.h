#pragma once

#include "Animation/SkeletalMeshActor.h"
#include "PG2RingGirl.generated.h"

/** Carries the number of the next round through the ring. */
UCLASS()
class APG2RingGirl : public ASkeletalMeshActor
{
	GENERATED_BODY()

public:
	APG2RingGirl() { GetSkeletalMeshComponent()->bMovesHidden = false; }

	void ShowRound(int32 Round) { PrintCard(*GetSkeletalMeshComponent(), Round); }
	/** Her card has room for one digit; it stays empty for what is longer. */
	static void PrintCard(USkeletalMeshComponent& Body, int32 Number);
	/** To where she walks. */
	void PlaceOnFloor(const FVector2D& Place, const FVector2D& Direction);
};
