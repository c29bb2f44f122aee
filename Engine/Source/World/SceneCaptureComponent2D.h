#pragma once

#include "World/SceneComponent.h"
#include "SceneCaptureComponent2D.generated.h"

class UTextureRenderTarget2D;

/** A view of the level that is meant for a texture. */
UCLASS()
class USceneCaptureComponent2D : public USceneComponent
{
	GENERATED_BODY()

public:
	/** Null while nobody wants the picture. */
	UPROPERTY()
	UTextureRenderTarget2D* TextureTarget;
	UPROPERTY()
	bool bCaptureEveryFrame = true;
	/** Degrees. */
	UPROPERTY()
	float FOVAngle = 90.0f;
};
