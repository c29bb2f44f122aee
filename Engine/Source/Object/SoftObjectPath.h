#pragma once

#include "Core/String.h"

class UClass;
class UObject;

/** The path of an asset, "/Game/Folder/Name.Name". Making one loads nothing. */
class FSoftObjectPath
{
public:
	FSoftObjectPath() = default;
	/** Takes a class in front, "Texture2D'/Game/…'", and a path without the asset's name. */
	FSoftObjectPath(const FString& InPath) { SetPath(InPath); }
	FSoftObjectPath(const TCHAR* InPath) { SetPath(InPath); }
	explicit FSoftObjectPath(const UObject* Object);

	void SetPath(const FString& InPath);
	void Reset() { Path.Empty(); }

	const FString& ToString() const { return Path; }
	const FString& GetAssetPathString() const { return Path; }
	/** "/Game/Folder/Name" */
	FString GetLongPackageName() const;
	FString GetAssetName() const;

	bool IsNull() const { return Path.IsEmpty(); }
	bool IsValid() const { return !IsNull(); }

	/** The object if it is loaded, or null. */
	UObject* ResolveObject() const;
	/** Loads it if need be. Null when there is no such asset. */
	UObject* TryLoad() const;

	bool operator==(const FSoftObjectPath& Other) const { return Path == Other.Path; }
	friend uint32 GetTypeHash(const FSoftObjectPath& Soft) { return GetTypeHash(Soft.Path); }

private:
	FString Path;
};

/** The path of a class: "/Game/Folder/Name.Name_C" or "/Script/Module.Name". */
class FSoftClassPath : public FSoftObjectPath
{
public:
	using FSoftObjectPath::FSoftObjectPath;

	UClass* ResolveClass() const;
	UClass* TryLoadClass(const UClass* Base) const;
	template <typename T>
	UClass* TryLoadClass() const
	{
		return TryLoadClass(T::StaticClass());
	}
};
