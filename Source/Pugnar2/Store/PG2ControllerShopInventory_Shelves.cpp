#include "Store/PG2ControllerShopInventory.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Store/ItemTrade.h"

// What the shop offers: some items at random, a few of them cheaper, and now and then three that go together.

namespace
{
using EPlace = ECustomizableAppearanceType;

constexpr int32 MostDraws = 15;
constexpr int32 Gear = 0;

int32 RollPercent()
{
	return FMath::RandHelper(101);
}

/** The first at which they add up to a number from 0 to their sum; none when all are 0. */
int32 PickByWeight(const TArray<int32>& Weights)
{
	int32 Total = 0;
	for (const int32 Weight : Weights)
		Total += FMath::Max(Weight, 0);
	const int32 Wanted = FMath::RandHelper(Total + 1);
	int32 Sum = 0;
	return Weights.IndexOfByPredicate([&](int32 Weight) { return Weight > 0 && (Sum += Weight) >= Wanted; });
}
}

TArray<ECustomizableAppearanceType> UPG2ControllerShopInventory::GetSectionCategories(int32 Section)
{
	// One list has the tattoos of both arms.
	if (Section == 1)
		return {EPlace::ECAT_Hair, EPlace::ECAT_Beard, EPlace::ECAT_Moustache, EPlace::ECAT_ChestTattoo,
			EPlace::ECAT_BackTattoo, EPlace::ECAT_RightTattoo};
	return Section == Gear ? TArray<EPlace>{EPlace::ECAT_Gloves, EPlace::ECAT_Pants, EPlace::ECAT_Boots}
						   : TArray<EPlace>();
}

TArray<FShopInventoryItem> UPG2ControllerShopInventory::GetShopItems(int32 Section)
{
	const auto IsWithdrawn = [this](const FString& UID) { return !GameInstance->GetControllerItems()->FindItem(UID); };
	if (!Shelves.IsValidIndex(Section) || Shelves[Section].ItemUIDs.IsEmpty()
		|| Shelves[Section].ItemUIDs.ContainsByPredicate(IsWithdrawn))
		RegenerateSection(Section);
	if (Section == Gear && HasTutorialItems())
		ApplyTutorialItems();

	TArray<FShopInventoryItem> Items;
	for (int32 Index = 0; Shelves.IsValidIndex(Section) && Index < Shelves[Section].ItemUIDs.Num(); ++Index)
	{
		const FString& ItemUID = Shelves[Section].ItemUIDs[Index];
		// The same price as when it is bought.
		Items.Add(GetItemShopInfo(ItemUID, GetItemPromotion(ItemUID)));
	}
	return Items;
}

void UPG2ControllerShopInventory::RegenerateSection(int32 Section)
{
	Shelves.SetNum(SectionCount);
	if (Section >= 0 && Section < SectionCount)
	{
		FShelf& Shelf = Shelves[Section];
		Shelf.ItemUIDs = GenerateSectionItems(Section);
		if (Shelf.Promotions.Num() != Shelf.ItemUIDs.Num())
			Shelf.Promotions.Init(0, Shelf.ItemUIDs.Num());
		// Once there was a set, its places have promotions of their own.
		if (Config.PromotionPercentageOnScreen > 0)
			AssignPromotions(Shelf.Promotions, bSetOfferPlaced ? SetSize : 0);
	}
	SaveProfileState();
}

TArray<FString> UPG2ControllerShopInventory::GenerateSectionItems(int32 Section)
{
	TArray<FString> Result;
	if (Section == Gear)
		TryPlaceSetOffer(Result);
	TMap<int32, TArray<FString>> Candidates;
	TArray<int32> Exhausted;
	for (int32 Draw = 0; Draw < MostDraws && Result.Num() < Config.BuyMax; ++Draw)
	{
		const int32 Band = HasBands(Section) ? PickItemBand(Exhausted) : 0;
		if (Band < 0)
			break;
		if (!Candidates.Contains(Band))
			Candidates.Add(Band, CollectOffers(Band, Section));
		TArray<FString>& Left = Candidates[Band];
		Left.RemoveAll([&Result](const FString& UID) { return Result.Contains(UID); });
		if (Left.IsEmpty())
			Exhausted.AddUnique(Band);
		else
			Result.Add(Left[FMath::RandHelper(Left.Num())]);
	}
	if (Config.RandomItemSetShuffleAndDetection && !(bSetOfferPlaced && Config.ItemSetEnabled))
		GroupSetItems(Result);
	return Result;
}

bool UPG2ControllerShopInventory::HasBands(int32 Section) const
{
	return Section == Gear || Config.AppearanceRarity;
}

TArray<int32> UPG2ControllerShopInventory::GetBandWeights() const
{
	const int32 Chapter = GetChapter();
	return Config.ItemsProbabilityChapter.IsValidIndex(Chapter) ? Config.ItemsProbabilityChapter[Chapter]
																: TArray<int32>{1};
}

