#pragma once

#include "Boxer/PG2BoxerTypes.h"
#include "Shared/PG2Interpolator.h"
#include "PG2BlockBlend.generated.h"

class APG2Boxer;

/** Brings the hands of a guard to where the other boxer's punch comes. */
USTRUCT(BlueprintType)
struct FBlockBlend
{
	GENERATED_BODY()

	/** Seconds. */
	UPROPERTY(EditAnywhere)
	float HorizontalBlendTime = 0.1f;
	UPROPERTY(EditAnywhere)
	EInterpolationType HorizontalBlendMethod = EInterpolationType::EIM_SineEaseOut;
	UPROPERTY(EditAnywhere)
	EInterpolationType VerticalBlendMethod = EInterpolationType::EIM_SineEaseOut;
	UPROPERTY(EditAnywhere)
	float VerticalBlendTime = 0.15f;
	/** How far to the side the hands go, for each kind of punch: 0 to 1. */
	UPROPERTY(EditAnywhere)
	float BlendWeightBodyHit = 0.5f;
	UPROPERTY(EditAnywhere)
	float BlendWeightHeadHookHit = 1.0f;
	UPROPERTY(EditAnywhere)
	float BlendWeightHeadJabHit = 0.3f;
	UPROPERTY(EditAnywhere)
	float BlendWeightHeadUppercutHit = 0.5f;

	/** X is the side, Y is 1 before the head and -1 before the body. */
	void Tick(const APG2Boxer& Boxer, FVector2D& HandsPosition, float DeltaTime);

private:
	FPG2Interpolator Horizontal;
	FPG2Interpolator Vertical;
	bool bActive = false;
	/** Where the hands go now: -1, 0 or 1 on each axis. */
	float Side = 0.0f;
	float Height = 0.0f;

	FVector2D FindTarget(const APG2Boxer& Boxer) const;
	float GetWeight(EActionType Punch) const;
};
