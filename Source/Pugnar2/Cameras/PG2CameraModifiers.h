#pragma once

#include "Shared/PG2Interpolator.h"
#include "PG2CameraModifiers.generated.h"

class UCurveFloat;

/** One value of the camera that grows with the combo and goes back some time after it. */
USTRUCT()
struct FPG2ComboChannel
{
	GENERATED_BODY()

	/** By the hits of the combo. */
	UPROPERTY()
	UCurveFloat* Deviation = nullptr;
	UPROPERTY()
	EInterpolationType InterpolationMethod = EInterpolationType::EIM_SineEaseOut;
	// Seconds.
	UPROPERTY()
	float InterpolationInDuration = 0.2f;
	UPROPERTY()
	float InterpolationOutDuration = 0.5f;
	UPROPERTY()
	float AlterationWearOffDelay = 1.0f;

	float Value = 0.0f;

	void Trigger(int32 Combo, bool bMirrored);
	void Tick(float DeltaTime, bool bMirrored);

private:
	FPG2Interpolator Interpolator;
	float WearOffTimer = 0.0f;

	void GoTo(int32 Combo, bool bMirrored, float Duration);
};

/** The camera sways when nothing happens. */
USTRUCT()
struct FPG2IdleCameraModifier
{
	GENERATED_BODY()

	// Seconds.
	UPROPERTY()
	float EffectDelay = 4.0f;
	UPROPERTY()
	float EffectBlendInTime = 2.0f;
	UPROPERTY()
	float EffectBlendOutTime = 0.5f;
	UPROPERTY()
	EInterpolationType EffectBlendInMethod = EInterpolationType::EIM_SineEaseInOut;
	UPROPERTY()
	EInterpolationType EffectBlendOutMethod = EInterpolationType::EIM_SineEaseInOut;
	UPROPERTY()
	float WobbleWidth = 12.0f;
	UPROPERTY()
	float WobbleHeigth = 6.0f;
	UPROPERTY()
	float WobbleSpeed = 0.8f;
	UPROPERTY()
	float WobbleSpeedHorizontalToVerticalRatio = 0.5f;
	/** The point between eye and target that stands still: 0 at the target. */
	UPROPERTY()
	float StillPointDistance = 0.7f;

	void Reset();
	void Tick(float DeltaTime);
	void Apply(FVector& Eye, FVector& Target) const;

private:
	bool bActive = false;
	float IdleTime = 0.0f;
	float WobbleClock = 0.0f;
	float BlendAlpha = 0.0f;
	FPG2Interpolator Blend;
};
