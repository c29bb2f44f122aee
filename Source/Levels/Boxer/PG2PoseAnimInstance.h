#pragma once

#include "Animation/AnimInstance.h"
#include "PG2PoseAnimInstance.generated.h"

/** Holds somebody in one pose of `Boxer.poses`, and moves him when a montage says so. */
UCLASS()
class UPG2PoseAnimInstance : public UAnimInstance
{
	GENERATED_BODY()

public:
	FName Pose = TEXT("Guard");

	virtual void EvaluatePose(FBonePose& Bones) const override;
};
