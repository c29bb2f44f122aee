#pragma once

#include "Core/Function.h"
#include "Object/AssetFiles.h"
#include "Object/Cast.h"
#include "Object/DelegateMacros.h"
#include "Object/GarbageCollection.h"
#include "Object/NewObject.h"
#include "Object/SoftObjectPtr.h"

/** Makes the object of one file, named `Name` and inside `Package`. Null, and one line in the log, for a bad file. */
using FAssetLoader = TFunction<UObject*(const FAssetFile& File, UPackage* Package, const FName& Name)>;

/** Adds a kind of asset: `static const FAssetKind Pictures(TEXT("png"), &LoadPicture);` */
struct FAssetKind
{
	FAssetKind(const TCHAR* Kind, FAssetLoader Loader);
};

/** Null for a missing asset. */
UObject* LoadAsset(const FSoftObjectPath& Path);
/** Only when it is loaded. */
UObject* FindAsset(const FSoftObjectPath& Path);

/** Loads now. Null for a missing or a wrong asset. */
template <typename T>
T* LoadObject(UObject* Outer, const TCHAR* Path)
{
	return Cast<T>(LoadAsset(FSoftObjectPath(Path)));
}

/** The class if it is a child of `Base`, loaded if need be. */
UClass* StaticLoadClass(const UClass* Base, UObject* Outer, const TCHAR* Path);

template <typename T>
UClass* LoadClass(UObject* Outer, const TCHAR* Path)
{
	return StaticLoadClass(T::StaticClass(), Outer, Path);
}

inline constexpr UObject* ANY_PACKAGE = nullptr;

UObject* StaticFindObject(const UClass* Class, const UObject* Outer, const FString& Name);

/** By its path, by its name inside an outer, or for classes, structs and enums by their name alone. */
template <typename T>
T* FindObject(const UObject* Outer, const TCHAR* Name, bool bExactClass = false)
{
	return static_cast<T*>(StaticFindObject(T::StaticClass(), Outer, Name));
}

DECLARE_DELEGATE(FStreamableDelegate);

/** A request for assets. As long as somebody holds it, they stay in memory. */
class FStreamableHandle : public FGCObject
{
public:
	FStreamableHandle(const TArray<FSoftObjectPath>& InPaths, FStreamableDelegate InOnLoaded);

	bool HasLoadCompleted() const { return State == EState::Loaded; }
	bool WasCanceled() const { return State == EState::Canceled; }
	bool IsLoadingInProgress() const { return State == EState::Waiting; }
	bool IsActive() const { return State != EState::Canceled; }

	/** Without those that were missing. */
	void GetLoadedAssets(TArray<UObject*>& OutAssets) const { OutAssets = Assets; }
	UObject* GetLoadedAsset() const { return Assets.IsEmpty() ? nullptr : Assets[0]; }

	bool BindCompleteDelegate(FStreamableDelegate NewDelegate);
	/** Nobody is told any more. */
	void CancelHandle();
	/** Lets go of the assets. */
	void ReleaseHandle();
	/** Loads now; the delegate still runs later. */
	void WaitUntilComplete();

	virtual void AddReferencedObjects(FReferenceCollector& Collector) override
	{
		Collector.AddReferencedObjects(Assets);
	}

private:
	friend class FStreamableManager;

	enum class EState
	{
		Waiting,
		Loaded,
		Canceled
	};

	EState State = EState::Waiting;
	TArray<FSoftObjectPath> Paths;
	TArray<UObject*> Assets;
	FStreamableDelegate OnLoaded;
};

/** Loads assets while the game runs. It answers on a later frame, also for assets that are there already. */
class FStreamableManager
{
public:
	TSharedPtr<FStreamableHandle> RequestAsyncLoad(
		const TArray<FSoftObjectPath>& Paths, FStreamableDelegate OnLoaded = FStreamableDelegate());
	TSharedPtr<FStreamableHandle> RequestAsyncLoad(
		const FSoftObjectPath& Path, FStreamableDelegate OnLoaded = FStreamableDelegate())
	{
		return RequestAsyncLoad(TArray<FSoftObjectPath>{Path}, MoveTemp(OnLoaded));
	}
	UObject* LoadSynchronous(const FSoftObjectPath& Path) { return LoadAsset(Path); }
	template <typename T>
	T* LoadSynchronous(const TSoftObjectPtr<T>& Pointer)
	{
		return Pointer.LoadSynchronous();
	}

	/** Answers requests of earlier frames until the time is used up, and at least one. The main loop calls it. */
	static void Tick(double Seconds = 0.005);
};
