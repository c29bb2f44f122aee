#pragma once

#include "World/MeshComponent.h"
#include "World/StaticMesh.h"
#include "StaticMeshComponent.generated.h"

UCLASS()
class UStaticMeshComponent : public UMeshComponent
{
	GENERATED_BODY()

public:
	UStaticMesh* GetStaticMesh() const { return StaticMesh; }
	void SetStaticMesh(UStaticMesh* NewMesh) { StaticMesh = NewMesh; }

protected:
	virtual const TArray<UMaterialInterface*>& GetMeshMaterials() const override
	{
		return StaticMesh ? StaticMesh->Materials : Super::GetMeshMaterials();
	}

private:
	UPROPERTY()
	UStaticMesh* StaticMesh;
};
