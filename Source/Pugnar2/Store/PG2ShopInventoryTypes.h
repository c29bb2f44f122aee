#pragma once

#include "Items/PG2Customizable.h"
#include "PG2ShopInventoryTypes.generated.h"

/** The pages of the shop and of the player's own things. */
UENUM()
enum EShopInventorySection : uint8
{
	ESIS_SHOP_EQUIPMENT,
	ESIS_SHOP_APPEARANCE,
	ESIS_SHOP_BOXERS,
	ESIS_SHOP_COINS,
	ESIS_SHOP_DIAMONDS,
	ESIS_INVENTORY_GEAR,
	ESIS_INVENTORY_HEAD,
	ESIS_INVENTORY_TATTOO,
	ESIS_INVENTORY_BOXERS,
	ESIS_INVENTORY_FIGHTER_EDITOR,
	ESIS_NONE
};

UENUM()
enum EShopInventoryMainSection : uint8
{
	ESIMS_SHOP,
	ESIMS_INVENTORY,
	ESIMS_NONE
};

/** Where the player is in the lessons of the shop. */
UENUM()
enum EShopInventoryTutorialState : uint8
{
	ESITS_Start,
	ESITS_00_WaitForLegendaryFight,
	ESITS_01_MenuInfo,
	ESITS_02_Gift,
	ESITS_03_Occasion,
	ESITS_04_Buy,
	ESITS_05_GoInventory,
	ESITS_06_Try,
	ESITS_07_Equip,
	ESITS_08_Summary,
	/** For players who had begun before there were any. */
	ESITS_OLD_00_MenuPopup,
	ESITS_OLD_01_MenuInfo,
	ESITS_OLD_02_BuyInfo,
	ESITS_OLD_03_TimeInfo,
	ESITS_OLD_04_GoInventory,
	ESITS_OLD_05_Summary,
	ESITS_Main_End,
	ESITS_SellReminder,
	ESITS_End
};

/**
 * An item as shop and inventory show it to this player now. Items are in twelve bands by all that they add to the
 * statistics, three for each tier: common, uncommon, rare and legendary.
 */
USTRUCT()
struct FShopInventoryItem
{
	GENERATED_BODY()

	static constexpr int32 BandsPerTier = 3;

	FString ItemUID;
	FString DisplayName;
	/** Null for an item that doesn't exist. */
	const FCustomizable* Item = nullptr;
	uint8 StatBand = 0;
	/** Up to this band the shop takes coins where the catalogue asks for diamonds. */
	uint8 MaxStatBand = 0;
	uint8 VisStyle = 0;
	int16 TierPosition = 0;
	/** Percent. */
	int16 Promotion = 0;
	int32 BasePrice = 0;
	int32 Price = 0;
	/** Coins for the player who gives the item back. */
	int32 SellValue = 0;
	ECurrencyType Currency = ECurrencyType::ECT_None;
	int16 OwnedLevel = 0;
	bool bOwned = false;
	bool bV2 = false;
	bool bInItemSet = false;
	bool bSubscriptionItem = false;

	int32 GetTier() const { return StatBand / BandsPerTier; }
	/** A level below 0 means the one that the player has. */
	FCustomizable::FPrice GetPriceAtLevel(int32 Level = INDEX_NONE) const
	{
		return Item ? Item->GetPriceAtLevel(Level < 0 ? OwnedLevel : Level) : FCustomizable::FPrice();
	}
	int32 GetStatBonus(EFighterStat Stat, int32 Level = INDEX_NONE) const
	{
		return Item ? Item->GetStatBonusAtLevel(Stat, Level < 0 ? OwnedLevel : Level) : 0;
	}
};
