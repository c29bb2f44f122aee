/*
 * Registers the loader for shared curves during static initialisation.
 */
#include "Animation/CurveFloat.h"

#include "Object/AssetLoading.h"
#include "Object/ObjectFile.h"

static const FAssetKind Curves(TEXT("curve.json"), ObjectFileLoader<UCurveFloat>());
