#pragma once

#include "Object/AssetLoading.h"
#include "PG2AssetItem.generated.h"

class UPG2ContentLoaderPackage;
class UPG2ControllerContent;
struct FCustomizable;

UENUM()
enum class EPG2AssetStatus : uint8
{
	None,
	Cancelled,
	/** At least one asset is missing. */
	Failed
};

enum class EPG2AssetStep : uint8
{
	New,
	/** Its file is on the way to the device. */
	Fetching,
	Loading,
	/** Loaded, or not to be had. */
	Done
};

/** One asset of an item. */
USTRUCT()
struct FPG2AssetItemRef
{
	GENERATED_BODY()

	FSoftObjectPath Path;
	/** Null until the item is loaded, and for a missing asset. */
	UPROPERTY()
	UObject* LoadedObject = nullptr;

	EPG2AssetStep Step = EPG2AssetStep::New;
	/** How much of the file has come, from 0 to 1. */
	float Fetched = 0.0f;
	TSharedPtr<FStreamableHandle> Request;
};

/** An asset that somebody wants, with those that come along, such as the other half of a pair. */
UCLASS()
class UPG2AssetItem : public UObject
{
	GENERATED_BODY()

public:
	/** An item of the catalogue with all its parts. */
	static UPG2AssetItem* Create(const FCustomizable& Item, const FName& Tag = NAME_None);
	/** A path without a root is one of the boxers' clothes. */
	static UPG2AssetItem* CreateFromPath(const FString& Path, const FName& Tag = NAME_None);
	/** Clothes are named without a root. */
	static FString ToContentPath(const FString& Path);

	/**
	 * A full path, or the name of an asset in the folder of the main one. "Name{1;3}" also says for which of the
	 * boxer's material slots it is.
	 */
	void AddAsset(FString Name);
	const TArray<int32>* FindSlots(const FString& Name) const { return SlotLists.Find(Name); }

	/** Nothing of it will be there, and its package ends as failed. */
	void Cancel();

	UObject* GetLoadedObject() const { return MainObject.LoadedObject; }
	EPG2AssetStatus GetStatus() const { return Status; }
	FName GetTag() const { return Tag; }
	/** Empty unless it is an item of the catalogue. */
	const FString& GetItemUID() const { return ItemUID; }

	UPROPERTY()
	FPG2AssetItemRef MainObject;
	UPROPERTY()
	TArray<FPG2AssetItemRef> AdditionalObjects;
	UPROPERTY()
	UPG2ContentLoaderPackage* Owner;

private:
	friend class UPG2ContentLoaderPackage;

	FName Tag;
	FString ItemUID;
	EPG2AssetStatus Status = EPG2AssetStatus::None;
	TMap<FString, TArray<int32>> SlotLists;
	/** Of fetching and loading together. */
	int32 Failures = 0;

	/** Without leave to fetch, missing files wait. */
	void Update(bool bMayFetch);
	bool IsLoading() const;
	/** Some of its files aren't on the device yet. */
	bool IsWaitingForFiles() const;
	float GetProgress() const;
	void Finish();

	void Fetch(FPG2AssetItemRef& Asset);
	void OnFetched(const FSoftObjectPath& Path, int32 ErrorCode);
	void TakeLoaded(FPG2AssetItemRef& Asset);
	/** Once more, unless it went wrong too often. */
	void TryAgain(FPG2AssetItemRef& Asset);
	UPG2ControllerContent* GetController() const;

	template <typename Callable>
	void ForEachAsset(const Callable& Call);
	bool HasAsset(TFunctionRef<bool(const FPG2AssetItemRef&)> Matches) const
	{
		return Matches(MainObject) || AdditionalObjects.ContainsByPredicate(Matches);
	}
};
