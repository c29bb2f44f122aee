#pragma once

#include "World/CameraTypes.h"
#include "World/SceneComponent.h"
#include "CameraComponent.generated.h"

/** An eye of its actor. */
UCLASS()
class UCameraComponent : public USceneComponent
{
	GENERATED_BODY()

public:
	UPROPERTY()
	float FieldOfView = 90.0f;

	void SetFieldOfView(float Degrees) { FieldOfView = Degrees; }
	virtual void GetCameraView(float DeltaTime, FMinimalViewInfo& OutView);
};
