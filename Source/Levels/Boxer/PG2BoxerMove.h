#pragma once

#include "Animation/AnimMontage.h"
#include "PG2BoxerMove.generated.h"

struct FBoxerPose;

USTRUCT()
struct FBoxerMoveKey
{
	GENERATED_BODY()

	UPROPERTY()
	float Time = 0.0f;
	/** Of `Boxer.poses`. "Base" is whatever the boxer would do without this move. */
	UPROPERTY()
	FName Pose;
	/** He is fastest when he gets there, as a fist should be. */
	UPROPERTY()
	bool bHard = false;
	/** As fast all the way, as a foot on the floor must be when he walks. */
	UPROPERTY()
	bool bEven = false;
};

/** An animation of a boxer, told by a few poses. `Tools/BoxerMoves` writes them. */
UCLASS()
class UPG2BoxerMove : public UAnimMontage
{
	GENERATED_BODY()

public:
	UPROPERTY()
	TArray<FBoxerMoveKey> Poses;

	/** The pose is what the boxer would do otherwise, and becomes that of the move. */
	void ApplyPoses(FBoxerPose& Pose, float At) const;
};
