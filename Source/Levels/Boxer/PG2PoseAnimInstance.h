#pragma once

#include "Animation/AnimInstance.h"
#include "PG2PoseAnimInstance.generated.h"

/** Holds a boxer in one pose of `Boxer.poses`. */
UCLASS()
class UPG2PoseAnimInstance : public UAnimInstance
{
	GENERATED_BODY()

public:
	FName Pose = TEXT("Guard");

	virtual void EvaluatePose(FBonePose& Bones) const override;
};
