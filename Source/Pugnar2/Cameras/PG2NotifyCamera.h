#pragma once

#include "Animation/AnimNotify.h"
#include "Fight/PG2PlayerController.h"
#include "PG2NotifyCamera.generated.h"

/** How far a boxer has fallen when an animation asks for another view. */
UENUM(BlueprintType)
enum class EFallingState : uint8
{
	CM_Started,
	CM_GettingUp,
	CM_FinalRagdoll,
	/** The view stays with who won. */
	CM_LastKnockdown,
	CM_Max
};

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
	EFallingState FallingState = EFallingState::CM_Started;
	UPROPERTY(EditAnywhere)
	FViewTargetTransitionParams Transitions;

	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;
};