TArray<FString> UPG2ControllerShopInventory::CollectOffers(int32 Band, int32 Section) const
{
	return CollectBandCandidates(Band, Section)
		.FilterByPredicate([this](const FString& UID) { return IsItemOfferable(UID, true, true); });
}

bool UPG2ControllerShopInventory::HasMoreToOffer(int32 Section) const
{
	const TArray<int32> Weights = HasBands(Section) ? GetBandWeights() : TArray<int32>{1};
	for (int32 Band = 0; Band < Weights.Num(); ++Band)
	{
		if (Weights[Band] > 0 && !CollectOffers(Band, Section).IsEmpty())
			return true;
	}
	return false;
}

int32 UPG2ControllerShopInventory::PickItemBand(const TArray<int32>& Exhausted) const
{
	TArray<int32> Weights = GetBandWeights();
	for (const int32 Band : Exhausted)
	{
		if (Weights.IsValidIndex(Band))
			Weights[Band] = 0;
	}
	return PickByWeight(Weights);
}

TArray<FString> UPG2ControllerShopInventory::CollectBandCandidates(int32 Band, int32 Section) const
{
	TArray<FString> Found;
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	for (const EPlace Category : Items ? GetSectionCategories(Section) : TArray<EPlace>())
	{
		for (const FString& UID : Items->GetItemsOfCategory(Category))
		{
			if (!HasBands(Section) || GetItemStatBand(Items->FindItemInCategory(Category, UID)) == Band)
				Found.Add(UID);
		}
	}
	return Found;
}

TArray<FString> UPG2ControllerShopInventory::CollectCategoryItems(
	const TArray<EPlace>& Categories, const TArray<int32>& Bands) const
{
	TArray<FString> Found;
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	for (const EPlace Category : Items ? Categories : TArray<EPlace>())
	{
		for (const FString& UID : Items->GetItemsOfCategory(Category))
		{
			const FCustomizable* Item = Items->FindItemInCategory(Category, UID);
			if (!IsItemOwned(Item) && IsItemNotExcluded(UID) && Bands.Contains(GetItemStatBand(Item)))
				Found.Add(UID);
		}
	}
	return Found;
}

bool UPG2ControllerShopInventory::IsItemOfferable(const FString& ItemUID, bool bSkipOwned, bool bApplyNewOnly) const
{
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	const FCustomizable* Item = Items ? Items->FindItem(ItemUID) : nullptr;
	if (!Item || !ItemTrade::IsForSale(*Item) || Item->VisStyle != 0 || Item->GetPriceAtLevel(0).Amount <= 0
		|| !IsItemNotExcluded(ItemUID)
		|| (Config.ShowOnlyNew && bApplyNewOnly && IsClothing(Item->Category) && !Item->V2)
		|| (bSkipOwned && IsItemOwned(Item)))
		return false;
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	if (!Config.ShowCareerItem && Career && Career->GetNewCareerManager()->GetCareerItemIds(false).Contains(ItemUID))
		return false;
	const UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
	return Config.ShowLotteryItem || !Lottery || !Lottery->GetLotteryItemUIDs().Contains(ItemUID);
}

// --- Items that go together

void UPG2ControllerShopInventory::TryPlaceSetOffer(TArray<FString>& Result)
{
	if (!Config.ItemSetEnabled || RollPercent() > Config.GenerateSetChance)
		return;
	// Weights of less than 100 leave a chance that no set comes.
	const int32 Roll = RollPercent();
	int32 Sum = 0;
	const int32 Band =
		Config.ShopSetRarityProbability.IndexOfByPredicate([&](int32 Weight) { return (Sum += Weight) >= Roll; });
	TArray<FString> Candidates = CollectBandCandidates(Band, Gear);
	for (int32 Index = 0; Index < Candidates.Num(); ++Index)
		Candidates.Swap(Index, FMath::RandHelper(Candidates.Num()));
	const bool bItemSet = RollPercent() < Config.UniqueSetChance;
	for (int32& Promotion : Shelves[Gear].Promotions)
		Promotion = 0;
	for (const FString& Candidate : Candidates)
	{
		const TArray<const FCustomizable*> Set =
			FindSetToPlace(*GameInstance->GetControllerItems()->FindItem(Candidate), bItemSet);
		if (Set.IsEmpty())
			continue;
		PlaceSetItems(Set, Result);
		bSetOfferPlaced = true;
		return;
	}
}

TArray<const FCustomizable*> UPG2ControllerShopInventory::FindSetToPlace(
	const FCustomizable& Candidate, bool bItemSet) const
{
	const UPG2ControllerItems& Items = *GameInstance->GetControllerItems();
	if (!bItemSet)
	{
		const UPG2ControllerItems::FItemList Outfit = Items.GetOutfitItems(&Candidate);
		const bool bWanted = IsItemOfferable(Candidate.ItemUID, true, true) && Outfit.Num() >= SetSize
			&& Items.CountOwnedOutfitItems(Outfit) < SetSize - 1;
		return bWanted ? Outfit : UPG2ControllerItems::FItemList();
	}
	const FCustomizableSet* Set = Items.FindItemSetOfItem(Candidate.ItemUID);
	if (!Set || Set->BonusValue < 1 || !IsItemOfferable(Candidate.ItemUID, false, false) || Items.IsItemSetOwned(*Set))
		return {};
	return {Set->Items[0], Set->Items[1], Set->Items[2]};
}

