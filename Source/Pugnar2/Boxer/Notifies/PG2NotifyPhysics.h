#pragma once

#include "Animation/AnimNotify.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "PG2NotifyPhysics.generated.h"

/** Changes how the punching glove moves, or lets the boxer fall. */
UCLASS()
class UPG2NotifyPhysics : public UAnimNotify
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	EPhysicsState PhysicsState = EPhysicsState::PS_BeforeHit;
	/** He falls up to so many seconds later. */
	UPROPERTY(EditAnywhere)
	float MaxKDDelay = 0.1f;

	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;

private:
	bool LetsFall(const class APG2BoxerFight& Boxer) const;
};
