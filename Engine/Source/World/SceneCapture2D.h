#pragma once

#include "World/Actor.h"
#include "World/SceneCaptureComponent2D.h"
#include "SceneCapture2D.generated.h"

/** A camera whose picture goes into a texture. */
UCLASS()
class ASceneCapture2D : public AActor
{
	GENERATED_BODY()

public:
	ASceneCapture2D()
	{
		CaptureComponent2D = CreateDefaultSubobject<USceneCaptureComponent2D>(TEXT("CaptureComponent2D"));
		RootComponent = CaptureComponent2D;
	}

	UPROPERTY()
	USceneCaptureComponent2D* CaptureComponent2D;
};
