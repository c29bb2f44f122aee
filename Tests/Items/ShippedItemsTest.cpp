#include "Core/Set.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

namespace
{

using EPlace = ECustomizableAppearanceType;

/** The game with the catalogue that it comes with. */
class ShippedItems : public testing::Test
{
protected:
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>();
	UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings();
	UPG2ControllerItems* Items = nullptr;

	void SetUp() override
	{
		Game.Tick(0.5f, 0.1f);
		GameInstance->InitControllers();
		Items = GameInstance->GetControllerItems();
	}

	UPG2FighterProfile* GetFighter() const { return GameInstance->GetPlayerProfile()->GetCurrentFighter(); }
};

}

TEST_F(ShippedItems, DressANewFighter)
{
	for (EPlace Slot : {EPlace::ECAT_Hair, EPlace::ECAT_Gloves, EPlace::ECAT_Pants, EPlace::ECAT_Boots})
		EXPECT_TRUE(GetFighter()->GetEquippedItem(Slot)) << static_cast<int32>(Slot);
	for (const TCHAR* UID : {TEXT("glo_unc02_03"), TEXT("pan_unc02_03"), TEXT("sho_com02_01"), TEXT("pan_com01_03"),
			 TEXT("sho_com05_04"), TEXT("glo_com04_04"), TEXT("premium_set_gloves_9")})
		EXPECT_TRUE(Items->FindItem(UID)) << FString(UID).ToUtf8();
	for (const TCHAR* UID : {TEXT("SpecialMove_03"), TEXT("SpecialMove_04"), TEXT("SpecialMove_05")})
		EXPECT_TRUE(Items->FindSpecialMove(UID)) << FString(UID).ToUtf8();
}

/** A slip in the tables would leave an item without a name, a price or a boost, and nobody would say so. */
TEST_F(ShippedItems, AreComplete)
{
	for (int32 Place = 0; Place < static_cast<int32>(EPlace::ECAT_Max); ++Place)
	{
		const TArray<FString> UIDs = Items->GetItemsOfCategory(static_cast<EPlace>(Place));
		EXPECT_GE(UIDs.Num(), 10) << Place;
		for (const FString& UID : UIDs)
		{
			const FCustomizable& Item = *Items->FindItem(UID);
			EXPECT_GT(Item.GetPriceAtLevel(0).Amount, 0) << UID.ToUtf8();
			// Also those that are too high for a price.
			for (int32 Level = 2; Level < Item.GetLevelCount(); ++Level)
				EXPECT_GE(Item.GetPriceAtLevel(Level).Amount, Item.GetPriceAtLevel(Level - 1).Amount) << UID.ToUtf8();
			EXPECT_FALSE(Items->GetItemDisplayName(Item) == Item.Name) << UID.ToUtf8();
			EXPECT_EQ(Item.BoostUID.IsEmpty(), !Item.ResolvedBoost) << UID.ToUtf8();
			for (const FString& Set : Item.SetUID)
				EXPECT_TRUE(Items->FindCustomizableSet(Set)) << UID.ToUtf8();
		}
	}
	for (const FCustomizableSet& Set : Items->ItemSets)
		EXPECT_TRUE(Set.Items[0]) << Set.Name.ToUtf8();
	for (const FSpecialMove& Move : Items->SpecialMoves)
		EXPECT_EQ(Move.BoostUID.IsEmpty(), !Items->FindBoostByUID(Move.BoostUID)) << Move.Name.ToUtf8();
	// Whoever is sold says that he brings his clothes.
	for (const FString& Boxer : Items->GetItemsOfCategory(EPlace::ECAT_Body))
		EXPECT_EQ(Items->GetWithClothes(*Items->FindItem(Boxer)).Num(), 4) << Boxer.ToUtf8();
	for (EPlace Place : {EPlace::ECAT_Gloves, EPlace::ECAT_Pants, EPlace::ECAT_Boots})
		EXPECT_TRUE(Items->GetItemsOfCategory(Place).ContainsByPredicate(
			[&](const FString& UID) { return Items->FindItem(UID)->Promotion != EPromotionType::EPT_None; }));
	EXPECT_EQ(Items->GetBoostList(true).Num(), 20);
	// A misspelt effect would become this one.
	for (const FBoost& Boost : Items->BoostsData)
		EXPECT_NE(Boost.Effects[0]->Effect, EBoostEffect::EBE_FaceDamageByHit) << Boost.BoostUID.ToUtf8();
}

