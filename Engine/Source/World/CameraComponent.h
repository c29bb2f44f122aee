#pragma once

#include "World/CameraTypes.h"
#include "World/SceneComponent.h"
#include "CameraComponent.generated.h"

class UMaterialInterface;

/** A material that changes what a camera sees, and how much. */
USTRUCT()
struct FWeightedBlendable
{
	GENERATED_BODY()

	UPROPERTY()
	UMaterialInterface* Material = nullptr;
	UPROPERTY()
	float Weight = 1.0f;
};

/** What happens to a camera's picture before it is shown. */
USTRUCT()
struct FPostProcessSettings
{
	GENERATED_BODY()

	/** How far the colours drift apart at the edges; only what is overridden counts. */
	UPROPERTY()
	float SceneFringeIntensity = 0.0f;
	UPROPERTY()
	bool bOverride_SceneFringeIntensity = false;
	/** The share of the picture from its middle that stays clear. */
	UPROPERTY()
	float ChromaticAberrationStartOffset = 0.0f;
	UPROPERTY()
	bool bOverride_ChromaticAberrationStartOffset = false;
	/** How much blurs that lies behind the focal region, from 0 to 1. */
	UPROPERTY()
	float DepthOfFieldScale = 0.0f;
	/** Up to here, in centimetres, everything is sharp. */
	UPROPERTY()
	float DepthOfFieldFocalRegion = 0.0f;
	UPROPERTY()
	TArray<FWeightedBlendable> Blendables;
};

/** An eye of its actor. */
UCLASS()
class UCameraComponent : public USceneComponent
{
	GENERATED_BODY()

public:
	UPROPERTY()
	float FieldOfView = 90.0f;

	UPROPERTY()
	FPostProcessSettings PostProcessSettings;

	/** One that is there gets the new weight. */
	void AddOrUpdateBlendable(UMaterialInterface* Material, float Weight = 1.0f);
	void SetFieldOfView(float Degrees) { FieldOfView = Degrees; }
	virtual void GetCameraView(float DeltaTime, FMinimalViewInfo& OutView);
};
