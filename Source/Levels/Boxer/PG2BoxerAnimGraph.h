#pragma once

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

private:
	UPROPERTY()
	FAnimPlayback ActionMove;
	UPROPERTY()
	FAnimPlayback StepMove;
	/** The lunge that brings a punch to its target. */
	UPROPERTY()
	FAnimPlayback LungeMove;
	/** Only to see when another one begins. */
	UPROPERTY()
	UAnimMontage* SeenMontage;

	// What the moves were started for.
	EActionType PlayedAction = EActionType::AT_ActionNone;
	bool bPlayedSlot = false;
	int32 PlayedReaction = 0;
	EMovementType PlayedMovement = EMovementType::MT_MovementNone;
	bool bPlayedLunge = false;

	FBoxerFootwork Footwork;
	FBoxerPose Shown;
	/** What was seen when something new began, less the new pose; it fades away.
	 */
	FBoxerPose Difference;
	float FadeTime = 0.0f;
	float FadeLeft = 0.0f;

	void StartAction(const APG2Boxer& Boxer);
	void StartStep();
	void StartLunge();
	void StartFade(float Seconds);
	float GetActionRate() const;
	static UAnimMontage* FindMove(const TCHAR* Name);
	const TCHAR* GetStepName() const;

	FBoxerPose MakePose() const;
	void AddGuard(FBoxerPose& Pose) const;
	void AddDodge(FBoxerPose& Pose) const;
	void AddDaze(FBoxerPose& Pose) const;
	void UpdateShown(float DeltaSeconds);
	void ReadAim(FBoxerRigInput& Input) const;
};
