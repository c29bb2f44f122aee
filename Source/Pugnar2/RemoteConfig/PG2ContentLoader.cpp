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

void Enqueue(TArray<UPG2ContentLoaderPackage*>& Queue, UPG2ContentLoaderPackage* Package)
{
	int32 Place = 0;
	while (Place < Queue.Num() && Queue[Place]->GetPriority() >= Package->GetPriority())
		++Place;
	Queue.Insert(Package, Place);
}
}

void UPG2ContentLoader::Tick(float DeltaTime)
{
	const auto IsEnded = [](const UPG2ContentLoaderPackage* Package) { return !Package->IsLoading(); };
	const auto IsWaiting = [](const UPG2ContentLoaderPackage* Package) { return Package->IsWaitingForFiles(); };
	for (UPG2ContentLoaderPackage* Package : CurrentLoadingPackage)
		Package->Update(false);
	if (CurrentDownLoadingPackage)
		CurrentDownLoadingPackage->Update(true);

	// Delegates may ask for more, so the lists must be in order before they run.
	TArray<UPG2ContentLoaderPackage*> Finished = Take(CurrentLoadingPackage, IsEnded);
	if (CurrentDownLoadingPackage && IsEnded(CurrentDownLoadingPackage))
		Finished.Add(std::exchange(CurrentDownLoadingPackage, nullptr));
	while (CurrentLoadingPackage.Num() < LoadingLimit && !PackageQueue.IsEmpty())
	{
		CurrentLoadingPackage.Add(PackageQueue[0]);
		PackageQueue.RemoveAt(0);
		CurrentLoadingPackage.Last()->Update(false);
	}
	for (UPG2ContentLoaderPackage* Package : Take(CurrentLoadingPackage, IsWaiting))
		Enqueue(DownloadQueue, Package);
	if (!CurrentDownLoadingPackage && !DownloadQueue.IsEmpty())
	{
		CurrentDownLoadingPackage = DownloadQueue[0];
		DownloadQueue.RemoveAt(0);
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

UPG2ContentLoaderPackage* UPG2ContentLoader::AddPackage(UPG2ContentLoaderPackage* Package, int32 Priority)
{
	Package->Priority = Priority;
	UPG2ContentLoaderPackage* const* Same = PackageQueue.FindByPredicate([Package](const UPG2ContentLoaderPackage* Each)
		{ return Each->Priority == Package->Priority && Each->HasSameAssets(*Package); });
	if (Same)
	{
		(*Same)->Merge(*Package);
		return *Same;
	}
	Enqueue(PackageQueue, Package);
	return Package;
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
	return Package == CurrentDownLoadingPackage || PackageQueue.ContainsByPredicate(IsIt)
		|| CurrentLoadingPackage.ContainsByPredicate(IsIt) || DownloadQueue.ContainsByPredicate(IsIt);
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
	TArray<UPG2ContentLoaderPackage*> Current = CurrentLoadingPackage;
	if (CurrentDownLoadingPackage)
		Current.Add(CurrentDownLoadingPackage);
	for (UPG2ContentLoaderPackage* Package : Current)
	{
		if (bAlsoCurrent && IsMeant(Package))
			Package->Cancel();
	}
	TArray<UPG2ContentLoaderPackage*> Waiting = Take(PackageQueue, IsMeant);
	Waiting.Append(Take(DownloadQueue, IsMeant));
	for (UPG2ContentLoaderPackage* Package : Waiting)
	{
		Package->Cancel();
		Package->Finish();
	}
}
