#pragma once

#include "Animation/AnimNotify.h"
#include "PG2NotifyRagdoll.generated.h"

/** The boxer's legs give way: the punch that felled him counts now. */
UCLASS()
class UPG2NotifyRagdoll : public UAnimNotify
{
	GENERATED_BODY()

public:
	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;
};
