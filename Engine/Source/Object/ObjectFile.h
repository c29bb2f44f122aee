#pragma once

#include "Object/AssetLoading.h"

/** Makes an object of the properties that a JSON file names. Its "class" may be a child of the given one. */
UObject* LoadObjectFile(UClass* Class, const FAssetFile& File, UPackage* Package, const FName& Name);

/** For kinds of assets that are nothing but their properties: `FAssetKind(TEXT("mesh.json"), ObjectFileLoader<T>())`.
 */
template <typename T>
FAssetLoader ObjectFileLoader()
{
	return [](const FAssetFile& File, UPackage* Package, const FName& Name)
	{ return LoadObjectFile(T::StaticClass(), File, Package, Name); };
}
