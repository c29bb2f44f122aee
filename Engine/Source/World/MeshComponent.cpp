#include "World/MeshComponent.h"

#include "UI/Canvas/MaterialInstanceDynamic.h"

UMaterialInterface* UMeshComponent::GetMaterial(int32 ElementIndex) const
{
	if (OverrideMaterials.IsValidIndex(ElementIndex) && OverrideMaterials[ElementIndex])
		return OverrideMaterials[ElementIndex];
	const TArray<UMaterialInterface*>& Materials = GetMeshMaterials();
	return Materials.IsValidIndex(ElementIndex) ? Materials[ElementIndex] : nullptr;
}

int32 UMeshComponent::GetNumMaterials() const
{
	return FMath::Max(OverrideMaterials.Num(), GetMeshMaterials().Num());
}

void UMeshComponent::SetMaterial(int32 ElementIndex, UMaterialInterface* Material)
{
	if (ElementIndex < 0)
		return;
	if (ElementIndex >= OverrideMaterials.Num())
		OverrideMaterials.SetNum(ElementIndex + 1);
	OverrideMaterials[ElementIndex] = Material;
}

UMaterialInstanceDynamic* UMeshComponent::CreateDynamicMaterialInstance(
	int32 ElementIndex, UMaterialInterface* SourceMaterial)
{
	UMaterialInterface* Source = SourceMaterial ? SourceMaterial : GetMaterial(ElementIndex);
	UMaterialInstanceDynamic* Instance = UMaterialInstanceDynamic::Create(Source, this);
	if (Instance)
		SetMaterial(ElementIndex, Instance);
	return Instance;
}

const TArray<UMaterialInterface*>& UMeshComponent::GetMeshMaterials() const
{
	static const TArray<UMaterialInterface*> None;
	return None;
}
