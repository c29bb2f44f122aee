#pragma once

#include "Animation/AnimInstance.h"
#include "Boxer/PG2BlockBlend.h"
#include "Boxer/PG2SpringPhysics.h"
#include "Fighter/PG2FighterMorphs.h"
#include "PG2BoxerAnimInstance.generated.h"

class APG2Boxer;
class UCurveFloat;

/** What a punch pushes. */
enum class EHitSpring : uint8
{
	Head = 1,
	Body = 2
};

/**
 * All that the content needs to know to move a boxer's body: what he does and where he goes. It also lets head and
 * chest give way to punches, chooses how he reacts to one, and lets the animations of special moves direct the camera.
 */
UCLASS()
class UPG2BoxerAnimInstance : public UAnimInstance
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY(BlueprintReadWrite) EMovementType Movement = EMovementType::MT_MovementNone;
	/** The same step or action may follow itself. */
	int32 StepCount = 0;
	int32 ActionCount = 0;
	UPROPERTY(BlueprintReadWrite) float RotationJump = 0.0f;
	UPROPERTY(BlueprintReadWrite) FVector2D BlockDirection;
	/** Degrees from where he looks. */
	UPROPERTY(BlueprintReadWrite) float WalkDirection = 0.0f;
	/** Centimetres a second. */
	UPROPERTY(BlueprintReadWrite) float WalkSpeed = 0.0f;
	/** Degrees a second. */
	UPROPERTY(BlueprintReadWrite) float RotationSpeed = 0.0f;
	UPROPERTY(BlueprintReadWrite) FVector2D DodgeVector;
	/** From -1, far back, to 1. */
	UPROPERTY(BlueprintReadWrite) float LeanDirection = 0.0f;
	UPROPERTY(BlueprintReadWrite) float ParryLeanDirection = 0.0f;
	UPROPERTY(BlueprintReadWrite) EActionType Action = EActionType::AT_TPose;
	/** Played on top of the action. */
	UPROPERTY(BlueprintReadWrite) EActionType AdditiveHit = EActionType::AT_ActionNone;
	UPROPERTY(BlueprintReadWrite) float SynchronizeBlendIn = 0.0f;
	UPROPERTY(BlueprintReadWrite) float SynchronizeBlendOut = 0.0f;
	UPROPERTY(BlueprintReadWrite) float FullBodyBlendIn = 0.0f;
	UPROPERTY(BlueprintReadWrite) float FullBodyBlendOut = 0.0f;
	UPROPERTY(BlueprintReadWrite) UAnimMontage* SyncMontage;
	UPROPERTY(EditAnywhere) bool AllowFaceBonesChange = true;

	UPROPERTY(BlueprintReadWrite) FVector IkLeftEffector;
	UPROPERTY(BlueprintReadWrite) FVector IkLeftTarget;
	UPROPERTY(BlueprintReadWrite) float IkLeftAlpha = 0.0f;
	UPROPERTY(BlueprintReadWrite) FRotator IkLeftRotation;
	UPROPERTY(BlueprintReadWrite) FVector IkRightEffector;
	UPROPERTY(BlueprintReadWrite) FVector IkRightTarget;
	UPROPERTY(BlueprintReadWrite) float IkRightAlpha = 0.0f;
	UPROPERTY(BlueprintReadWrite) FRotator IkRightRotation;
	UPROPERTY(BlueprintReadWrite) float DistanceToOpponent = 0.0f;
	UPROPERTY(BlueprintReadWrite) FVector DirectionToOpponent;
	/** Punches take turns in two slots, so that one can fade out while the next begins. */
	UPROPERTY(BlueprintReadWrite) bool SwapAttackAnim = false;

	// How head and chest give way. X leans to the side, Y turns, Z nods forward, in degrees.
	UPROPERTY(EditAnywhere) FVector MinHeadPhysicsDeviation{-25.0f, -45.0f, -35.0f};
	UPROPERTY(EditAnywhere) FVector MaxHeadPhysicsDeviation{25.0f, 45.0f, 25.0f};
	UPROPERTY(EditAnywhere) float HeadSpringStiffness = 220.0f;
	UPROPERTY(EditAnywhere) float HeadSpringFrictionStatic = 40.0f;
	UPROPERTY(EditAnywhere) float HeadSpringFrictionLinear = 14.0f;
	UPROPERTY(EditAnywhere) float HeadPhysicsReactionJab = 12.0f;
	UPROPERTY(EditAnywhere) float HeadPhysicsReactionHook = 20.0f;
	UPROPERTY(EditAnywhere) float HeadPhysicsReactionUppercut = 16.0f;
	UPROPERTY(EditAnywhere) FVector HeadPhysicsImpulseJab{2.0f, 4.0f, -22.0f};
	UPROPERTY(EditAnywhere) FVector HeadPhysicsImpulseHook{12.0f, 34.0f, -6.0f};
	UPROPERTY(EditAnywhere) FVector HeadPhysicsImpulseUppercut{4.0f, 6.0f, -34.0f};
	UPROPERTY(EditAnywhere) FVector MinBodyPhysicsDeviation{-15.0f, -20.0f, -15.0f};
	UPROPERTY(EditAnywhere) FVector MaxBodyPhysicsDeviation{15.0f, 20.0f, 25.0f};
	UPROPERTY(EditAnywhere) float BodySpringStiffness = 160.0f;
	UPROPERTY(EditAnywhere) float BodySpringFrictionStatic = 40.0f;
	UPROPERTY(EditAnywhere) float BodySpringFrictionLinear = 14.0f;
	UPROPERTY(EditAnywhere) float BodyPhysicsReactionJab = 8.0f;
	UPROPERTY(EditAnywhere) float BodyPhysicsReactionHook = 12.0f;
	UPROPERTY(EditAnywhere) float BodyPhysicsReactionUppercut = 12.0f;
	UPROPERTY(EditAnywhere) FVector BodyPhysicsImpulseJab{1.0f, 2.0f, 6.0f};
	UPROPERTY(EditAnywhere) FVector BodyPhysicsImpulseHook{5.0f, 8.0f, 4.0f};
	UPROPERTY(EditAnywhere) FVector BodyPhysicsImpulseUppercut{2.0f, 3.0f, 9.0f};
	UPROPERTY(BlueprintReadWrite) FRotator HeadHitRotation;
	/** From the lowest bone of the spine up. */
	UPROPERTY(BlueprintReadWrite) FRotator Spine1HitRotation;
	UPROPERTY(BlueprintReadWrite) FRotator Spine2HitRotation;
	UPROPERTY(BlueprintReadWrite) FRotator Spine3HitRotation;

	/** Which of the animations for a reaction is played. */
	UPROPERTY(BlueprintReadWrite) int32 RandomHitAnim = 0;
	UPROPERTY(BlueprintReadWrite) bool RootBoneTransformOverride = false;
	FTransform RootBoneTransform;
	/** The ropes are behind him. */
	UPROPERTY(BlueprintReadWrite) bool IsBlockedByLines = false;
	UPROPERTY(EditAnywhere) UCurveFloat* DistancePhysicsCurve;
	UPROPERTY(EditAnywhere) UCurveFloat* SpeedPhysicsCurve;
	/** His legs have given way. */
	UPROPERTY(BlueprintReadWrite) bool bIsFalling = false;
	/** X is the side, Y is 1 before the head and -1 before the body. */
	UPROPERTY(BlueprintReadWrite) FVector2D BlockHandsPosition;
	UPROPERTY(EditAnywhere) FBlockBlend BlockDirectionBlending;
	// clang-format on

	/** How closely the gloves follow the hands. */
	float GloveStiffnessScale = 1.0f;

	UFUNCTION()
	void AnimNotify_FinishHit() { AdditiveHit = EActionType::AT_ActionNone; }
	UFUNCTION()
	void AnimNotify_FinishAction();
	UFUNCTION(BlueprintImplementableEvent)
	void ApplyMorphs(const FFighterMorphs& Morphs);

	/** He was put where he is, and hasn't walked there: neither his legs nor the cameras follow the way. */
	void ForgetWay();
	/** For punches only. */
	virtual void ApplyHitImpulse(EHitSpring Spring, EActionType Punch, float Strength);
	/** The transform is that of the boxer who is hit. Chooses one of several animations, too, never twice the same. */
	EActionType ChooseHitReaction(const FTransform& Transform, EActionType Punch, bool bIntoDodge);

	virtual void PostInitProperties() override;
	virtual void NativeInitializeAnimation() override;
	virtual void NativeUpdateAnimation(float DeltaSeconds) override;

protected:
	FSpringPhysics HeadSpring;
	FSpringPhysics BodySpring;

	virtual void UpdateFight(float DeltaSeconds) {}

private:
	FVector LastLocation;
	FRotator LastRotation;
	FVector SmoothedVelocity;
	FRotator SmoothedTurning;
	float SpringTime = 0.0f;
	bool bUpdated = false;

	void DirectCamera(const APG2Boxer& Boxer);
	void UpdateWalking(const APG2Boxer& Boxer, float DeltaSeconds);
	void UpdateTurning(const APG2Boxer& Boxer, float DeltaSeconds);
	void UpdateSprings(float DeltaSeconds);
	void StepSprings(float DeltaSeconds);
	EActionType ChooseHeadReaction(const FTransform& Transform, EActionType Punch) const;
};
