#pragma once

#include "World/PrimitiveComponent.h"
#include "MeshComponent.generated.h"

class UMaterialInstanceDynamic;
class UMaterialInterface;

/** Shows a mesh. Its own materials come before the mesh's. */
UCLASS(Abstract)
class UMeshComponent : public UPrimitiveComponent
{
	GENERATED_BODY()

public:
	/** Null for an element that has none. */
	UMaterialInterface* GetMaterial(int32 ElementIndex) const;
	int32 GetNumMaterials() const;
	/** Null brings the mesh's own material back. */
	void SetMaterial(int32 ElementIndex, UMaterialInterface* Material);
	void EmptyOverrideMaterials() { OverrideMaterials.Empty(); }
	/** Replaces the element's material by one that can be changed. Without a material there is nothing to change. */
	UMaterialInstanceDynamic* CreateDynamicMaterialInstance(
		int32 ElementIndex, UMaterialInterface* SourceMaterial = nullptr);

protected:
	/** Those of the mesh. */
	virtual const TArray<UMaterialInterface*>& GetMeshMaterials() const;

private:
	UPROPERTY()
	TArray<UMaterialInterface*> OverrideMaterials;
};
