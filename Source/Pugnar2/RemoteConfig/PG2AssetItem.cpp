#include "RemoteConfig/PG2AssetItem.h"

#include "Game/PG2GameInstance.h"
#include "Items/PG2Customizable.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "RemoteConfig/PG2ControllerContent.h"
#include "Shared/PG2Utils.h"

namespace
{
const TCHAR* const CustomizationFolder = TEXT("/ControllerContent/Characters/Boxer/Customization/");

constexpr int32 MostFailures = 5;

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

UPG2ControllerContent* UPG2AssetItem::GetController() const
{
	return Owner ? Owner->GetLoader().GetOwner() : nullptr;
}

void UPG2AssetItem::Cancel()
{
	Status = EPG2AssetStatus::Cancelled;
	ForEachAsset(
		[this](FPG2AssetItemRef& Asset)
		{
			if (Asset.Request)
				Asset.Request->CancelHandle();
			if (Asset.Step == EPG2AssetStep::Fetching)
				GetController()->CancelDownload(Asset.Path.ToString());
			Asset.Step = EPG2AssetStep::Done;
		});
}

void UPG2AssetItem::Update(bool bMayFetch)
{
	const UPG2ControllerContent* Controller = GetController();
	ForEachAsset(
		[this, Controller, bMayFetch](FPG2AssetItemRef& Asset)
		{
			if (Asset.Step == EPG2AssetStep::Loading && !Asset.Request->IsLoadingInProgress())
				TakeLoaded(Asset);
			if (Asset.Step != EPG2AssetStep::New)
				return;
			if (!Controller || !Controller->IsFileMissing(Asset.Path.ToString()))
			{
				Asset.Step = EPG2AssetStep::Loading;
				Asset.Request = StreamableManager.RequestAsyncLoad(Asset.Path);
			}
			else if (bMayFetch)
				Fetch(Asset);
		});
}

void UPG2AssetItem::TakeLoaded(FPG2AssetItemRef& Asset)
{
	Asset.LoadedObject = Asset.Request->GetLoadedAsset();
	Asset.Request.Reset();
	Asset.Step = EPG2AssetStep::Done;
	// What has no file won't get one by asking again.
	if (!Asset.LoadedObject && !FAssetFiles::Find(Asset.Path.GetLongPackageName()).IsEmpty())
		TryAgain(Asset);
}

void UPG2AssetItem::TryAgain(FPG2AssetItemRef& Asset)
{
	Asset.Step = ++Failures < MostFailures ? EPG2AssetStep::New : EPG2AssetStep::Done;
}

void UPG2AssetItem::Fetch(FPG2AssetItemRef& Asset)
{
	Asset.Step = EPG2AssetStep::Fetching;
	const auto OnProgress = [this, Path = Asset.Path](float Progress)
	{
		ForEachAsset(
			[&](FPG2AssetItemRef& Each)
			{
				if (Each.Path == Path)
					Each.Fetched = Progress;
			});
	};
	const auto OnEnd = [this, Path = Asset.Path](int32 ErrorCode) { OnFetched(Path, ErrorCode); };
	GetController()->FetchFile(Asset.Path.ToString(), FOnContentFileProgress::CreateWeakLambda(this, OnProgress),
		FOnContentFileFetched::CreateWeakLambda(this, OnEnd));
}

void UPG2AssetItem::OnFetched(const FSoftObjectPath& Path, int32 ErrorCode)
{
	ForEachAsset(
		[&](FPG2AssetItemRef& Asset)
		{
			if (Asset.Path != Path || Asset.Step != EPG2AssetStep::Fetching)
				return;
			Asset.Fetched = 1.0f;
			Asset.Step = EPG2AssetStep::New;
			if (ErrorCode)
				TryAgain(Asset);
		});
	if (ErrorCode)
		GetController()->GetGameInstance()->PrintMessage(
			FString::Printf(
				TEXT("Chances: %d | Downloaded ERROR: %d | Asset: %s"), Failures, ErrorCode, *Path.ToString()),
			15.0f, FLinearColor::Red);
}

bool UPG2AssetItem::IsLoading() const
{
	return HasAsset([](const FPG2AssetItemRef& Asset) { return Asset.Step != EPG2AssetStep::Done; });
}

bool UPG2AssetItem::IsWaitingForFiles() const
{
	const UPG2ControllerContent* Controller = GetController();
	return Controller
		&& HasAsset(
			[Controller](const FPG2AssetItemRef& Asset)
			{
				return Asset.Step == EPG2AssetStep::Fetching
					|| (Asset.Step == EPG2AssetStep::New && Controller->IsFileMissing(Asset.Path.ToString()));
			});
}

float UPG2AssetItem::GetProgress() const
{
	const auto Get = [](const FPG2AssetItemRef& Asset) {
		return Asset.Step == EPG2AssetStep::Done ? 1.0f : Asset.Step == EPG2AssetStep::Fetching ? Asset.Fetched : 0.0f;
	};
	float Sum = Get(MainObject);
	for (const FPG2AssetItemRef& Asset : AdditionalObjects)
		Sum += Get(Asset);
	return Sum / static_cast<float>(AdditionalObjects.Num() + 1);
}

void UPG2AssetItem::Finish()
{
	if (Status == EPG2AssetStatus::None
		&& HasAsset([](const FPG2AssetItemRef& Asset) { return Asset.LoadedObject == nullptr; }))
		Status = EPG2AssetStatus::Failed;
}
