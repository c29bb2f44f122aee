#pragma once

#include "Boxer/BoxerFlinch.h"
#include "Boxer/BoxerFootwork.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "PG2BoxerAnimGraph.generated.h"

class APG2Boxer;
struct FBoxerRigInput;

/**
 * Moves a boxer's body. Whatever he does by himself lies below, then the step
 * that carries him, then his action, then what code plays as a montage. A
 * change from one to the other never jumps.
 */
UCLASS()
class UPG2BoxerAnimGraph : public UPG2BoxerFighterAnimInstance
{
	GENERATED_BODY()

public:
	virtual void NativeUpdateAnimation(float DeltaSeconds) override;
	virtual void EvaluatePose(FBonePose& Bones) const override;
	virtual void ApplyHitImpulse(EHitSpring Spring, EActionType Punch, float Strength) override;

private:
	UPROPERTY()
	FAnimPlayback ActionMove;
	UPROPERTY()
	FAnimPlayback StepMove;
	/** The lunge that brings a punch to its target. */
	UPROPERTY()
	FAnimPlayback LungeMove;
	/** A short punch while both hold each other. */
	UPROPERTY()
	FAnimPlayback ClinchPunch;
	/** Only to see when another one begins. */
	UPROPERTY()
	UAnimMontage* SeenMontage;

	// What the moves were started for.
	EActionType PlayedAction = EActionType::AT_ActionNone;
	int32 PlayedActions = INDEX_NONE;
	EMovementType PlayedMovement = EMovementType::MT_MovementNone;
	int32 PlayedSteps = 0;
	int32 PlayedLunges = 0;

	FBoxerFootwork Footwork;
	FBoxerFlinch Flinch;
	/** How much of a haymaker's charge is seen: 0 to 1. */
	float ShownCharge = 0.0f;
	float ChargeTime = 0.0f;
	/** What the gloves aimed at last, in the level: left, right. The fist stays there for a moment. */
	FVector Targets[2];

	FBoxerPose Shown;
	bool bPosed = false;
	/** What was seen when something new began, less the new pose; it fades away. */
	FBoxerPose Difference;
	float FadeTime = 0.0f;
	/** While it is more than that, all of the difference stays. */
	float FadeLeft = 0.0f;

	void StartAction(const APG2Boxer& Boxer);
	/** Blows are taken in several ways, and a boxer falls as he was hit. */
	UAnimMontage* ChooseActionMove(const APG2Boxer& Boxer) const;
	void StartStep();
	void StartLunge();
	void StartClinchPunch();
	/** Leads from what is seen to what comes after the change. */
	void Fade(float Seconds, float Stay, TFunctionRef<void()> Change);
	void StartFade(const FBoxerPose& Next, float Seconds, float Stay = 0.0f);
	void UpdateCharge(const APG2Boxer& Boxer, float DeltaSeconds);
	void UpdateTargets(const APG2Boxer& Boxer);
	/** Its punches are one animation: each goes where the hand is. */
	void AimSpecialMove(const APG2Boxer& Boxer);
	float GetActionRate() const;
	static UAnimMontage* FindMove(const TCHAR* Name);
	const TCHAR* GetStepName() const;

	FBoxerPose MakePose() const;
	void AddGuard(FBoxerPose& Pose) const;
	void AddDodge(FBoxerPose& Pose) const;
	void AddDaze(FBoxerPose& Pose) const;
	/** The arm goes further back, and trembles. */
	void AddCharge(FBoxerPose& Pose, const FBoxerPose& Rest) const;
	void UpdateShown(float DeltaSeconds);
	void ReadAim(FBoxerRigInput& Input) const;
};
