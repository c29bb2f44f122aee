#pragma once

#include "Object/Cast.h"
#include "Object/SoftObjectPath.h"
#include "Object/SubclassOf.h"
#include "Object/WeakObjectPtr.h"

/** Refers to an asset by its path, loaded or not, without keeping it in memory. */
class FSoftObjectPtr
{
public:
	FSoftObjectPtr() = default;
	explicit FSoftObjectPtr(const FSoftObjectPath& InPath) : Path(InPath) {}
	explicit FSoftObjectPtr(const UObject* Object) : Path(Object), Loaded(Object) {}

	UObject* Get() const
	{
		if (!Loaded.IsValid() && !Path.IsNull())
			Loaded = Path.ResolveObject();
		return Loaded.Get();
	}
	UObject* LoadSynchronous() const
	{
		if (!Get() && !Path.IsNull())
			Loaded = Path.TryLoad();
		return Loaded.Get();
	}

	/** There is a path. */
	bool IsNull() const { return Path.IsNull(); }
	/** The asset is loaded. */
	bool IsValid() const { return Get() != nullptr; }
	/** There is a path, but the asset isn't loaded. */
	bool IsPending() const { return !IsNull() && !IsValid(); }
	void Reset() { *this = FSoftObjectPtr(); }

	const FSoftObjectPath& ToSoftObjectPath() const { return Path; }
	const FString& ToString() const { return Path.ToString(); }
	FString GetLongPackageName() const { return Path.GetLongPackageName(); }
	FString GetAssetName() const { return Path.GetAssetName(); }

	bool operator==(const FSoftObjectPtr& Other) const { return Path == Other.Path; }
	friend uint32 GetTypeHash(const FSoftObjectPtr& Pointer) { return GetTypeHash(Pointer.Path); }

private:
	FSoftObjectPath Path;
	mutable FWeakObjectPtr Loaded;
};

template <typename T = UObject>
class TSoftObjectPtr : public FSoftObjectPtr
{
public:
	TSoftObjectPtr() = default;
	TSoftObjectPtr(std::nullptr_t) {}
	TSoftObjectPtr(const T* Object) : FSoftObjectPtr(reinterpret_cast<const UObject*>(Object)) {}
	explicit TSoftObjectPtr(const FSoftObjectPath& InPath) : FSoftObjectPtr(InPath) {}

	T* Get() const { return Cast<T>(FSoftObjectPtr::Get()); }
	T* LoadSynchronous() const { return Cast<T>(FSoftObjectPtr::LoadSynchronous()); }
	T* operator->() const { return Get(); }
	explicit operator bool() const { return Get() != nullptr; }
};

template <typename T = UObject>
class TSoftClassPtr : public FSoftObjectPtr
{
public:
	TSoftClassPtr() = default;
	TSoftClassPtr(std::nullptr_t) {}
	TSoftClassPtr(const UClass* Class) : FSoftObjectPtr(Class) {}
	explicit TSoftClassPtr(const FSoftObjectPath& InPath) : FSoftObjectPtr(InPath) {}

	UClass* Get() const { return Check(FSoftObjectPtr::Get()); }
	UClass* LoadSynchronous() const { return Check(FSoftObjectPtr::LoadSynchronous()); }
	explicit operator bool() const { return Get() != nullptr; }

private:
	static UClass* Check(UObject* Object) { return TSubclassOf<T>(Cast<UClass>(Object)).Get(); }
};
