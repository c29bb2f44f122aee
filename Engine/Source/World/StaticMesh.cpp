#include "World/StaticMesh.h"

#include "Object/AssetLoading.h"

/** The file is read when the thing is first seen. */
static UObject* LoadStaticMesh(const FAssetFile& File, UPackage* Package, const FName& Name)
{
	return NewObject<UStaticMesh>(Package, Name);
}

static const FAssetKind StaticMeshes(TEXT("solids"), &LoadStaticMesh);
