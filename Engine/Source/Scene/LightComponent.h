#pragma once

#include "World/SceneComponent.h"
#include "LightComponent.generated.h"

struct FSceneFrame;

/** A lamp. It shines forward. */
UCLASS()
class ULightComponent : public USceneComponent
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FLinearColor LightColor = FLinearColor::White;
	UPROPERTY()
	float Intensity = 1.0f;
	/** Half of the cone, in degrees: all of the light up to the inner angle, none beyond the outer one. */
	UPROPERTY()
	float InnerConeAngle = 30.0f;
	UPROPERTY()
	float OuterConeAngle = 45.0f;
	/** Far away, so that it shines everywhere alike. */
	UPROPERTY()
	bool bSun = false;
	UPROPERTY()
	bool CastShadows = false;

	void AddTo(FSceneFrame& Frame) const;
	/** For levels without any lamp: a person is well lit from wherever the camera is. */
	static void AddStudioLights(FSceneFrame& Frame);
};
