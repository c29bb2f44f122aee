#pragma once

#include "Animation/AnimInstance.h"
#include "Boxer/PG2BoxerTypes.h"
#include "Fighter/PG2FighterMorphs.h"
#include "PG2BoxerAnimInstance.generated.h"

/** Moves a boxer's body by what he does. */
UCLASS()
class UPG2BoxerAnimInstance : public UAnimInstance
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() EMovementType Movement = EMovementType::MT_MovementNone;
	UPROPERTY() FVector2D BlockDirection;
	UPROPERTY() FVector2D DodgeVector;
	UPROPERTY() EActionType Action = EActionType::AT_TPose;
	UPROPERTY() float DistanceToOpponent = 0.0f;
	UPROPERTY() bool SwapAttackAnim = false;
	UPROPERTY() bool IsBlockedByLines = false;
	UPROPERTY() bool bIsFalling = false;
	// clang-format on
	float GloveStiffnessScale = 1.0f;

	UFUNCTION(BlueprintImplementableEvent)
	void ApplyMorphs(const FFighterMorphs& Morphs);
};
