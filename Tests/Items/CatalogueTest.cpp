#include "Items/PG2ControllerItems.h"
#include "Object/StrongObjectPtr.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/Test.h"

namespace
{

using EPlace = ECustomizableAppearanceType;
using ECoin = ECurrencyType;

FPG2ConfigRow MakeRow(std::initializer_list<TPair<FString, FString>> Values)
{
	FPG2ConfigRow Row;
	Row.Values = Values;
	return Row;
}

class ItemCatalogue : public testing::Test
{
protected:
	TStrongObjectPtr<UPG2ControllerOnlineSettings> Settings{NewObject<UPG2ControllerOnlineSettings>()};
	TStrongObjectPtr<UPG2ControllerItems> Catalogue{NewObject<UPG2ControllerItems>()};

	void Set(const TCHAR* Section, const TCHAR* Json) { Settings->GetStore().SetSectionFromText(Section, Json); }
};

}

TEST(ItemRow, Prices)
{
	const struct
	{
		const TCHAR *PriCur, *Price, *Currency;
		TArray<int16> Prices;
		TArray<ECoin> Currencies;
	} Cases[] = {
		{TEXT("250SC,3HC,1BoxerContracts"), TEXT("7"), TEXT("Hard"), {250, 3, 1},
			{ECoin::ECT_Coins, ECoin::ECT_Gems, ECoin::ECT_BoxerContract}},
		{TEXT("250 SC"), TEXT(""), TEXT(""), {250, 0}, {ECoin::ECT_Coins, ECoin::ECT_Coins}},
		{TEXT(""), TEXT("100, 200,300,400"), TEXT("Coins,Gems,Hard,Coin"), {100, 200, 300, 400},
			{ECoin::ECT_Coins, ECoin::ECT_Gems, ECoin::ECT_Hard}},
	};
	for (const auto& Case : Cases)
	{
		const FCustomizable Item(
			MakeRow({{TEXT("PriCur"), Case.PriCur}, {TEXT("Price"), Case.Price}, {TEXT("Currency"), Case.Currency}}));
		EXPECT_TRUE(Item.Price == Case.Prices && Item.Currency == Case.Currencies) << FString(Case.PriCur).ToUtf8();
	}
}

TEST(ItemRow, BonusesGrowWithUpgrades)
{
	FPG2ConfigRow Row = MakeRow({{TEXT("UpgBon"), TEXT("1,0,0,-2;2,1,0,0")}});
	EXPECT_TRUE(FCustomizable(Row).StrBonus.IsEmpty());
	Row.Values.Add(TEXT("Bonus"), TEXT("5,0,0,9"));
	Row.Values.Add(TEXT("SpdBonus"), TEXT("4"));
	const FCustomizable Item(Row);
	EXPECT_TRUE(Item.StrBonus == TArray<int16>({5, 6, 8}));
	EXPECT_TRUE(Item.StmBonus == TArray<int16>({0, 0, 1}));
	EXPECT_TRUE(Item.SpdBonus == TArray<int16>({4}));
	EXPECT_TRUE(Item.HpBonus == TArray<int16>({9, 7, 7}));
}

TEST(ItemRow, SpecialMovesAndPerks)
{
	const FPG2ConfigRow Row = MakeRow({{TEXT("PerkUID"), TEXT("perk_xp")}, {TEXT("PrizeCurrency"), TEXT("Coins")},
		{TEXT("UpgradeCurrency"), TEXT("coins,C,gems")}, {TEXT("Damage"), TEXT("10,2,3,4,6")},
		{TEXT("NumberOfStrikes"), TEXT("1,2,2")}, {TEXT("BoostForOpponent"), TEXT("False")}});
	const FPerk Perk(Row);
	const FSpecialMove Move(Row);
	EXPECT_EQ(Perk.PerkType, EPerksType::EPT_Perk_Xp);
	EXPECT_EQ(Perk.PrizeCurrency, ECoin::ECT_Coins);
	EXPECT_TRUE(Perk.UpgradeCurrency == TArray<ECoin>({ECoin::ECT_Gems, ECoin::ECT_Coins, ECoin::ECT_Gems}));
	EXPECT_TRUE(Move.UpgradeCurrency == TArray<ECoin>({ECoin::ECT_Coins, ECoin::ECT_Coins, ECoin::ECT_Gems}));
	EXPECT_FALSE(Move.BoostForOpponent);

	const float Gains[] = {0.0f, 0.5f, 10.0f / 15.0f, 0.0f};
	for (int32 Level = 0; Level < GetArrayCount(Gains); ++Level)
		EXPECT_FLOAT_EQ(Move.GetDamageGain(Level), Gains[Level]) << Level;
}

