#pragma once

#include "Animation/AnimNotify.h"
#include "PG2NotifyPhysics.generated.h"

/** How a glove follows its hand; the numbers are those of the glove's modes. */
UENUM(BlueprintType)
enum class EPhysicsState : uint8
{
	PS_Default,
	PS_StartAttack,
	PS_BeforeHit,
	PS_AfterHit,
	PS_Block,
	PS_Parry,
	PS_Dodge,
	PS_None,
	/** The boxer falls. */
	PS_Ragdoll,
	/** He falls if a special move knocks him down. */
	PS_DamageRagdoll,
	PS_Heavybag,
	PS_Disabled
};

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
