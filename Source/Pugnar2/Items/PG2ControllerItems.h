#pragma once

#include "Fighter/PG2Boost.h"
#include "Controllers/PG2Controller.h"
#include "Items/PG2Customizable.h"
#include "Items/PG2Perk.h"
#include "Items/PG2SpecialMove.h"
#include "Shared/PG2ConfigRecords.h"
#include "PG2ControllerItems.generated.h"

class UPG2ControllerOnlineSettings;
class UPG2FighterProfile;

/**
 * The catalogue: all that the game knows of items, sets, boosts, perks and special moves. What it hands out lies in its
 * lists and stays valid as long as they don't change.
 */
UCLASS()
class UPG2ControllerItems : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	using FItemList = TArray<const FCustomizable*>;

	/** The one that was initialised last; null before. */
	static UPG2ControllerItems* Get();

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	/** Adds all that the configuration has, with or without the items that only the shop sells. */
	void ReadCatalogue(const UPG2ControllerOnlineSettings& Settings, bool bWithShop);

	UPROPERTY()
	TArray<FBoost> BoostsData;
	TArray<FPerk> Perks;
	TArray<FSpecialMove> SpecialMoves;
	TArray<FCustomizable> Hairs;
	TArray<FCustomizable> Beards;
	TArray<FCustomizable> Moustaches;
	TArray<FCustomizable> Gloves;
	TArray<FCustomizable> Pants;
	TArray<FCustomizable> Boots;
	TArray<FCustomizable> ChestTattoos;
	TArray<FCustomizable> BackTattoos;
	/** For both arms. */
	TArray<FCustomizable> ArmTattoos;
	TArray<FCustomizable> Bodies;
	TArray<FCustomizable> Cloaks;
	TArray<FCustomizableSet> ItemSets;
	FCustomizationApperance CustomizationApperance;

	/** ECAT_Max gives those of all categories. */
	TArray<FString> GetItemsOfCategory(ECustomizableAppearanceType Category) const;
	const FCustomizable* FindItemInCategory(ECustomizableAppearanceType Category, const FString& ItemUID) const;
	/** Of two items with this UID, the one in the earlier category. */
	const FCustomizable* FindItem(const FString& ItemUID) const;
	const FCustomizable* FindItemInCategoryByName(ECustomizableAppearanceType Category, const FString& Name) const;
	/** Like FindItem, by name. */
	const FCustomizable* FindItemAnyCategory(const FString& Name) const;

	TArray<FString> GetBoostList(bool bWithoutThoseOfItems) const;
	const FBoost* FindBoostByUID(const FString& BoostUID) const;
	TArray<FString> GetSpecialMoveList() const;
	const FSpecialMove* FindSpecialMove(const FString& SpecialMoveUID) const;
	const FPerk* FindPerk(const FString& PerkUID) const;

	/** By its identifier or its name. */
	const FCustomizableSet* FindCustomizableSet(const FString& Key) const;
	/** The first set with an item of this name or identifier. */
	const FCustomizableSet* FindItemSetOfItem(const FString& Key) const;
	/** The gloves, pants and shoes that go with the item: their identifiers only differ in the first three letters. */
	FItemList GetOutfitItems(const FCustomizable* Item) const;
	/** The item itself; a boxer's clothes stand behind him. */
	FItemList GetWithClothes(const FCustomizable& Item) const;
	/** Does the player's fighter have all of it? */
	bool IsItemSetOwned(const FCustomizableSet& Set) const;
	/** Items of an outfit that needn't be offered to the player any more. */
	int32 CountOwnedOutfitItems(const FItemList& Items) const;

	/** Joins items with their boosts, and sets with their items. Call it when the lists are complete. */
	void LinkRecords();

	// --- The shop

	/** Items without a price get one, so that the shop can take and sell everything. */
	void FillMissingPrices();
	/** The clothes of the boxer who comes with the player's subscription. */
	bool IsGrantedBySubscription(const FString& ItemUID) const;
	/** Only for subscribers, and the player isn't one. */
	bool IsSubscriptionLocked(const FCustomizable& Item) const;
	/** One to show where no special offer runs. The same again, if the last answer will do. */
	const FCustomizable* GetSpecialOfferCandidate(bool bUseCached);

	// --- Boxers, who cost contracts

	/** 0 for one that isn't sold so. */
	int32 GetBoxerContractPrice(const FCustomizable& Boxer) const;
	/** The one to show to the player next. When all are there, the last. */
	const FCustomizable* GetNextBoxerToUnlock() const;

	// --- Texts

	/** The kind under which the texts have the item's name. Clothes go by how rare they are. */
	static const TCHAR* GetItemCategoryName(const FCustomizable& Item);
	FString GetItemDisplayName(const FCustomizable& Item) const;
	FString GetSetDisplayName(const FCustomizableSet& Set) const;
	FString GetBoostDisplayName(const FBoost& Boost) const;
	FString GetSpecialMoveDisplayName(const FSpecialMove& Move) const;
	/** That of its boost when it has none of its own. */
	FString GetItemDescription(const FCustomizable& Item) const;

	// --- What to show of a list, such as all that a fighter wears. The first item of the category counts

	static EFighterStat GetBonusStat(ECustomizableAppearanceType Category, const FItemList& Items);
	static int32 GetBonusStatValue(ECustomizableAppearanceType Category, const FItemList& Items)
	{
		return GetStatBonusValue(Category, GetBonusStat(Category, Items), Items);
	}
	static int32 GetStatBonusValue(ECustomizableAppearanceType Category, EFighterStat Stat, const FItemList& Items);

	/** All together, with what they do as sets. */
	static int32 GetTotalBonus(EFighterStat Stat, const FItemList& Items);

	// The first set counts. A boxer's own doesn't.

	static EFighterStat GetSetBonusStat(const FItemList& Items);
	static int32 GetSetBonusValue(const FItemList& Items);

private:
	const FCustomizable* SpecialOfferCandidate = nullptr;

	/** Null for a category that doesn't exist. */
	const TArray<FCustomizable>* GetList(ECustomizableAppearanceType Category) const;
	TArray<FCustomizable>& GetListToFill(ECustomizableAppearanceType Category)
	{
		return const_cast<TArray<FCustomizable>&>(*GetList(Category));
	}
	FCustomizable* FindItemToLink(const FString& ItemUID) { return const_cast<FCustomizable*>(FindItem(ItemUID)); }
	/** Null without a game. */
	const UPG2ControllerOnlineSettings* GetOnlineSettings() const;
	UPG2FighterProfile* GetFighter() const;
};
