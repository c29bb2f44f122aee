#include "Economy/PG2ControllerRangeValues.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Object/StrongObjectPtr.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

namespace
{

using EPlace = ECustomizableAppearanceType;

FCustomizable MakeItem(
	EPlace Category, const TCHAR* UID, TArray<int16> Strength = {}, const TCHAR* Condition = TEXT(""))
{
	FCustomizable Item;
	Item.Category = Category;
	Item.ItemUID = UID;
	Item.StrBonus = MoveTemp(Strength);
	Item.UnlockCondition = Condition;
	Item.Price = {100, 200};
	return Item;
}

FBoost MakeBoost(const TCHAR* UID, const TCHAR* Effect, const TCHAR* Value)
{
	FPG2ConfigRow Row;
	Row.Values = {{TEXT("BoostUID"), UID}, {TEXT("EffectType"), Effect}, {TEXT("EffectValue"), Value}};
	return FBoost(Row);
}

/** A fighter of strength 100 and a small catalogue. */
class FighterEquipment : public testing::Test
{
protected:
	TStrongObjectPtr<UPG2ControllerItems> Catalogue{NewObject<UPG2ControllerItems>()};
	TStrongObjectPtr<UPG2FighterProfile> Fighter{NewObject<UPG2FighterProfile>()};

	void SetUp() override
	{
		UPG2ControllerOnlineSettings* Settings = NewObject<UPG2ControllerOnlineSettings>();
		Settings->GetStore().SetSectionFromText(
			TEXT("XPConfig"), TEXT(R"({"Enabled": true, "Default": "power,0,1,10"})"));
		NewObject<UPG2ControllerRangeValues>()->ReadConfig(*Settings);

		Catalogue->Init(nullptr);
		Catalogue->Gloves = {MakeItem(EPlace::ECAT_Gloves, TEXT("gloves_iron"), {3, 5, 8}),
			MakeItem(EPlace::ECAT_Gloves, TEXT("gloves_vip"), {9}, TEXT("vip"))};
		Catalogue->Gloves[0].BoostUID = TEXT("Boost_Iron");
		Catalogue->Gloves[0].PrimaryColor = FColor::Red;
		Catalogue->Pants = {MakeItem(EPlace::ECAT_Pants, TEXT("pants_iron"), {1})};
		Catalogue->Boots = {MakeItem(EPlace::ECAT_Boots, TEXT("shoes_iron"), {})};
		FCustomizableSet& Set = Catalogue->ItemSets.AddDefaulted_GetRef();
		Set.Item1UID = TEXT("gloves_iron");
		Set.Item2UID = TEXT("pants_iron");
		Set.Item3UID = TEXT("shoes_iron");
		Set.BonusType = EFighterStat::EFS_Strength;
		Set.BonusValue = 20;
		Catalogue->BoostsData = {MakeBoost(TEXT("Boost_Iron"), TEXT("DmgHeadValue"), TEXT("25")),
			MakeBoost(TEXT("Boost_Calm"), TEXT("HpRegValue"), TEXT("2"))};
		Catalogue->LinkRecords();

		Fighter->SetStat(EFighterStat::EFS_Strength, 100);
	}
};

}

TEST_F(FighterEquipment, AddsToStatistics)
{
	constexpr EFighterStat Strength = EFighterStat::EFS_Strength;
	EXPECT_EQ(Fighter->GetStrengthWithBonus(), 100);
	EXPECT_EQ(Fighter->GetSpeedWithBonus(), 15);

	Fighter->EquipItem(EPlace::ECAT_Gloves, TEXT("gloves_iron"));
	Fighter->RaiseItemLevel(EPlace::ECAT_Gloves, TEXT("gloves_iron"));
	EXPECT_EQ(Fighter->GetStatValue(Strength), 105);
	for (int32 Upgrade = 0; Upgrade < 5; ++Upgrade)
		Fighter->RaiseItemLevel(EPlace::ECAT_Gloves, TEXT("gloves_iron"));
	EXPECT_EQ(Fighter->GetStatValue(Strength), 108);

	// An item that isn't owned looks good, and no more; it still completes the set.
	Fighter->SetEquippedItem(EPlace::ECAT_Pants, TEXT("pants_iron"));
	EXPECT_EQ(Fighter->GetStatValue(Strength), 108);
	EXPECT_EQ(Fighter->GetItemBonusWith(Strength, Catalogue->FindItem(TEXT("shoes_iron"))), 28);
	Fighter->EquipItem(EPlace::ECAT_Boots, TEXT("shoes_iron"));
	EXPECT_EQ(Fighter->GetStatValue(Strength), 128);
	EXPECT_EQ(Fighter->GetItemBonus(EFighterStat::EFS_Speed), 0);
	EXPECT_EQ(Fighter->GetItemBonusWith(Strength, Catalogue->FindItem(TEXT("gloves_vip"))), 0);
}

