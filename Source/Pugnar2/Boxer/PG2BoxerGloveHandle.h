#pragma once

#include "World/PhysicsHandleComponent.h"
#include "PG2BoxerGloveHandle.generated.h"

class APG2Boxer;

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
	void SetMode(int32 NewMode) { Mode = NewMode; }
	int32 GetMode() const { return Mode; }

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
	int32 Mode = 0;
	FName UpperArmBone;
	FName HandIkBone;
	FName HandBone;
	FName TargetingBone;
	FVector HandVelocity;
	FVector PreviousLocation;

	void UpdateStiffness(float DeltaTime);
};
