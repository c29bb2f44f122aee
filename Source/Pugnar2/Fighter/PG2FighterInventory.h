#pragma once

#include "Fighter/PG2FighterInventoryItem.h"
#include "Fighter/PG2ProfileChange.h"

class FJsonObject;

/** A special move that a fighter has learnt. */
struct FFighterSpecialMove
{
	FString UID;
	int8 Level = 1;
	/** It is being trained to this level and still works as one below. */
	bool bGated = false;
	bool bSeen = false;
};

/** What a fighter owns, and what it knows of the items that it doesn't. */
struct FFighterInventory
{
	TArray<FFighterInventoryItem> Hairs;
	TArray<FFighterInventoryItem> Beards;
	TArray<FFighterInventoryItem> Moustaches;
	TArray<FFighterInventoryItem> ArmTattoos;
	TArray<FFighterInventoryItem> ChestTattoos;
	TArray<FFighterInventoryItem> BackTattoos;
	TArray<FFighterInventoryItem> Pants;
	TArray<FFighterInventoryItem> Gloves;
	TArray<FFighterInventoryItem> Boots;
	TArray<FFighterInventoryItem> Bodies;
	TArray<FFighterInventoryItem> Cloaks;
	TArray<FFighterSpecialMove> SpecialMoves;
	/** How many of each the fighter has. */
	uint8 Boosts[static_cast<int32>(EBoostsType::EBT_Max)] = {};
	uint8 Perks[static_cast<int32>(EPerksType::EPT_Max)] = {};
	uint8 AvailablePowerups[static_cast<int32>(EPowerupType::EPT_Max)] = {};
	FString LastAwardedSpecialItemUID;
	FString LastAwardedItemUID;
	FString LastAwardedHairnessUID;
	FString LastAwardedTattooUID;
	FString LastAwardedCustomizableUID;
	FString SpecialOfferStashCustomizableUID;
	FString SpecialOfferPromotionItemUID;
	int32 SpecialOfferNumberOfUsesAvailable = 0;

	FProfileChangedEvent OnChanged;

	/** Both arms share their tattoos. Null for a category that doesn't exist. */
	TArray<FFighterInventoryItem>* GetItems(ECustomizableAppearanceType Category);
	const TArray<FFighterInventoryItem>* GetItems(ECustomizableAppearanceType Category) const;
	FFighterInventoryItem* FindItem(ECustomizableAppearanceType Category, const FString& ItemUID);
	const FFighterInventoryItem* FindItem(ECustomizableAppearanceType Category, const FString& ItemUID) const;

	FFighterSpecialMove* FindSpecialMove(const FString& UID);
	const FFighterSpecialMove* FindSpecialMove(const FString& UID) const;

	/**
	 * Forgets items that the catalogue no longer has and adds those that are new to it. True when any were added.
	 * A category for which the catalogue has nothing is left alone: rather that than to lose what the player paid for.
	 */
	bool SyncCategoryWithCatalogue(ECustomizableAppearanceType Category);

	/** Tells that an item changed, as "Gloves=normal_gloves_5". */
	void RaiseItemChanged(EProfileChangeType ChangeType, ECustomizableAppearanceType Category, const FString& ItemUID);

	void MapJson(FRecordJson& Json);
	TSharedPtr<FJsonObject> ToJson() const;
	static FFighterInventory FromJson(const TSharedPtr<FJsonObject>& Object);
};
