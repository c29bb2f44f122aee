#pragma once

#include "World/Actor.h"
#include "World/CameraComponent.h"
#include "CameraActor.generated.h"

/** A camera placed in a level. */
UCLASS()
class ACameraActor : public AActor
{
	GENERATED_BODY()

public:
	ACameraActor();

	UCameraComponent* GetCameraComponent() const { return CameraComponent; }

private:
	UPROPERTY()
	UCameraComponent* CameraComponent;
};
