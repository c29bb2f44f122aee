#include "RemoteConfig/PG2ContentLoaderPackage.h"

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

void UPG2ContentLoaderPackage::Start()
{
	for (UPG2AssetItem* Item : AssetsToLoad)
		Item->Start();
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

float UPG2ContentLoaderPackage::GetProgress() const
{
	int32 Loaded = 0;
	for (const UPG2AssetItem* Item : AssetsToLoad)
		Loaded += !Item->IsLoading();
	return IsEmpty() ? 0.0f : static_cast<float>(Loaded) / static_cast<float>(AssetsToLoad.Num());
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
