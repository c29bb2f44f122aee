#include "World/StaticMesh.h"

#include "Object/ObjectFile.h"

static const FAssetKind StaticMeshes(TEXT("model.json"), ObjectFileLoader<UStaticMesh>());
