#include "RemoteConfig/PG2ContentLoaderPackage.h"

#include "RemoteConfig/PG2ContentLoader.h"

UPG2ContentLoader& UPG2ContentLoaderPackage::GetLoader() const
{
	return *static_cast<UPG2ContentLoader*>(GetOuter());
}

void UPG2ContentLoaderPackage::AddAssetItem(UPG2AssetItem* Item)
{
	Item->Owner = this;
	const bool bHeld = AssetsToLoad.ContainsByPredicate(
		[Item](const UPG2AssetItem* Held) { return Held->MainObject.Path == Item->MainObject.Path; });
	if (!bHeld)
		AssetsToLoad.Add(Item);
}

void UPG2ContentLoaderPackage::AddCompletionDelegates(
	const FOnPackageLoaded& OnLoaded, const FOnPackageFailed& OnFailed)
{
	Listeners.Add({FSoftObjectPath(), OnLoaded, OnFailed});
}

void UPG2ContentLoaderPackage::AddItemDelegates(
	UPG2AssetItem* Item, const FOnAssetItemLoaded& OnLoaded, const FOnAssetItemFailed& OnFailed)
{
	ItemListeners.Add({Item->MainObject.Path, OnLoaded, OnFailed});
}

bool UPG2ContentLoaderPackage::HasSameAssets(const UPG2ContentLoaderPackage& Other) const
{
	if (IsEmpty() || AssetsToLoad.Num() != Other.AssetsToLoad.Num())
		return false;
	for (int32 Index = 0; Index < AssetsToLoad.Num(); ++Index)
	{
		const UPG2AssetItem& Mine = *AssetsToLoad[Index];
		const UPG2AssetItem& Theirs = *Other.AssetsToLoad[Index];
		if (!(Mine.MainObject.Path == Theirs.MainObject.Path) || Mine.GetTag() != Theirs.GetTag()
			|| Mine.GetItemUID() != Theirs.GetItemUID()
			|| Mine.AdditionalObjects.Num() != Theirs.AdditionalObjects.Num())
			return false;
	}
	return true;
}

void UPG2ContentLoaderPackage::Merge(const UPG2ContentLoaderPackage& Other)
{
	Listeners.Append(Other.Listeners);
	ItemListeners.Append(Other.ItemListeners);
}

void UPG2ContentLoaderPackage::Update(bool bMayFetch)
{
	for (UPG2AssetItem* Item : AssetsToLoad)
		Item->Update(bMayFetch);
}

void UPG2ContentLoaderPackage::Cancel()
{
	for (UPG2AssetItem* Item : AssetsToLoad)
		Item->Cancel();
}

bool UPG2ContentLoaderPackage::IsLoading() const
{
	return AssetsToLoad.ContainsByPredicate([](const UPG2AssetItem* Item) { return Item->IsLoading(); });
}

bool UPG2ContentLoaderPackage::IsWaitingForFiles() const
{
	return AssetsToLoad.ContainsByPredicate([](const UPG2AssetItem* Item) { return Item->IsWaitingForFiles(); });
}

float UPG2ContentLoaderPackage::GetProgress() const
{
	float Sum = 0.0f;
	for (const UPG2AssetItem* Item : AssetsToLoad)
		Sum += Item->GetProgress();
	return IsEmpty() ? 0.0f : Sum / static_cast<float>(AssetsToLoad.Num());
}

void UPG2ContentLoaderPackage::Finish()
{
	EPG2AssetStatus Status = EPG2AssetStatus::None;
	for (UPG2AssetItem* Item : AssetsToLoad)
	{
		Item->Finish();
		if (Status == EPG2AssetStatus::None)
			Status = Item->GetStatus();
	}

	const auto Tell = [](const auto& Listener, auto* Subject, EPG2AssetStatus Result)
	{
		if (Result == EPG2AssetStatus::None)
			Listener.OnLoaded.ExecuteIfBound(Subject);
		else
			Listener.OnFailed.ExecuteIfBound(Subject, Result);
	};
	for (const auto& Listener : MoveTemp(ItemListeners))
	{
		for (UPG2AssetItem* Item : AssetsToLoad)
		{
			if (Item->MainObject.Path == Listener.Path)
				Tell(Listener, Item, Item->GetStatus());
		}
	}
	for (const auto& Listener : MoveTemp(Listeners))
		Tell(Listener, this, Status);
}
