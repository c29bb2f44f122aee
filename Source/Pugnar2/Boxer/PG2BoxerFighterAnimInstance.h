#pragma once

#include "Boxer/PG2BoxerAnimInstance.h"
#include "PG2BoxerFighterAnimInstance.generated.h"

/** Moves a boxer in the ring. Punches take turns in two slots. */
UCLASS()
class UPG2BoxerFighterAnimInstance : public UPG2BoxerAnimInstance
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() bool DodgeActive = false;
	UPROPERTY() float DodgeJumpDirection = 0.0f;
	UPROPERTY() bool ParrySlomo = false;
	UPROPERTY() EActionType SyncAttackAction = EActionType::AT_ActionNone;
	UPROPERTY() bool EscapeStatus = false;
	UPROPERTY() float EscapeStatusAlpha = 0.0f;
	UPROPERTY() bool StunStatus = false;
	UPROPERTY() float StunStatusAlpha = 0.0f;
	UPROPERTY() float Attack1AnimPlayRate = 1.0f;
	UPROPERTY() float Attack2AnimPlayRate = 1.0f;
	UPROPERTY() float SidestepsPlayRateSpeed = 1.0f;
	UPROPERTY() float HitReactionSpeedMultipler = 1.0f;
	// clang-format on

	void SetAttackBlendOut(float BlendOutTime, float Value) {}
};
