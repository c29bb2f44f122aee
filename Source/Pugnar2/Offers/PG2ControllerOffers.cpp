#include "Offers/PG2ControllerOffers.h"

#include "Events/Deeds.h"
#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "Events/EventOffers.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2StoreUtils.h"

namespace
{
const TCHAR* const TriggerNames[] = {TEXT("CareerMap"), TEXT("ChapterSelect"), TEXT("CareerEvents"),
	TEXT("CareerNightMap"), TEXT("CareerNightChapterSelect"), TEXT("CareerNightEvents"),
	TEXT("CareerNightMapStageUnlocked"), TEXT("Customization"), TEXT("Gym"), TEXT("DailyTasks"), TEXT("Tournament"),
	TEXT("LotteryEnter"), TEXT("LotteryNoCards"), TEXT("CareerMapTutorial"), TEXT("CareerMapStageUnlocked"),
	TEXT("Interstitial"), TEXT("NoAdsStoreButton"), TEXT("AppLaunch"), TEXT("OffersAggregator"), TEXT("FighterCreator"),
	TEXT("BeforeTutorial"), TEXT("MainMenu"), TEXT("TileTutorials"), TEXT("BN"), TEXT("BN1"), TEXT("BN2"), TEXT("BN3"),
	TEXT("BN4"), TEXT("BN5"), TEXT("BN6"), TEXT("BN1Win"), TEXT("BN2Win"), TEXT("BN3Win"), TEXT("BN4Win"),
	TEXT("BN5Win"), TEXT("BN6Win"), TEXT("LiveOpsMainScreen"), TEXT("Deeplink"), TEXT("SeasonThemeBlackFriday"),
	TEXT("OnlineFight"), TEXT("PlayerProfile"), TEXT("BoxingPass")};

FString GetShortName(const FString& ProductId)
{
	FString Name = ProductId;
	ProductId.Split(TEXT("."), nullptr, &Name, ESearchCase::IgnoreCase, ESearchDir::FromEnd);
	return Name;
}
}

FString UPG2ControllerOffers::GetOfferTriggerName(int32 Trigger)
{
	return Trigger >= 0 && Trigger < GetArrayCount(TriggerNames) ? TriggerNames[Trigger] : TEXT("");
}

void UPG2ControllerOffers::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	const UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings();
	if (!Settings)
		return;
	OffersCooldownTime = Settings->GetInt(TEXT("OffersCooldownTime"), TEXT("SegmentationConfig"), OffersCooldownTime);
	const FString Section = TEXT("StoreOffersConfig");
	for (const FString& Key : Settings->GetSectionKeys(Section))
		StoreOffers.Emplace(Key, Settings->GetString(Key, Section));
	StoreProductsToReplaceAfterPurchase = ReadReplacements(TEXT("ListOfStoreProductsToReplaceAfterPurchase"));
	OffersToReplaceAfterPurchase = ReadReplacements(TEXT("ListOfOffersToReplaceAfterPurchase"));
	RebuildTimelines();
	AnswerEvents();
	if (GameInstance->GetControllerOfferWidgets())
		GameInstance->GetControllerOfferWidgets()->Follow(*this);
}