void UPG2ControllerShopInventory::PlaceSetItems(const TArray<const FCustomizable*>& Set, TArray<FString>& Result)
{
	Result.SetNum(SetSize);
	int32 Unowned = 0;
	for (const FCustomizable* Item : Set)
	{
		const int32 Position = static_cast<int32>(Item->Category) - static_cast<int32>(EPlace::ECAT_Gloves);
		if (Position < 0 || Position >= SetSize)
			continue;
		Result[Position] = Item->ItemUID;
		// The more of it the player has to buy, the cheaper it gets.
		const int32 Discount = IsItemOwned(Item) ? INDEX_NONE : ++Unowned - 2;
		if (Config.ShopSetDiscount.IsValidIndex(Discount) && Shelves[Gear].Promotions.IsValidIndex(Position))
			Shelves[Gear].Promotions[Position] = Config.ShopSetDiscount[Discount];
	}
}

void UPG2ControllerShopInventory::GroupSetItems(TArray<FString>& ItemUIDs) const
{
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	for (int32 First = 0; Items && First < ItemUIDs.Num(); ++First)
	{
		const FCustomizableSet* Set = Items->FindItemSetOfItem(ItemUIDs[First]);
		const auto IsOfSet = [&](const FString& UID) { return Set && Set->HasItem(UID); };
		TArray<FString> Members;
		for (int32 Index = First; Index < ItemUIDs.Num(); ++Index)
		{
			if (IsOfSet(ItemUIDs[Index]))
				Members.Add(ItemUIDs[Index]);
		}
		if (Members.Num() < 2)
			continue;
		for (const FString& UID : Members)
		{
			ItemUIDs.Remove(UID);
			ItemUIDs.Insert(UID, 0);
		}
	}
}

void UPG2ControllerShopInventory::AssignPromotions(TArray<int32>& Promotions, int32 First) const
{
	const int32 Count = Config.PromotionPercentageOnScreen;
	TArray<int32> Free;
	for (int32 Position = First; Position < Promotions.Num(); ++Position)
	{
		Promotions[Position] = 0;
		Free.Add(Position);
	}
	// When everything is cheaper, nothing is.
	if (Count >= Promotions.Num() || Config.PromotionPercentage.IsEmpty())
		return;
	for (int32 Placed = 0; Placed < Count && !Free.IsEmpty(); ++Placed)
	{
		const int32 Choice = PickByWeight(Config.PromotionPercentageProbability);
		const int32 Place = FMath::RandHelper(Free.Num());
		Promotions[Free[Place]] =
			Config.PromotionPercentage.IsValidIndex(Choice) ? Config.PromotionPercentage[Choice] : 0;
		Free.RemoveAt(Place);
	}
}

bool UPG2ControllerShopInventory::IsSetOfferShown(
	bool bSetPositions, const TArray<FShopInventoryItem>& ShownItems) const
{
	constexpr int32 LeastItems = 6;
	const bool bWanted = (bSetPositions && Config.ItemSetEnabled) || Config.RandomItemSetShuffleAndDetection;
	const int32 First = bSetPositions ? 0 : SetSize, End = FMath::Min(First + SetSize, ShownItems.Num());
	if (!bWanted || First >= End || !Shelves.IsValidIndex(Gear) || Shelves[Gear].ItemUIDs.Num() < LeastItems)
		return false;
	const FCustomizable* Leader = ShownItems[First].Item;
	const FCustomizableSet* Set = Leader ? Leader->OwningSet : nullptr;
	const UPG2ControllerItems::FItemList Outfit = GameInstance->GetControllerItems()->GetOutfitItems(Leader);
	bool bSets = true, bSameSet = true, bSameOutfit = Outfit.Num() == SetSize;
	for (int32 Index = First; Index < End; ++Index)
	{
		const FCustomizable* Item = ShownItems[Index].Item;
		bSets &= Item && Item->OwningSet;
		bSameSet &= Item && Item->OwningSet == Set;
		// Things without an outfit of their own aren't part of their neighbour's.
		bSameOutfit &= Outfit.Contains(Item);
	}
	return bSets ? bSameSet : bSameOutfit;
}

bool UPG2ControllerShopInventory::IsSectionUnavailable(int32 Section) const
{
	constexpr int32 LastChapters = 5;
	return Shelves.IsValidIndex(Section) && Shelves[Section].ItemUIDs.IsEmpty() && GetChapter() < LastChapters;
}
