#pragma once

#include "Animation/AnimNotify.h"
#include "AnimNotify_PlaySound.generated.h"

class USoundBase;

/** A moment of an animation that can be heard. */
UCLASS()
class UAnimNotify_PlaySound : public UAnimNotify
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	USoundBase* Sound;
	UPROPERTY(EditAnywhere)
	float VolumeMultiplier = 1.0f;
	UPROPERTY(EditAnywhere)
	float PitchMultiplier = 1.0f;

	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;
};
