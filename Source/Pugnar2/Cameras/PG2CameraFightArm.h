#pragma once

#include "Cameras/PG2CameraFightBase.h"
#include "PG2CameraFightArm.generated.h"

class FConfigSection;

/** Over the shoulder of the player's boxer. */
UCLASS()
class UPG2CameraFightArm : public UPG2CameraFightBase
{
	GENERATED_BODY()

public:
	UPG2CameraFightArm();

	// clang-format off
	/** The way to what asks to be looked at. */
	UPROPERTY(EditAnywhere) UCurveFloat* FocusBlend;
	UPROPERTY(EditAnywhere) float FocusBlendDuration = 0.5f;
	UPROPERTY(EditAnywhere) FVector FocusBlendEye{100.0f, -100.0f, 50.0f};
	UPROPERTY(EditAnywhere) float TergetHeight = 68.0f;
	/** From the player's boxer; X leads away from the opponent. */
	UPROPERTY(EditAnywhere) FVector EyeTranform{100.0f, -150.0f, 40.0f};
	/** Where it looks, from the player at 0 to the opponent at 1. */
	UPROPERTY(EditAnywhere) float CameraTergetCenter = 0.4f;
	/** How much the opponent's punches draw the look to his glove: not at all at 1. */
	UPROPERTY(EditAnywhere) float OpponentAttackScale = 0.6f;
	UPROPERTY(EditAnywhere) float OpponentAttackSpeed = 2.0f;
	UPROPERTY(EditAnywhere) float SmoothSpeedEye = 0.1f;
	UPROPERTY(EditAnywhere) float SmoothSpeedTarget = 0.5f;

	// How far the eye may get in one frame, and what holds it back, unless "Camera" in the configuration says it.
	UPROPERTY(EditAnywhere) FVector MinPositionConstraint;
	UPROPERTY(EditAnywhere) FVector MaxPositionConstraint;
	UPROPERTY(EditAnywhere) float SpringStiffness = 0.0f;
	UPROPERTY(EditAnywhere) float SpringFrictionStatic = 0.0f;
	UPROPERTY(EditAnywhere) float SpringFrictionLinear = 0.0f;
	UPROPERTY(EditAnywhere) float SpringPosForceLimit = 0.0f;
	// clang-format on

	virtual void StartTiltImpulse(bool bNegative, bool bSmall) override;
	virtual void StartPunchPulse() override;
	virtual void Activate() override;

protected:
	virtual void UpdateView(const APG2BoxerFight& Player, const APG2BoxerFight& Opponent, float DeltaTime) override;

private:
	FSpringPhysics EyeSpring;
	FVector OpponentPoint;
	FVector SmoothedEyeOffset;
	FVector SmoothedTarget;
	float TiltAmplitude = 0.0f;
	float TiltTimer = 0.0f;
	float PulsePhase = 0.0f;

	void ReadEyeSpring(const FConfigSection& Settings);
	void HoldEye(FVector& Eye, float DeltaTime);
	void FollowOpponent(const APG2BoxerFight& Opponent, float DeltaTime);
	void PullToPunch(
		FVector& EyeOffset, FVector& Target, const FVector& Root, const FVector& FromOpponent, float DeltaTime);
	void BlendToFocus(FVector& Eye, FVector& Target, const FVector& EyeOffset, float DeltaTime);
};
