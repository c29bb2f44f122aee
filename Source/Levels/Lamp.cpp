#include "Lamp.h"

#include "Scene/LightComponent.h"
#include "World/Actor.h"

void FLamp::AddTo(AActor& Room, float InnerPart) const
{
	ULightComponent* Light = Room.CreateDefaultSubobject<ULightComponent>(Name);
	Light->SetupAttachment(Room.GetRootComponent());
	Light->SetRelativeLocation(Place);
	Light->SetRelativeRotation((Target - Place).Rotation());
	Light->LightColor = Color;
	Light->InnerConeAngle = Cone * InnerPart;
	Light->OuterConeAngle = Cone;
	Light->CastShadows = bCastsShadow;
}