void UPG2ControllerOffers::AnswerEvents()
{
	const TWeakObjectPtr<UPG2ControllerOffers> Offers = this;
	FEventOffers::IsAvailable = [Offers](const FString& Name)
	{ return Offers.IsValid() && Offers->IsOfferAvailable(Name); };
	FEventOffers::IsOwned = [Offers](const FString& Name)
	{
		const FStoreOfferInfo* Offer = Offers.IsValid() ? Offers->FindOffer(Name) : nullptr;
		return Offer && Offers->AreItemsOwned(*Offer);
	};
	FEventOffers::GetPrice = [Offers](const FString& Name)
	{
		const FStoreOfferInfo* Offer = Offers.IsValid() ? Offers->FindOffer(Name) : nullptr;
		const UPG2ControllerStore* Store = Offer ? Offers->GameInstance->GetControllerStore() : nullptr;
		return Store ? FCString::Atof(*Store->GetProductPrice(Offer->Name)) : 0.0;
	};
	FEventOffers::Show = [Offers](const FString& Name, int32 Source, const TFunction<void()>& OnClosed)
	{
		const FSimpleDelegate Closed = FSimpleDelegate::CreateLambda([OnClosed] { OnClosed ? OnClosed() : void(); });
		if (!Offers.IsValid() || !Offers->TryShowOffer({Name, Source, FString(), Closed}, true, false))
			Closed.ExecuteIfBound();
	};
	FEventOffers::ShowForTrigger = [Offers](int32 Trigger)
	{
		if (Offers.IsValid())
			Offers->ShowTriggerOffer(Trigger);
	};
}

TMap<FString, FString> UPG2ControllerOffers::ReadReplacements(const TCHAR* Key) const
{
	TMap<FString, FString> Replacements;
	for (const FString& Entry : GameInstance->GetControllerOnlineSettings()->GetStringArray(Key, TEXT("StoreConfig")))
	{
		TArray<FString> Names;
		if (Entry.ParseIntoArray(Names, TEXT("->")) == 2)
			Replacements.Add(Names[0], Names[1]);
	}
	return Replacements;
}

UPG2PlayerProfile* UPG2ControllerOffers::GetProfile() const
{
	return GameInstance->GetPlayerProfile();
}

const FStoreOfferInfo* UPG2ControllerOffers::FindOffer(const FString& OfferName) const
{
	return OfferName.IsEmpty() ? nullptr
							   : StoreOffers.FindByPredicate(
								   [&OfferName](const FStoreOfferInfo& Offer) { return Offer.OfferName == OfferName; });
}

const FStoreOfferInfo* UPG2ControllerOffers::FindStoreOfferByProduct(const FString& ProductId) const
{
	return StoreOffers.FindByPredicate(
		[Name = GetShortName(ProductId)](const FStoreOfferInfo& Offer) { return Offer.Name == Name; });
}

bool UPG2ControllerOffers::IsStoreOfferOutsideContents(const FString& ProductId) const
{
	const FStoreOfferInfo* Offer = FindStoreOfferByProduct(ProductId);
	return !Offer || Offer->ContentsByStore;
}

TArray<FString> UPG2ControllerOffers::GetStoreOfferNames() const
{
	TArray<FString> Names;
	for (const FStoreOfferInfo& Offer : StoreOffers)
		Names.Add(Offer.Name);
	return Names;
}

TArray<const FCustomizable*> UPG2ControllerOffers::GetOfferItems(const FStoreOfferInfo& Offer) const
{
	TArray<const FCustomizable*> Found;
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	for (const FString& Reward : Offer.Contents)
	{
		const FCustomizable* Item = Items && PG2StoreUtils::ParseRewardType(Reward) == EPG2RewardType::Item
			? Items->FindItem(PG2StoreUtils::GetRewardItem(Reward))
			: nullptr;
		if (!Item)
			continue;
		Found.Add(Item);
		const bool bBody = Item->Category == ECustomizableAppearanceType::ECAT_Body && !Item->SetUID.IsEmpty();
		const FCustomizableSet* Clothes = bBody ? Items->FindCustomizableSet(Item->SetUID[0]) : nullptr;
		for (int32 Index = 0; Clothes && Index < FCustomizableSet::ItemCount; ++Index)
		{
			if (Clothes->Items[Index])
				Found.Add(Clothes->Items[Index]);
		}
	}
	return Found;
}

TArray<FString> UPG2ControllerOffers::GetOfferItemIds() const
{
	TArray<FString> UIDs;
	for (const FStoreOfferInfo& Offer : StoreOffers)
	{
		for (const FCustomizable* Item : GetOfferItems(Offer))
			UIDs.AddUnique(Item->ItemUID);
	}
	return UIDs;
}

