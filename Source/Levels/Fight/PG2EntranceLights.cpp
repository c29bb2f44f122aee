/*
 * Aims two cones of light from behind at the chest of a boxer who stands at the actor's place, and
 * adds a particle effect there; SetUp gives them colour and fog later.
 */
#include "Fight/PG2EntranceLights.h"

#include "Scene/LightComponent.h"
#include "World/ParticleSystemComponent.h"

APG2EntranceLights::APG2EntranceLights()
{
	RootComponent = CreateDefaultSubobject<USceneComponent>(TEXT("Place"));
	// From behind both shoulders, so that the boxer has a bright edge on each side.
	const FVector Chest(0.0f, 0.0f, 120.0f);
	for (const FVector& Place : {FVector(-230.0f, 260.0f, 320.0f), FVector(-230.0f, -260.0f, 320.0f)})
	{
		// Lamps is still empty for the first one and grows at the end of each pass, which gives
		// the two the different names that subobjects need.
		ULightComponent* Lamp =
			CreateDefaultSubobject<ULightComponent>(Lamps.IsEmpty() ? TEXT("LeftLamp") : TEXT("RightLamp"));
		Lamp->SetupAttachment(RootComponent);
		Lamp->SetRelativeLocation(Place);
		Lamp->SetRelativeRotation((Chest - Place).Rotation());
		Lamp->InnerConeAngle = 10.0f;
		Lamp->OuterConeAngle = 24.0f;
		Lamps.Add(Lamp);
	}
	Effect = CreateDefaultSubobject<UParticleSystemComponent>(TEXT("Fog"));
	Effect->SetupAttachment(RootComponent);
}

void APG2EntranceLights::SetUp(const FLinearColor& Color, UParticleSystem* Fog)
{
	for (ULightComponent* Lamp : Lamps)
		Lamp->LightColor = Color;
	if (Fog)
		Effect->SetTemplate(Fog);
}
