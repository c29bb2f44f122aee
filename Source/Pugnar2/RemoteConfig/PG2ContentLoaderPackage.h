#pragma once

#include "RemoteConfig/PG2AssetItem.h"
#include "PG2ContentLoaderPackage.generated.h"

class UPG2ContentLoader;
class UPG2ContentLoaderPackage;

DECLARE_DELEGATE_OneParam(FOnPackageLoaded, UPG2ContentLoaderPackage*);
DECLARE_DELEGATE_TwoParams(FOnPackageFailed, UPG2ContentLoaderPackage*, EPG2AssetStatus);
DECLARE_DELEGATE_OneParam(FOnAssetItemLoaded, UPG2AssetItem*);
DECLARE_DELEGATE_TwoParams(FOnAssetItemFailed, UPG2AssetItem*, EPG2AssetStatus);

/** Assets that are loaded together, and who wants to know when that is done. */
UCLASS()
class UPG2ContentLoaderPackage : public UObject
{
	GENERATED_BODY()

public:
	/** An asset that the package has already isn't added again. */
	void AddAssetItem(UPG2AssetItem* Item);
	/** One of the two runs when the package has ended. */
	void AddCompletionDelegates(const FOnPackageLoaded& OnLoaded, const FOnPackageFailed& OnFailed);
	/** For one asset of the package. These run before those of the package. */
	void AddItemDelegates(UPG2AssetItem* Item, const FOnAssetItemLoaded& OnLoaded, const FOnAssetItemFailed& OnFailed);

	const TArray<UPG2AssetItem*>& GetAssetItems() const { return AssetsToLoad; }
	bool IsEmpty() const { return AssetsToLoad.IsEmpty(); }
	FName GetTag() const { return Tag; }
	int32 GetPriority() const { return Priority; }
	UPG2ContentLoader& GetLoader() const;

private:
	friend class UPG2ContentLoader;

	template <typename LoadedDelegate, typename FailedDelegate>
	struct TListener
	{
		FSoftObjectPath Path;
		LoadedDelegate OnLoaded;
		FailedDelegate OnFailed;
	};

	UPROPERTY()
	TArray<UPG2AssetItem*> AssetsToLoad;
	TArray<TListener<FOnPackageLoaded, FOnPackageFailed>> Listeners;
	TArray<TListener<FOnAssetItemLoaded, FOnAssetItemFailed>> ItemListeners;
	FName Tag;
	int32 Priority = 2;

	/** In the same order and for the same use. */
	bool HasSameAssets(const UPG2ContentLoaderPackage& Other) const;
	/** Takes over who wants to know of another one with the same assets. */
	void Merge(const UPG2ContentLoaderPackage& Other);
	/** Without leave to fetch, missing files wait. */
	void Update(bool bMayFetch);
	void Cancel();
	bool IsLoading() const;
	bool IsWaitingForFiles() const;
	/** From 0 to 1. */
	float GetProgress() const;
	void Finish();
};
