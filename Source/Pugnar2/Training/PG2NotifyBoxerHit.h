#pragma once

#include "Animation/AnimNotify.h"
#include "PG2NotifyBoxerHit.generated.h"

/** The glove reaches what the boxer trains with. */
UCLASS()
class UPG2NotifyBoxerHit : public UAnimNotify
{
	GENERATED_BODY()

public:
	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;
};
