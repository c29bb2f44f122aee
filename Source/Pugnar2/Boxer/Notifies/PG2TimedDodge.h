#pragma once

#include "Animation/AnimNotifyState.h"
#include "PG2TimedDodge.generated.h"

/** The part of a sidestep in which it may turn out perfect, once. */
UCLASS()
class UPG2TimedDodge : public UAnimNotifyState
{
	GENERATED_BODY()

public:
	virtual void NotifyBegin(
		USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float TotalDuration) override
	{
		bTimedEventDone = false;
	}
	virtual void NotifyTick(
		USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float FrameDeltaTime) override;

private:
	bool bTimedEventDone = false;
};
