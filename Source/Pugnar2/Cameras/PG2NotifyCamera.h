#pragma once

#include "Animation/AnimNotify.h"
#include "Fight/PG2PlayerController.h"
#include "PG2NotifyCamera.generated.h"

/** A moment of an animation at which the player shall see something else. */
UCLASS()
class UPG2NotifyCamera : public UAnimNotify
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	ECameraState CameraState = ECameraState::CS_CameraFight;
	/** Only for the one who plays the animated boxer. */
	UPROPERTY(EditAnywhere)
	bool LocalPlayer = true;
	UPROPERTY(EditAnywhere)
	FViewTargetTransitionParams Transitions;

	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;
};
