/*
 * Brings written asset paths into one form, the package and the asset's name with a dot between
 * them, and passes that path on to be found or loaded.
 */
#include "Object/SoftObjectPath.h"

#include "Object/AssetLoading.h"

FSoftObjectPath::FSoftObjectPath(const UObject* Object)
{
	if (Object)
		Path = Object->GetPathName();
}

void FSoftObjectPath::SetPath(const FString& InPath)
{
	Path = InPath == TEXT("None") ? FString() : InPath;
	int32 Quote;
	// Texture2D'/Game/A.A' becomes /Game/A.A.
	if (Path.FindChar('\'', Quote))
		Path = Path.RightChop(Quote + 1).Replace(TEXT("'"), TEXT(""));
	// Two names for one folder.
	if (Path.RemoveFromStart(TEXT("/ControllerContent/")))
		Path = TEXT("/Game/") + Path;

	int32 Slash, Dot;
	// A missing name is taken from the last part: /Game/Maps/Arena becomes /Game/Maps/Arena.Arena.
	// A dot before the last slash belongs to a folder and doesn't count.
	if (Path.FindLastChar('/', Slash) && (!Path.FindLastChar('.', Dot) || Dot < Slash))
		Path += TEXT(".") + Path.RightChop(Slash + 1);
}

FString FSoftObjectPath::GetLongPackageName() const
{
	// A path without a dot is returned whole, as Split then leaves Package alone.
	FString Package = Path;
	Path.Split(TEXT("."), &Package, nullptr);
	return Package;
}

FString FSoftObjectPath::GetAssetName() const
{
	FString Name;
	Path.Split(TEXT("."), nullptr, &Name);
	return Name;
}

UObject* FSoftObjectPath::ResolveObject() const
{
	return FindAsset(*this);
}

UObject* FSoftObjectPath::TryLoad() const
{
	return LoadAsset(*this);
}

UClass* FSoftClassPath::ResolveClass() const
{
	return Cast<UClass>(ResolveObject());
}

UClass* FSoftClassPath::TryLoadClass(const UClass* Base) const
{
	return StaticLoadClass(Base, nullptr, *ToString());
}
