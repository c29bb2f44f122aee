#pragma once

#include "Boxer/PG2SpringPhysics.h"
#include "Cameras/PG2CameraModifiers.h"
#include "Core/Rotator.h"
#include "PG2CameraFightBase.generated.h"

class APG2BoxerFight;
class APG2CameraFight;

/** One way to show the fight. What the player's boxer does pushes the view a little. */
UCLASS(Abstract)
class UPG2CameraFightBase : public UObject
{
	GENERATED_BODY()

public:
	UPG2CameraFightBase();

	// clang-format off
	UPROPERTY(EditAnywhere) float BaseFoV = 55.0f;
	/** The least share of the way to a new view that is gone in one frame. */
	UPROPERTY(EditAnywhere) float SmoothMin = 0.2f;
	UPROPERTY(EditAnywhere) float SmoothSpeed = 8.0f;
	/** Between the boxers. */
	UPROPERTY(EditAnywhere) float MinDistance = 70.0f;
	UPROPERTY(EditAnywhere) float MaxDistance = 200.0f;

	// What pushes the view; X leads from the opponent to the player.
	UPROPERTY(EditAnywhere) FVector ForceJab;
	UPROPERTY(EditAnywhere) FVector ForceHook;
	UPROPERTY(EditAnywhere) FVector ForceUppercut;
	UPROPERTY(EditAnywhere) FVector ForceDistance;
	UPROPERTY(EditAnywhere) FVector ForceBlock;
	UPROPERTY(EditAnywhere) FVector ForceBlockDistance;
	UPROPERTY(EditAnywhere) FVector ForceBlockClose;
	UPROPERTY(EditAnywhere) FVector ForceDodge;
	UPROPERTY(EditAnywhere) FVector ForceClinch;
	UPROPERTY(EditAnywhere) float CameraAttackScale = 0.0f;
	UPROPERTY(EditAnywhere) float HaymakerForceScale = -2.0f;
	/** A charge below this part of the full one doesn't move the view. */
	UPROPERTY(EditAnywhere) float HaymakerChargeCameraMove = 0.0f;
	/** How much a view from outside the ropes is lifted. */
	UPROPERTY(EditAnywhere) float RingCollisionScale = 0.2f;
	UPROPERTY(EditAnywhere) bool AttackForceMirroring = false;
	UPROPERTY(EditAnywhere) float ForceIdleDeviation = 0.0f;
	UPROPERTY(EditAnywhere) float ForceClinchDeviation = 900.0f;
	UPROPERTY(EditAnywhere) float ForceHitDeviation = 1500.0f;
	UPROPERTY(EditAnywhere) float ForceConfusedDeviation = 1200.0f;

	UPROPERTY(EditAnywhere) FPG2ComboChannel ComboFoV;
	UPROPERTY(EditAnywhere) FPG2ComboChannel ComboLookAt;
	UPROPERTY(EditAnywhere) FPG2ComboChannel ComboTilt;
	UPROPERTY(EditAnywhere) FPG2IdleCameraModifier IdleModifier;
	// clang-format on

	void SetCamera(APG2CameraFight* InCamera) { Camera = InCamera; }
	/** The first view is a cut. */
	virtual void Activate();
	/** Moves the camera. Without two boxers it stays where it is. */
	void UpdateCamera(float DeltaTime);
	void FocusOn(const FVector& Location);
	virtual void StartTiltImpulse(bool bNegative, bool bSmall) {}
	virtual void StartPunchPulse() {}

protected:
	UPROPERTY()
	APG2CameraFight* Camera;
	FSpringPhysics ActionSpring;
	/** From 1, when something asks to be looked at, to 0. */
	float FocusTimer = 0.0f;
	FVector FocusPoint;
	bool bSnap = true;

	virtual void UpdateView(const APG2BoxerFight& Player, const APG2BoxerFight& Opponent, float DeltaTime) {}

	void PushByAction(const APG2BoxerFight& Boxer, float DeltaTime, float Scale, float Distance);
	void LiftOverRopes(FVector& Eye) const;
	/** Where his feet carry him, in centimetres a second. */
	static FVector GetWalk(const APG2BoxerFight& Boxer);
	void SetOutput(const FVector& Location, FRotator Rotation, float DeltaTime);

private:
	int32 LastCombo = 0;
	bool bTiltMirrored = false;
	float WobbleTime = 0.0f;
	float ConfusedTime = 0.0f;
	float SpecialRamp = 0.0f;

	void FollowCombo(const APG2BoxerFight& Player, float DeltaTime);
	FVector GetActionForce(const APG2BoxerFight& Boxer, float DeltaTime, float Scale, float DistanceShare);
	FVector GetAttackForce(const APG2BoxerFight& Boxer, float Scale) const;
};
