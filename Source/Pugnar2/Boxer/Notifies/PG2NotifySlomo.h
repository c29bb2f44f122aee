#pragma once

#include "Animation/AnimNotify.h"
#include "Animation/Easing.h"
#include "PG2NotifySlomo.generated.h"

/** Slows the world down, or brings it back. All times are seconds. */
UCLASS()
class UPG2NotifySlomo : public UAnimNotify
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	float BlendInTime = 0.1f;
	/** The speed of time. */
	UPROPERTY(EditAnywhere)
	float FinalSlomo = 1.0f;
	/** Below 0 it stays until something else changes it. */
	UPROPERTY(EditAnywhere)
	float Duration = -1.0f;
	UPROPERTY(EditAnywhere)
	float BlendOutTime = 0.1f;
	UPROPERTY(EditAnywhere)
	EEasingFunc BlendFunc = EEasingFunc::Linear;

	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;
};
