#pragma once

#include "Scene/LightComponent.h"
#include "World/Actor.h"
#include "Light.generated.h"

/** A lamp that stands or hangs in a level. */
UCLASS()
class ALight : public AActor
{
	GENERATED_BODY()

public:
	ALight() { RootComponent = CreateDefaultSubobject<ULightComponent>(TEXT("LightComponent0")); }

	ULightComponent* GetLightComponent() const { return Cast<ULightComponent>(RootComponent); }
};
