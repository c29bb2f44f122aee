#pragma once

#include "Boxer/PG2BoxerAnimInstance.h"
#include "PG2BoxerFighterAnimInstance.generated.h"

class APG2BoxerFight;
class UPG2BoxerGloveHandle;

/** Adds what only a fight knows: two punches that fade into each other, stun and daze, and arms that aim. */
UCLASS()
class UPG2BoxerFighterAnimInstance : public UPG2BoxerAnimInstance
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY(BlueprintReadWrite) bool IsMimicDisable = false;
	UPROPERTY(BlueprintReadWrite) bool DodgeActive = false;
	/** The legs walk; in a sidestep the whole body belongs to it. */
	UPROPERTY(BlueprintReadWrite) bool LowerBodyActive = true;
	/** Degrees from where he looks. */
	UPROPERTY(BlueprintReadWrite) float DodgeJumpDirection = 0.0f;
	UPROPERTY(BlueprintReadWrite) bool AttackJumpActive = false;
	/** A guest may hear of the next one before the last is over. */
	int32 AttackJumpCount = 0;
	UPROPERTY(BlueprintReadWrite) float AttackJumpDistance = 0.0f;
	UPROPERTY(BlueprintReadWrite) bool AttackJumpLeftSide = false;
	UPROPERTY(BlueprintReadWrite) bool ParrySlomo = false;
	/** What both boxers do in a scene of two. */
	UPROPERTY(BlueprintReadWrite) EActionType SyncAttackAction = EActionType::AT_ActionNone;
	UPROPERTY(BlueprintReadWrite) EActionType OpponentSyncAttackAction = EActionType::AT_ActionNone;
	UPROPERTY(BlueprintReadWrite) bool EscapeStatus = false;
	UPROPERTY(BlueprintReadWrite) float EscapeStatusAlpha = 0.0f;
	UPROPERTY(BlueprintReadWrite) bool StunStatus = false;
	UPROPERTY(BlueprintReadWrite) float StunStatusAlpha = 0.0f;
	UPROPERTY(BlueprintReadWrite) float LookAtAlpha = 0.0f;
	UPROPERTY(BlueprintReadWrite) FVector LookAtLocation;
	UPROPERTY(BlueprintReadWrite) float SideLeanTimer = 0.0f;
	/** How long he has leaned against the ropes: 0 to 1. */
	UPROPERTY(BlueprintReadWrite) float LineLeanTimer = 0.0f;
	// How far he leans, by the distance to the other one.
	UPROPERTY(EditAnywhere) UCurveFloat* LeanBaseCurve;
	UPROPERTY(EditAnywhere) UCurveFloat* LeanAttackCurve;
	UPROPERTY(EditAnywhere) UCurveFloat* LeanHitCurve;
	UPROPERTY(BlueprintReadWrite) FVector HeadScale{1.0f};
	/** Seconds that are left, and that there were. */
	UPROPERTY(BlueprintReadWrite) float Attack1BlendOutTime = 0.0f;
	UPROPERTY(BlueprintReadWrite) float Attack2BlendOutTime = 0.0f;
	UPROPERTY(BlueprintReadWrite) float Attack1BlendOutFullTime = 0.0f;
	UPROPERTY(BlueprintReadWrite) float Attack2BlendOutFullTime = 0.0f;
	UPROPERTY(BlueprintReadWrite) float Attack1AnimPlayRate = 1.0f;
	UPROPERTY(BlueprintReadWrite) float Attack2AnimPlayRate = 1.0f;
	UPROPERTY(BlueprintReadWrite) float SidestepsPlayRateSpeed = 1.0f;
	UPROPERTY(BlueprintReadWrite) float HitReactionSpeedMultipler = 1.0f;
	UPROPERTY(BlueprintReadWrite) EActionType Attack1Action = EActionType::AT_ActionNone;
	UPROPERTY(BlueprintReadWrite) EActionType Attack2Action = EActionType::AT_ActionNone;
	// clang-format on

	/** The speed at which each punch fades out. */
	float Attack1BlendOutPlayRate = 0.0f;
	float Attack2BlendOutPlayRate = 0.0f;

	UFUNCTION()
	void AnimNotify_AttackJumpFinish() { AttackJumpActive = false; }
	UFUNCTION()
	void AnimNotify_AttackRelease();
	UFUNCTION()
	void AnimNotify_FinishBlockParry();
	UFUNCTION(BlueprintCallable)
	void SyncSetAttackAction(EActionType SyncAction);
	/** Anything but 0: he gets up. */
	UFUNCTION(BlueprintCallable)
	void KnockdownFinished(int32 Result);

	UFUNCTION(BlueprintImplementableEvent)
	void SyncAnimEnd(EActionType SyncAction);
	/** As he fell: 0 on his back, 1 face down, 2 on his side or knees. */
	UFUNCTION(BlueprintImplementableEvent)
	void KnockdownGetUpStart(uint8 Fall);
	UFUNCTION(BlueprintImplementableEvent)
	void KnockdownGetUpFinish(bool Success);

	/** A new punch goes to the other slot. */
	void SwapAttackSlot();
	/** Of the present punch. */
	void SetAttackBlendOut(float BlendOutTime, float PlayRate);

	virtual void NativeInitializeAnimation() override;
	virtual void NativeUpdateAnimation(float DeltaSeconds) override;

protected:
	virtual void UpdateFight(float DeltaSeconds) override;

private:
	UPROPERTY()
	APG2BoxerFight* Fighter;

	float UpdateRopeLean(float DeltaSeconds);
	void UpdateLean(float Lean, float DeltaSeconds);
	void Aim(UPG2BoxerGloveHandle& Glove, float DeltaSeconds, float& Alpha, FRotator& OutRotation, float& Lean);
	float GetSpineRollCorrection() const;
	/** The lean that brings the glove to where it aims. */
	float GetReachLean(const UPG2BoxerGloveHandle& Glove, float Lean) const;
};
