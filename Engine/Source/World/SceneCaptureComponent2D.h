#pragma once

#include "World/SceneComponent.h"
#include "SceneCaptureComponent2D.generated.h"

class UPrimitiveComponent;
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
	/** As soon as there is one in either list, nothing else is seen, and the light is that of a studio. */
	UPROPERTY()
	TArray<AActor*> ShowOnlyActors;
	UPROPERTY()
	TArray<UPrimitiveComponent*> ShowOnlyComponents;

	/** Takes one picture of what there is now. It is painted when somebody looks at it. */
	void CaptureScene();
	bool Shows(const USceneComponent& Component) const;
};
