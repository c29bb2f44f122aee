#pragma once

#include "RemoteConfig/PG2ContentLoaderPackage.h"
#include "PG2ContentLoader.generated.h"

class UPG2ControllerContent;

/** Loads assets while the game runs, the urgent ones first. Those that have to be fetched before don't hold up others.
 */
UCLASS()
class UPG2ContentLoader : public UObject
{
	GENERATED_BODY()

public:
	void Tick(float DeltaTime);
	void SetOwner(UPG2ControllerContent* InOwner) { Owner = InOwner; }
	/** Who fetches what isn't on the device; null when everything is there. */
	UPG2ControllerContent* GetOwner() const { return Owner; }

	/** Fill it with assets, then hand it to AddPackage. */
	UPG2ContentLoaderPackage* CreatePackage(
		const FOnPackageLoaded& OnLoaded, const FOnPackageFailed& OnFailed, const FName& Tag = NAME_None);
	/**
	 * Priorities go from 0 to 4, the highest. One of the package's delegates runs on a later frame. When another package
	 * waits for the same assets, that one loads them for both, and is returned.
	 */
	UPG2ContentLoaderPackage* AddPackage(UPG2ContentLoaderPackage* Package, int32 Priority = 2);
	/** A package with just one item. */
	void LoadAssetItem(UPG2AssetItem* Item, const FOnAssetItemLoaded& OnLoaded, const FOnAssetItemFailed& OnFailed,
		int32 Priority = 2);

	/** From AddPackage until its delegates run. */
	bool IsPackageLoading(const UPG2ContentLoaderPackage* Package) const;
	/** Some of its files aren't on the device yet. */
	bool IsPackageDownloading(const UPG2ContentLoaderPackage* Package) const { return Package->IsWaitingForFiles(); }
	/** From 0 to 1. */
	float GetPackageProgress(const UPG2ContentLoaderPackage* Package) const { return Package->GetProgress(); }

	/** Those that wait end at once, those that load already end at the next tick, if they are meant as well. */
	void CancelPackagesWithTag(const FName& Tag, bool bAlsoCurrent);
	void CancelAll();

private:
	/** More at once would only make each of them slower. */
	static constexpr int32 LoadingLimit = 6;

	UPROPERTY()
	UPG2ControllerContent* Owner;
	/** By priority, then in the order they came. */
	UPROPERTY()
	TArray<UPG2ContentLoaderPackage*> PackageQueue;
	UPROPERTY()
	TArray<UPG2ContentLoaderPackage*> CurrentLoadingPackage;
	/** Those that wait for files. They are fetched for one package after the other. */
	UPROPERTY()
	TArray<UPG2ContentLoaderPackage*> DownloadQueue;
	UPROPERTY()
	UPG2ContentLoaderPackage* CurrentDownLoadingPackage;

	void CancelPackages(TFunctionRef<bool(const UPG2ContentLoaderPackage*)> IsMeant, bool bAlsoCurrent);
};
