#include "RemoteConfig/PG2ControllerContent.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
const TCHAR* const StagePrefix = TEXT("ControllerContent_AdditionalAssetsToDownload_");
const TCHAR* const NecessaryKey = TEXT("AssetsToDownload");
const TCHAR* const OptionalKey = TEXT("OptionalAssetsToDownload");
constexpr int32 OptionalPriority = 0;
/** It stands before all others, because its content is there when the career begins. */
const TCHAR* const FirstStage = TEXT("Chapter0Stage10");

/** A list is named by its stage and its key. */
FString GetList(const FString& StageName, const TCHAR* Key)
{
	return StageName / Key;
}

FString GetStageName(int32 Chapter, int32 Stage)
{
	return FString::Printf(TEXT("Chapter%iStage%i"), Chapter, Stage);
}

/** Null for a text that names none. */
const FCareerStageSettings* FindStage(const UPG2ControllerCareer* Career, const FString& Name)
{
	FString Chapter, Stage;
	if (!Career || !Name.Split(TEXT("Stage"), &Chapter, &Stage) || !Chapter.Split(TEXT("Chapter"), nullptr, &Chapter)
		|| !Chapter.IsNumeric() || !Stage.IsNumeric())
		return nullptr;
	return Career->GetNewCareerManager()->FindStage(FCString::Atoi(*Chapter), FCString::Atoi(*Stage));
}

/** What its opponents wear. */
TArray<const FCustomizable*> FindItemsOfStage(const UPG2ControllerItems& Items, const FCareerStageSettings& Stage)
{
	TArray<const FCustomizable*> Found;
	for (const FCareerEventSettings& Tier : Stage.Tiers)
	{
		for (const FEventOpponent& Opponent : Tier.Opponents)
		{
			for (const FString& Worn : Opponent.ItemIds)
				Found.AddUnique(Items.FindItem(FEventOpponent::GetItemUID(Worn)));
		}
	}
	return Found;
}

TArray<const FCustomizable*> FindWornItems(const UPG2FighterProfile* Fighter)
{
	TArray<const FCustomizable*> Found;
	for (int32 Slot = 0; Fighter && Slot < static_cast<int32>(ECustomizableAppearanceType::ECAT_Max); ++Slot)
		Found.Add(Fighter->GetEquippedItem(static_cast<ECustomizableAppearanceType>(Slot)));
	return Found;
}

TArray<const FCustomizable*> FindBoxers(const UPG2ControllerItems& Items)
{
	TArray<const FCustomizable*> Found;
	for (const FCustomizable& Body : Items.Bodies)
	{
		Found.Add(&Body);
		if (Body.OwningSet)
			Found.Append({Body.OwningSet->Items[0], Body.OwningSet->Items[1], Body.OwningSet->Items[2]});
	}
	return Found;
}
}

void UPG2ControllerContent::BuildStageList()
{
	Stages = {FirstStage};
	CollectedLists.Empty();
	const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	const int32 Chapters = Career ? Career->GetNewCareerManager()->GetChapterCount() : 0;
	for (int32 Chapter = 0; Chapter < Chapters; ++Chapter)
	{
		for (int32 Stage = 0; Career->GetNewCareerManager()->FindStage(Chapter, Stage); ++Stage)
			Stages.AddUnique(GetStageName(Chapter, Stage));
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
	{
		Package = CollectLists({GetList(Stages[Stage], NecessaryKey)});
		if (Package->IsEmpty())
			Package = CollectLists({GetList(Stages[Stage], OptionalKey)});
	}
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

	for (const FCustomizable* Item : FindItems(Entry))
	{
		if (Item)
			Package.AddAssetItem(UPG2AssetItem::Create(*Item));
	}
}

TArray<const FCustomizable*> UPG2ControllerContent::FindItems(const FString& Entry) const
{
	const UPG2GameInstance& Game = *GetGameInstance();
	const UPG2ControllerItems* Items = Game.GetControllerItems();
	if (!Items)
		return {};
	if (const FCareerStageSettings* Stage = FindStage(Game.GetControllerCareer(), Entry))
		return FindItemsOfStage(*Items, *Stage);
	if (Entry == TEXT("SkinsAssets"))
		return FindBoxers(*Items);
	if (Entry == TEXT("PlayerEquippedAssets"))
		return FindWornItems(Game.GetPlayerProfile() ? Game.GetPlayerProfile()->GetCurrentFighter() : nullptr);
	if (Entry != TEXT("SpecialOfferResource") && Entry != TEXT("PanelCustomizationSections"))
		return {Items->FindItem(Entry)};

	const UPG2ControllerSpecialOffer* Offers = Game.GetControllerSpecialOffer();
	const FSpecialOfferConfig* Offer = Offers ? Offers->GetActiveOffer() : nullptr;
	TArray<const FCustomizable*> Found = {Offer ? Items->FindItem(Offer->ItemUID) : nullptr};
	if (Entry == TEXT("PanelCustomizationSections") && !Items->Hairs.IsEmpty())
		Found.Add(&Items->Hairs[0]);
	return Found;
}
