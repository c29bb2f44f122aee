#pragma once

#include "Object/Object.h"
#include "AnimNotify.generated.h"

class UAnimSequenceBase;
class USkeletalMeshComponent;

/** Something that happens at a moment of an animation. Everybody who plays the animation shares it. */
UCLASS(Abstract)
class UAnimNotify : public UObject
{
	GENERATED_BODY()

public:
	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) {}
};