TEST_F(ShippedItems, CoverAllRarities)
{
	const TArray<int32> Ranges = Settings->GetIntArray(TEXT("ItemsRarityCategoryRange"), TEXT("ShopInventoryConfig"));
	ASSERT_EQ(Ranges.Num(), 24);
	for (EPlace Place : {EPlace::ECAT_Gloves, EPlace::ECAT_Pants, EPlace::ECAT_Boots})
	{
		TSet<int32> Found;
		for (const FString& UID : Items->GetItemsOfCategory(Place))
		{
			const int32 Total = Items->FindItem(UID)->GetTotalStatAtLevel(0);
			for (int32 Band = 0; Band < 12; ++Band)
			{
				if (Total >= Ranges[2 * Band] && Total <= Ranges[2 * Band + 1])
					Found.Add(Band);
			}
		}
		EXPECT_EQ(Found.Num(), 12) << static_cast<int32>(Place);
	}
}

TEST_F(ShippedItems, AreShownWithTheirWorth)
{
	const FCustomizable& Rare = *Items->FindItem(TEXT("rare_gloves_1"));
	EXPECT_TEXT(Items->GetItemDisplayName(Rare), TEXT("Headhunter Gloves"));
	EXPECT_TEXT(Items->GetItemDescription(Rare), TEXT("+8% damage to the head"));
	EXPECT_STREQ(
		UPG2ControllerItems::GetItemCategoryName(*Items->FindItem(TEXT("unique_pants_1"))), TEXT("UNIQUECLOTHES"));

	const UPG2ControllerItems::FItemList Outfit = Items->GetOutfitItems(Items->FindItem(TEXT("sho_unc02_03")));
	ASSERT_EQ(Outfit.Num(), 3);
	EXPECT_EQ(Items->GetBonusStat(EPlace::ECAT_Pants, Outfit), EFighterStat::EFS_Speed);
	EXPECT_EQ(Items->GetBonusStatValue(EPlace::ECAT_Pants, Outfit), Outfit[1]->SpdBonus[0]);
	GetFighter()->ValidateInventory();
	EXPECT_EQ(Items->CountOwnedOutfitItems(Outfit), 0);
	GetFighter()->AddInventoryItem(EPlace::ECAT_Gloves, Outfit[0]->ItemUID);
	EXPECT_EQ(Items->CountOwnedOutfitItems(Outfit), 1);
}

TEST_F(ShippedItems, BoxersAreUnlockedInTurn)
{
	GetFighter()->ValidateInventory();
	Settings->GetStore().SetSectionFromText(TEXT("BoxersContracts"),
		TEXT(R"({"OldBoxers": "body_4, body_8", "NewBoxers": "body_24", "CategoriesPrices": "3,many"})"));
	EXPECT_EQ(Items->GetBoxerContractPrice(*Items->FindItem(TEXT("body_8"))), 3);
	EXPECT_EQ(Items->GetBoxerContractPrice(*Items->FindItem(TEXT("body_24"))), 6);
	EXPECT_EQ(Items->GetBoxerContractPrice(*Items->FindItem(TEXT("body_7"))), 0);
	for (const TCHAR* Next : {TEXT("body_4"), TEXT("body_8"), TEXT("body_24"), TEXT("body_24")})
	{
		EXPECT_TEXT(Items->GetNextBoxerToUnlock()->ItemUID, Next);
		GetFighter()->AddInventoryItem(EPlace::ECAT_Body, Next);
	}
}
