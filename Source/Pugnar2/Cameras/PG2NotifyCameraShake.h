#pragma once

#include "Animation/AnimNotify.h"
#include "Object/SubclassOf.h"
#include "PG2NotifyCameraShake.generated.h"

class UCameraShake;

/** A moment of an animation that shakes the view of the one who plays the animated boxer. */
UCLASS()
class UPG2NotifyCameraShake : public UAnimNotify
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	TSubclassOf<UCameraShake> Shake;
	UPROPERTY(EditAnywhere)
	float ShakeScale = 1.0f;

	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;
};
