#pragma once

#include "Core/Rotator.h"
#include "Object/ObjectMacros.h"
#include "CameraTypes.generated.h"

/** What a camera sees. */
struct FMinimalViewInfo
{
	FVector Location;
	FRotator Rotation;
	/** Across the picture, in degrees. */
	float FOV = 90.0f;

	/** Goes towards another view; the rotation takes the short way round. */
	void BlendViewInfo(const FMinimalViewInfo& Other, float OtherWeight);
	bool operator==(const FMinimalViewInfo&) const = default;
};

UENUM()
enum EViewTargetBlendFunction : uint8
{
	VTBlend_Linear,
	VTBlend_Cubic,
	VTBlend_EaseIn,
	VTBlend_EaseOut,
	VTBlend_EaseInOut
};

/** How the view goes from one target to the next. */
USTRUCT()
struct FViewTargetTransitionParams
{
	GENERATED_BODY()

	/** Seconds; 0 cuts. */
	UPROPERTY()
	float BlendTime = 0.0f;
	UPROPERTY()
	EViewTargetBlendFunction BlendFunction = VTBlend_Cubic;
	/** How steep the ease functions are. */
	UPROPERTY()
	float BlendExp = 2.0f;
	/** The old target is seen as it was when the blend began. */
	UPROPERTY()
	bool bLockOutgoing = false;

	/** The share of the new view after this share of the time. */
	float GetBlendAlpha(float TimeShare) const;
};
