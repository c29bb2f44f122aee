#pragma once

#include "World/PhysicsHandleComponent.h"
#include "PG2BoxerGloveHandle.generated.h"

class APG2Boxer;

/** How a glove follows its hand. */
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

/** Ties a glove to its animated hand, more or less tightly by what the boxer does. */
UCLASS()
class UPG2BoxerGloveHandle : public UPhysicsHandleComponent
{
	GENERATED_BODY()

public:
	UPG2BoxerGloveHandle();

	/** -1 is the left hand, 1 the right. */
	void InitSide(int32 NewSide);
	void Grab();
	/** After the body was moved: holds the hand again and goes on. */
	void ReturnToHand();
	void SetMode(EPhysicsState NewMode) { Mode = NewMode; }
	EPhysicsState GetMode() const { return Mode; }

	int32 GetSide() const { return Side; }
	const FName& GetHandBoneName() const { return HandBone; }
	const FName& GetTargetingBoneName() const { return TargetingBone; }
	FVector GetHandLocation() const { return TargetLocation; }
	/** Smoothed over some frames. */
	FVector GetHandVelocity() const { return HandVelocity; }
	float GetTargetDistance() const { return FVector::Dist(TargetLocation, AimPoint); }

	/** Where the arm aims, and how much that is the head. */
	FVector AimPoint;
	float HeadWeight = 0.0f;
	float Stiffness = 0.1f;
	float StiffnessGoal = 0.01f;
	/** It was only just grabbed. */
	bool bRegrab = true;

	virtual void TickComponent(float DeltaTime) override;

private:
	UPROPERTY()
	APG2Boxer* Boxer;

	int32 Side = -1;
	EPhysicsState Mode = EPhysicsState::PS_Default;
	FName UpperArmBone;
	FName HandIkBone;
	FName HandBone;
	FName TargetingBone;
	FVector HandVelocity;
	FVector PreviousLocation;

	void UpdateStiffness(float DeltaTime);
};
