/*
 * Registers the loader for physics assets during static initialisation.
 */
#include "Animation/PhysicsAsset.h"

#include "Object/AssetLoading.h"
#include "Object/ObjectFile.h"

static const FAssetKind PhysicsAssets(TEXT("physics.json"), ObjectFileLoader<UPhysicsAsset>());
