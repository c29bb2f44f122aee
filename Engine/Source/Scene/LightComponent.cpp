#include "Scene/LightComponent.h"

#include "Scene/SceneFrame.h"

void ULightComponent::AddTo(FSceneFrame& Frame) const
{
	FSceneLight& Light = Frame.Lights.AddDefaulted_GetRef();
	Light.Place = GetComponentLocation();
	Light.Direction = GetForwardVector();
	Light.Color = LightColor * Intensity;
	Light.bSun = bSun;
	Light.InnerCone = FMath::Cos(FMath::DegreesToRadians(InnerConeAngle));
	Light.OuterCone = FMath::Cos(FMath::DegreesToRadians(FMath::Max(OuterConeAngle, InnerConeAngle + 0.1f)));
	Light.bCastsShadow = CastShadows;
}

void ULightComponent::AddStudioLights(FSceneFrame& Frame)
{
	struct FStudioLight
	{
		/** As seen from the camera. */
		FRotator Direction;
		FLinearColor Color;
	};
	static const FStudioLight Lights[] = {
		{{-38.0f, 35.0f, 0.0f}, {1.05f, 1.0f, 0.92f}},
		{{-10.0f, -60.0f, 0.0f}, {0.3f, 0.36f, 0.5f}},
		{{-25.0f, 160.0f, 0.0f}, {0.55f, 0.6f, 0.72f}},
	};
	for (const FStudioLight& Studio : Lights)
	{
		FSceneLight& Light = Frame.Lights.AddDefaulted_GetRef();
		Light.bSun = true;
		Light.Direction =
			FRotator(Studio.Direction.Pitch, Frame.View.Rotation.Yaw + Studio.Direction.Yaw, 0.0f).Vector();
		Light.Color = Studio.Color;
	}
}