TEST_F(ItemCatalogue, ComesFromTablesAndTheShop)
{
	Set(TEXT("AllResources"), TEXT(R"({"Items.GlovesCount": 2, "Items.Gloves_00": "Iron", "Items.Gloves_01": "Gold",
		"Items.PantsCount": 1, "Items.Pants_00": "Silk", "Items.CloaksCount": 1, "Items.Cloaks_00": "Cape",
		"Items.SetsCount": 1, "Items.Sets_00": "SetA", "BoostCount": 1, "Boost_00": "Strong"})"));
	Set(TEXT("Iron"), TEXT(R"({"ItemUID": "gloves_iron", "Name": "Fists", "PriCur": "10SC", "BoostUID": "Strong"})"));
	Set(TEXT("Gold"), TEXT(R"({"ItemUID": "gloves_gold", "BoostUID": "strong", "Asset": "Gloves/Gold"})"));
	Set(TEXT("Silk"), TEXT(R"({"ItemUID": "pants_silk"})"));
	Set(TEXT("Cape"), TEXT(R"({"ItemUID": "cape", "BoostUID": "Strong"})"));
	Set(TEXT("Strong"), TEXT(R"({"BoostUID": "Strong"})"));
	Set(TEXT("SetA"), TEXT(R"({"ItemSetUID": "A", "Item1UID": "gloves_iron", "Item2UID": "PANTS_SILK",
		"Item3UID": "boots_new", "BonusType": "Hp", "BonusValue": 9})"));
	Set(TEXT("Shop_Boots2"), TEXT(R"({"Items": [{"ItemUID": "boots_new", "Name": "New"}]})"));
	Set(TEXT("Shop_Prices"), TEXT(R"({"gloves_iron": "7HC", "boots_new": "8HC"})"));

	Catalogue->ReadCatalogue(*Settings, false);
	EXPECT_FALSE(Catalogue->FindItem(TEXT("boots_new")));
	EXPECT_FALSE(Catalogue->FindItem(TEXT("gloves_iron"))->OwningSet);

	Catalogue.Reset(NewObject<UPG2ControllerItems>());
	Catalogue->ReadCatalogue(*Settings, true);
	const FCustomizable* Iron = Catalogue->FindItemAnyCategory(TEXT("fists"));
	const FCustomizable* Gold = Catalogue->FindItem(TEXT("gloves_gold"));
	const FCustomizable* Boots = Catalogue->FindItemInCategoryByName(EPlace::ECAT_Boots, TEXT("boots_new"));
	ASSERT_TRUE(Iron && Gold && Boots);
	EXPECT_EQ(Iron->GetPriceAtLevel(0).Amount, 7);
	EXPECT_EQ(Boots->GetPriceAtLevel(0).Currency, ECoin::ECT_Gems);
	EXPECT_TEXT(Gold->Asset, TEXT("Gloves/Gold.Gold"));
	EXPECT_TRUE(Iron->ResolvedBoost);
	EXPECT_FALSE(Gold->ResolvedBoost);
	EXPECT_FALSE(Catalogue->FindItem(TEXT("cape"))->ResolvedBoost);

	const FCustomizableSet* Set = Catalogue->FindCustomizableSet(TEXT("SetA"));
	ASSERT_TRUE(Set);
	EXPECT_EQ(Set, Boots->OwningSet);
	EXPECT_EQ(Set, Catalogue->FindItemSetOfItem(TEXT("pants_silk")));
	EXPECT_FALSE(Catalogue->FindCustomizableSet(TEXT("A")));
	EXPECT_EQ(UPG2ControllerItems::GetSetBonusStat({nullptr, Gold, Iron}), EFighterStat::EFS_Health);
	EXPECT_EQ(UPG2ControllerItems::GetSetBonusValue({Gold}), 0);
}
