/*
 * Turns a JSON file into an object through MakeObject, or gives null when nothing was loaded.
 */
#include "Object/ObjectFile.h"

#include "Core/Json/JsonFile.h"
#include "Object/PropertyJson.h"

UObject* LoadObjectFile(UClass* Class, const FAssetFile& File, UPackage* Package, const FName& Name)
{
	const TSharedPtr<FJsonObject> Json = LoadJsonFile(File.File);
	return Json ? MakeObject(*Class, *Json, File.File, Package, Name) : nullptr;
}