const FStoreOfferInfo* UPG2ControllerOffers::FindSingleContentOffer(const FString& Text) const
{
	return StoreOffers.FindByPredicate([&Text](const FStoreOfferInfo& Offer)
		{ return Offer.Contents.Num() == 1 && Offer.Contents[0].Contains(Text); });
}

FString UPG2ControllerOffers::GetReplacementStoreProduct(const FString& Product) const
{
	const FString* Replacement = StoreProductsToReplaceAfterPurchase.Find(Product);
	return Replacement && GetProfile()->IsProductPurchased(*Replacement) ? *Replacement : Product;
}

FString UPG2ControllerOffers::GetReplacementOffer(const FString& OfferName) const
{
	const FString Replacement = OffersToReplaceAfterPurchase.FindRef(OfferName);
	const FStoreOfferInfo* Offer = FindOffer(OfferName);
	const bool bBought = !Replacement.IsEmpty() && Offer && GetProfile()->IsProductPurchased(Offer->Name);
	return bBought ? Replacement : OfferName;
}

bool UPG2ControllerOffers::AreItemsOwned(const FStoreOfferInfo& Offer) const
{
	const TArray<const FCustomizable*> Items = GetOfferItems(Offer);
	const UPG2FighterProfile* Fighter = GetProfile()->GetCurrentFighter();
	return !Items.IsEmpty()
		&& std::all_of(Items.begin(), Items.end(),
			[Fighter](const FCustomizable* Item) { return Fighter->HasItem(Item->Category, Item->ItemUID); });
}

int32 UPG2ControllerOffers::GetOfferTotalValue(const FString& OfferName) const
{
	const FStoreOfferInfo* Offer = FindOffer(OfferName);
	if (!Offer)
		return 0;
	int32 Value = 0;
	for (const FCustomizable* Item : GetOfferItems(*Offer))
		Value += Item->ExperienceOnPurchase;
	for (const FString& Reward : Offer->Contents)
	{
		if (PG2StoreUtils::ParseRewardType(Reward) == EPG2RewardType::XP)
			Value += PG2StoreUtils::GetRewardAmount(Reward);
	}
	return Value;
}

void UPG2ControllerOffers::GrantStoreOfferContents(const FString& ProductId)
{
	const FStoreOfferInfo* Offer = FindStoreOfferByProduct(ProductId);
	UPG2PlayerProfile* Profile = GetProfile();
	if (!Offer || Offer->ContentsByStore || !Profile)
		return;
	UPG2PlayerProfileManager* Purse = UPG2PlayerProfileManager::Create(this, Profile);
	const UPG2ControllerShopInventory* Shop = GameInstance->GetControllerShopInventory();
	const auto IsAllowed = [Shop](const FString& UID) { return !Shop || Shop->IsItemNotExcluded(UID); };
	for (const FString& Reward : Offer->Contents)
	{
		if (PG2StoreUtils::ParseRewardType(Reward) != EPG2RewardType::Item)
			PG2StoreUtils::GrantReward(*Purse, Reward, Offer->OfferName);
	}
	UPG2FighterProfile* Fighter = Profile->GetCurrentFighter();
	bool bNewBody = false;
	for (const FCustomizable* Item : GetOfferItems(*Offer))
	{
		if (!IsAllowed(Item->ItemUID) || Fighter->HasItem(Item->Category, Item->ItemUID))
			continue;
		bNewBody |= Item->Category == ECustomizableAppearanceType::ECAT_Body;
		// A new boxer is shown at once, in his own clothes.
		if (bNewBody)
			Fighter->EquipItem(Item->Category, Item->ItemUID);
		else
			Fighter->AddInventoryItem(Item->Category, Item->ItemUID);
	}
	if (bNewBody)
		Deeds::Tell(GameInstance.Get(), EDeed::BoxerBought);
	// Who pays is left alone by adverts.
	Profile->SetAdsRemoved(true);
	Profile->Save();
}
