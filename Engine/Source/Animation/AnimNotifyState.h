#pragma once

#include "Object/Object.h"
#include "AnimNotifyState.generated.h"

class UAnimSequenceBase;
class USkeletalMeshComponent;

/**
 * Something that lasts for a part of an animation. Each mesh that plays the animation has its own, so it may remember
 * things. A window that is cut off still gets its end.
 */
UCLASS(Abstract)
class UAnimNotifyState : public UObject
{
	GENERATED_BODY()

public:
	virtual void NotifyBegin(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float TotalDuration) {}
	virtual void NotifyTick(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float FrameDeltaTime) {}
	virtual void NotifyEnd(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) {}
};
