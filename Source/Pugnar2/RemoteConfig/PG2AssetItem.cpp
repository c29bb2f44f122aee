#include "RemoteConfig/PG2AssetItem.h"

#include "Items/PG2Customizable.h"
#include "Shared/PG2Utils.h"

namespace
{
const TCHAR* const CustomizationFolder = TEXT("/ControllerContent/Characters/Boxer/Customization/");

FStreamableManager StreamableManager;
}

UPG2AssetItem* UPG2AssetItem::Create(const FCustomizable& Item, const FName& Tag)
{
	UPG2AssetItem* AssetItem = CreateFromPath(Item.Asset, Tag);
	AssetItem->ItemUID = Item.ItemUID;
	for (const FString& SubAsset : Item.SubAssets)
		AssetItem->AddAsset(SubAsset);
	return AssetItem;
}

UPG2AssetItem* UPG2AssetItem::CreateFromPath(const FString& Path, const FName& Tag)
{
	UPG2AssetItem* Item = NewObject<UPG2AssetItem>();
	Item->MainObject.Path = ToContentPath(Path);
	Item->Tag = Tag;
	return Item;
}

FString UPG2AssetItem::ToContentPath(const FString& Path)
{
	return Path.Len() < 2 || Path.StartsWith(TEXT("/")) ? Path : CustomizationFolder + Path;
}

void UPG2AssetItem::AddAsset(FString Name)
{
	FString Slots;
	if (Name.Split(TEXT("{"), &Name, &Slots))
	{
		TArray<int32>& List = SlotLists.FindOrAdd(Name);
		for (const FString& Slot : PG2Utils::SplitString(Slots, TEXT(";"), true, false))
			List.Add(FCString::Atoi(*Slot));
	}

	const bool bFullPath = Name.Contains(TEXT("."));
	FString Folder = MainObject.Path.ToString();
	Folder.Split(TEXT("/"), &Folder, nullptr, ESearchCase::IgnoreCase, ESearchDir::FromEnd);
	FPG2AssetItemRef Asset;
	Asset.Path = bFullPath ? ToContentPath(Name) : Folder / Name;
	const bool bHeld = AdditionalObjects.ContainsByPredicate(
		[&Asset](const FPG2AssetItemRef& Held) { return Held.Path == Asset.Path; });
	if (!Name.IsEmpty() && !bHeld)
		AdditionalObjects.Add(Asset);
}

template <typename Callable>
void UPG2AssetItem::ForEachAsset(const Callable& Call)
{
	Call(MainObject);
	for (FPG2AssetItemRef& Asset : AdditionalObjects)
		Call(Asset);
}

void UPG2AssetItem::Cancel()
{
	Status = EPG2AssetStatus::Cancelled;
	ForEachAsset(
		[](FPG2AssetItemRef& Asset)
		{
			if (Asset.Request)
				Asset.Request->CancelHandle();
		});
}

void UPG2AssetItem::Start()
{
	if (Status != EPG2AssetStatus::None)
		return;
	ForEachAsset([](FPG2AssetItemRef& Asset) { Asset.Request = StreamableManager.RequestAsyncLoad(Asset.Path); });
}

bool UPG2AssetItem::IsLoading() const
{
	const auto IsWaiting = [](const FPG2AssetItemRef& Asset)
	{ return Asset.Request && Asset.Request->IsLoadingInProgress(); };
	return IsWaiting(MainObject) || AdditionalObjects.ContainsByPredicate(IsWaiting);
}

void UPG2AssetItem::Finish()
{
	ForEachAsset(
		[this](FPG2AssetItemRef& Asset)
		{
			Asset.LoadedObject = Asset.Request ? Asset.Request->GetLoadedAsset() : nullptr;
			Asset.Request.Reset();
			if (!Asset.LoadedObject && Status == EPG2AssetStatus::None)
				Status = EPG2AssetStatus::Failed;
		});
}
