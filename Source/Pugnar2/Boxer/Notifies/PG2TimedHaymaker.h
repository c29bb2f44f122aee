#pragma once

#include "Animation/AnimNotifyState.h"
#include "PG2TimedHaymaker.generated.h"

/** The part of a punch in which it can be held. It slows down here and waits at the end for its release. */
UCLASS()
class UPG2TimedHaymaker : public UAnimNotifyState
{
	GENERATED_BODY()

public:
	virtual void NotifyBegin(
		USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float TotalDuration) override;
	virtual void NotifyTick(
		USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float FrameDeltaTime) override;
	virtual void NotifyEnd(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;
};
