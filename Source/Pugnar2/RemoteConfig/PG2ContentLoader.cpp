#include "RemoteConfig/PG2ContentLoader.h"

namespace
{
/** Moves the packages that match from one list to another. */
TArray<UPG2ContentLoaderPackage*> Take(
	TArray<UPG2ContentLoaderPackage*>& List, TFunctionRef<bool(const UPG2ContentLoaderPackage*)> Matches)
{
	TArray<UPG2ContentLoaderPackage*> Taken;
	for (UPG2ContentLoaderPackage* Package : List)
	{
		if (Matches(Package))
			Taken.Add(Package);
	}
	List.RemoveAll([&Taken](UPG2ContentLoaderPackage* Package) { return Taken.Contains(Package); });
	return Taken;
}
}

void UPG2ContentLoader::Tick(float DeltaTime)
{
	// Delegates may ask for more, so the lists must be in order before they run.
	const TArray<UPG2ContentLoaderPackage*> Finished =
		Take(CurrentLoadingPackage, [](const UPG2ContentLoaderPackage* Package) { return !Package->IsLoading(); });

	while (CurrentLoadingPackage.Num() < LoadingLimit && !PackageQueue.IsEmpty())
	{
		CurrentLoadingPackage.Add(PackageQueue[0]);
		PackageQueue.RemoveAt(0);
		CurrentLoadingPackage.Last()->Start();
	}

	for (UPG2ContentLoaderPackage* Package : Finished)
		Package->Finish();
}

UPG2ContentLoaderPackage* UPG2ContentLoader::CreatePackage(
	const FOnPackageLoaded& OnLoaded, const FOnPackageFailed& OnFailed, const FName& Tag)
{
	UPG2ContentLoaderPackage* Package = NewObject<UPG2ContentLoaderPackage>(this);
	Package->AddCompletionDelegates(OnLoaded, OnFailed);
	Package->Tag = Tag;
	return Package;
}

void UPG2ContentLoader::AddPackage(UPG2ContentLoaderPackage* Package, int32 Priority)
{
	Package->Priority = Priority;
	int32 Place = 0;
	while (Place < PackageQueue.Num() && PackageQueue[Place]->Priority >= Priority)
		++Place;
	PackageQueue.Insert(Package, Place);
}

void UPG2ContentLoader::LoadAssetItem(
	UPG2AssetItem* Item, const FOnAssetItemLoaded& OnLoaded, const FOnAssetItemFailed& OnFailed, int32 Priority)
{
	UPG2ContentLoaderPackage* Package = NewObject<UPG2ContentLoaderPackage>(this);
	Package->AddAssetItem(Item);
	Package->AddItemDelegates(Item, OnLoaded, OnFailed);
	AddPackage(Package, Priority);
}

bool UPG2ContentLoader::IsPackageLoading(const UPG2ContentLoaderPackage* Package) const
{
	const auto IsIt = [Package](const UPG2ContentLoaderPackage* Other) { return Other == Package; };
	return PackageQueue.ContainsByPredicate(IsIt) || CurrentLoadingPackage.ContainsByPredicate(IsIt);
}

void UPG2ContentLoader::CancelPackagesWithTag(const FName& Tag, bool bAlsoCurrent)
{
	CancelPackages([&Tag](const UPG2ContentLoaderPackage* Package) { return Package->GetTag() == Tag; }, bAlsoCurrent);
}

void UPG2ContentLoader::CancelAll()
{
	CancelPackages([](const UPG2ContentLoaderPackage*) { return true; }, true);
}

void UPG2ContentLoader::CancelPackages(TFunctionRef<bool(const UPG2ContentLoaderPackage*)> IsMeant, bool bAlsoCurrent)
{
	for (UPG2ContentLoaderPackage* Package : CurrentLoadingPackage)
	{
		if (bAlsoCurrent && IsMeant(Package))
			Package->Cancel();
	}
	for (UPG2ContentLoaderPackage* Package : Take(PackageQueue, IsMeant))
	{
		Package->Cancel();
		Package->Finish();
	}
}
