#include "RemoteConfig/PG2ControllerContent.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
const TCHAR* const StagePrefix = TEXT("ControllerContent_AdditionalAssetsToDownload_");
const TCHAR* const NecessaryKey = TEXT("AssetsToDownload");
const TCHAR* const OptionalKey = TEXT("OptionalAssetsToDownload");
constexpr int32 OptionalPriority = 0;

/** A list is named by its stage and its key. */
FString GetList(const FString& StageName, const TCHAR* Key)
{
	return StageName / Key;
}
}

void UPG2ControllerContent::BuildStageList()
{
	Stages.Empty();
	CollectedLists.Empty();
	for (FString Name : GetGameInstance()->GetControllerOnlineSettings()->GetStore().GetSectionNames())
	{
		if (Name.RemoveFromStart(StagePrefix))
			Stages.Add(Name);
	}
}

void UPG2ControllerContent::PrepareStageContent(const FString& StageName, bool bSkipOptional, bool bSkipNecessary)
{
	if (IsPackageLoading(true))
		return;
	if (!bSkipNecessary)
	{
		UPG2ContentLoaderPackage* Package = CollectLists({GetList(StageName, NecessaryKey)});
		if (!Package->IsEmpty())
			AddNecessaryPackage(Package);
	}
	if (bSkipOptional || IsPackageLoading(false))
		return;

	UPG2ContentLoaderPackage* Package = CollectOptionalContent(StageName);
	if (Package->IsEmpty())
		return;
	CurrentOptionalPackage = Package;
	const auto Forget = [this] { CurrentOptionalPackage = nullptr; };
	Package->AddCompletionDelegates(
		FOnPackageLoaded::CreateWeakLambda(this, [Forget](UPG2ContentLoaderPackage*) { Forget(); }),
		FOnPackageFailed::CreateWeakLambda(this, [Forget](UPG2ContentLoaderPackage*, EPG2AssetStatus) { Forget(); }));
	ContentLoader->AddPackage(Package, OptionalPriority);
}

UPG2ContentLoaderPackage* UPG2ControllerContent::CollectOptionalContent(const FString& StageName)
{
	TArray<FString> Lists;
	if (StageName.IsEmpty())
	{
		for (const FString& Stage : Stages)
			Lists.Add(GetList(Stage, OptionalKey));
		return CollectLists(Lists);
	}

	UPG2ContentLoaderPackage* Package = CollectLists({GetList(StageName, OptionalKey)});
	for (int32 Stage = Stages.Find(StageName) - 1; Stage >= 0 && Package->IsEmpty(); --Stage)
		Package = CollectLists({GetList(Stages[Stage], NecessaryKey), GetList(Stages[Stage], OptionalKey)});
	return Package;
}

UPG2ContentLoaderPackage* UPG2ControllerContent::CollectLists(const TArray<FString>& Lists)
{
	// What fails may be asked for again.
	const auto OnFailed = [this, Lists](UPG2ContentLoaderPackage*, EPG2AssetStatus)
	{
		for (const FString& List : Lists)
			CollectedLists.Remove(List);
	};
	UPG2ContentLoaderPackage* Package =
		ContentLoader->CreatePackage(FOnPackageLoaded(), FOnPackageFailed::CreateWeakLambda(this, OnFailed));
	for (const FString& List : Lists)
	{
		if (CollectedLists.Contains(List))
			continue;
		CollectedLists.Add(List);
		FString StageName, Key;
		List.Split(TEXT("/"), &StageName, &Key);
		const UPG2ControllerOnlineSettings* Settings = GetGameInstance()->GetControllerOnlineSettings();
		for (const FString& Entry : Settings->GetStringArray(Key, StagePrefix + StageName))
			AddContent(*Package, Entry);
	}
	return Package;
}

void UPG2ControllerContent::AddContent(UPG2ContentLoaderPackage& Package, const FString& Entry) const
{
	if (Entry.Contains(TEXT("/")))
	{
		Package.AddAssetItem(UPG2AssetItem::CreateFromPath(Entry));
		return;
	}

	const UPG2ControllerItems* Items = GetGameInstance()->GetControllerItems();
	const auto AddItem = [&Package](const FCustomizable* Item)
	{
		if (Item)
			Package.AddAssetItem(UPG2AssetItem::Create(*Item));
	};
	if (Entry == TEXT("PlayerEquippedAssets"))
	{
		const UPG2PlayerProfile* Profile = GetGameInstance()->GetPlayerProfile();
		const UPG2FighterProfile* Fighter = Profile ? Profile->GetCurrentFighter() : nullptr;
		for (int32 Slot = 0; Fighter && Slot < static_cast<int32>(ECustomizableAppearanceType::ECAT_Max); ++Slot)
			AddItem(Fighter->GetEquippedItem(static_cast<ECustomizableAppearanceType>(Slot)));
	}
	else if (Entry == TEXT("SkinsAssets") && Items)
	{
		for (const FCustomizable& Body : Items->Bodies)
			AddItem(&Body);
	}
	else if (Items)
		AddItem(Items->FindItem(Entry));
}
