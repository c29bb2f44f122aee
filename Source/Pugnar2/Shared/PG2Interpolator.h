#pragma once

#include "CoreMinimal.h"
#include "PG2Interpolator.generated.h"

/** How a value gets from its start to its end. */
UENUM(BlueprintType)
enum class EInterpolationType : uint8
{
	EIM_SquareStep,
	EIM_Linear,
	EIM_SineEaseIn,
	EIM_SineEaseOut,
	EIM_SineEaseInOut
};

/** Leads a number of somebody else's from one value to another. */
class FPG2Interpolator
{
public:
	/** `EaseTo` is where the way leads, `FinalValue` what is written when the time is over. */
	void Init(
		float* InTarget, EInterpolationType Type, float InFrom, float InEaseTo, float InFinalValue, float InDuration);
	void Tick(float DeltaTime);
	void Finish(bool bWriteFinalValue);
	bool IsFinished() const { return bFinished; }

private:
	using FEase = float (*)(float A, float B, float Time);

	bool bFinished = false;
	float* Target = nullptr;
	float From = 0.0f;
	float FinalValue = 0.0f;
	float EaseTo = 0.0f;
	float Duration = 0.0f;
	float Elapsed = 0.0f;
	FEase Ease = nullptr;
};
