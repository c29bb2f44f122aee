#pragma once

#include "World/Actor.h"
#include "PG2EntranceLights.generated.h"

class ULightComponent;
class UParticleSystem;
class UParticleSystemComponent;

/** Two coloured beams on a boxer who comes in, and what floats in them. */
UCLASS()
class APG2EntranceLights : public AActor
{
	GENERATED_BODY()

public:
	APG2EntranceLights();

	/** The effect may be null. */
	void SetUp(const FLinearColor& Color, UParticleSystem* Fog);

private:
	UPROPERTY()
	TArray<ULightComponent*> Lamps;
	UPROPERTY()
	UParticleSystemComponent* Effect;
};
