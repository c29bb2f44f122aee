#include "World/CameraComponent.h"

#include "UI/Canvas/MaterialInterface.h"

void UCameraComponent::GetCameraView(float DeltaTime, FMinimalViewInfo& OutView)
{
	OutView = {GetComponentLocation(), GetComponentRotation(), FieldOfView};
}

void UCameraComponent::AddOrUpdateBlendable(UMaterialInterface* Material, float Weight)
{
	TArray<FWeightedBlendable>& Blendables = PostProcessSettings.Blendables;
	FWeightedBlendable* Known = Blendables.FindByPredicate(
		[Material](const FWeightedBlendable& Blendable) { return Blendable.Material == Material; });
	if (!Known)
		Known = &Blendables.Add_GetRef(FWeightedBlendable());
	Known->Material = Material;
	Known->Weight = Weight;
}
