#pragma once

#include "Object/Object.h"
#include "World/CameraTypes.h"
#include "CameraShake.generated.h"

/** A short swinging of the view. Its kinds differ in their values. */
UCLASS()
class UCameraShake : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY()
	float OscillationDuration = 0.25f;
	UPROPERTY()
	float OscillationBlendInTime = 0.1f;
	UPROPERTY()
	float OscillationBlendOutTime = 0.2f;
	/** Swings a second. */
	UPROPERTY()
	float Frequency = 10.0f;
	/** How far it swings, as seen from the camera. */
	UPROPERTY()
	FVector LocationAmplitude;
	UPROPERTY()
	FRotator RotationAmplitude;

	void PlayShake(float Scale);
	/** Moves the view, and ends by itself. */
	void UpdateAndApply(float DeltaTime, FMinimalViewInfo& View);
	bool IsFinished() const { return Elapsed >= OscillationDuration; }

private:
	float ShakeScale = 1.0f;
	float Elapsed = 0.0f;

	float GetStrength() const;
};