TEST_F(FighterEquipment, BringsItsBoosts)
{
	FGameFixture Game;
	UPG2GameInstance* Instance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Ring"), "{}"));
	Catalogue->Init(Instance);
	Fighter->SetEquippedItem(EPlace::ECAT_Gloves, TEXT("gloves_iron"));
	EXPECT_TRUE(Fighter->FindEquippedPerk(EBoostEffect::EBE_DmgHeadValue));
	EXPECT_FALSE(Fighter->FindEquippedPerk(EBoostEffect::EBE_DmgBodyValue));

	Fighter->BoostsDescription = TEXT("Boost_Iron;Boost_Unknown;Boost_Calm");
	Fighter->ApplyBoosts(Instance);
	EXPECT_EQ(Fighter->Boosts.Num(), 2);
	EXPECT_EQ(Fighter->GetModifiers().DmgHeadValue, 25.0f);
	EXPECT_EQ(Fighter->GetModifiers().HpRegValue, 2.0f);
	Fighter->ClearBoosts();
	EXPECT_EQ(Fighter->GetModifiers().DmgHeadValue, 0.0f);
}

TEST_F(FighterEquipment, FollowsTheCatalogue)
{
	Fighter->AddInventoryItem(EPlace::ECAT_Gloves, TEXT("GLOVES_IRON"));
	Fighter->AddInventoryItem(EPlace::ECAT_Gloves, TEXT("gloves_of_last_year"));
	Fighter->Inventory.Gloves.Emplace(TEXT("gloves_never_bought"));
	Fighter->AddInventoryItem(EPlace::ECAT_Cloak, TEXT("cloak_1"));
	EXPECT_TRUE(Fighter->ValidateInventory());
	EXPECT_FALSE(Fighter->ValidateInventory());

	EXPECT_EQ(Fighter->Inventory.Gloves.Num(), 3);
	EXPECT_TRUE(Fighter->HasItem(EPlace::ECAT_Gloves, TEXT("gloves_of_last_year"))) << "It may come back.";
	EXPECT_TRUE(Fighter->HasItem(EPlace::ECAT_Gloves, TEXT("gloves_iron")));
	EXPECT_TRUE(Fighter->HasInventoryItem(TEXT("gloves_vip")));
	EXPECT_FALSE(Fighter->HasItem(EPlace::ECAT_Gloves, TEXT("gloves_vip")));
	EXPECT_TRUE(Fighter->FindInventoryItem(Catalogue->FindItem(TEXT("gloves_vip")))->bPremiumLocked);
	// The catalogue has no cloaks at all, so it can't know that this one is gone.
	EXPECT_TRUE(Fighter->HasItem(EPlace::ECAT_Cloak, TEXT("cloak_1")));
}

TEST_F(FighterEquipment, UnlocksWhatVipsMayWear)
{
	Fighter->ValidateInventory();
	const FFighterInventoryItem& Gloves = *Fighter->FindInventoryItem(Catalogue->FindItem(TEXT("gloves_vip")));
	Fighter->RefreshVipItems(false);
	EXPECT_FALSE(Gloves.IsOwned());
	EXPECT_FALSE(Gloves.bMarked);
	EXPECT_TEXT(Gloves.MarkNote, TEXT("YOU NEED TO BE VIP"));
	Fighter->RefreshVipItems(true);
	EXPECT_TRUE(Gloves.IsOwned());
	EXPECT_TRUE(Gloves.bMarked);
	EXPECT_TEXT(Gloves.MarkNote, TEXT(""));

	Fighter->RemoveInventoryItem(EPlace::ECAT_Gloves, TEXT("gloves_vip"));
	Fighter->UnlockSetItems(TEXT(""));
	EXPECT_FALSE(Gloves.IsOwned());
	Fighter->UnlockSetItems(TEXT("VIP"));
	EXPECT_TRUE(Gloves.IsOwned());
}

TEST_F(FighterEquipment, ShowsItsOwnColours)
{
	Fighter->ValidateInventory();
	const auto GetColor = [this] { return Fighter->GetItemColors(EPlace::ECAT_Gloves, TEXT("gloves_iron")).Primary; };
	EXPECT_EQ(GetColor(), FColor::Red);
	EXPECT_TRUE(Fighter->SetItemPrimaryColor(EPlace::ECAT_Gloves, TEXT("gloves_iron"), FColor::Blue));
	EXPECT_EQ(GetColor(), FColor::Blue);
	EXPECT_FALSE(Fighter->SetItemPrimaryColor(EPlace::ECAT_Max, TEXT("gloves_iron"), FColor::Blue));
}
