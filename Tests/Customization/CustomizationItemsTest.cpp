#include "Core/Files/Paths.h"
#include "Core/Json/JsonFile.h"
#include "Core/Set.h"
#include "Object/AssetFiles.h"
#include "Customization/PG2CustomizationFilteringManager.h"
#include "Customization/PG2PanelCustomizationSections.h"
#include "Fighter/PG2FighterProfile.h"
#include "Support/Test.h"

namespace
{
using EPlace = ECustomizableAppearanceType;

FCustomizable MakeItem(EPlace Place, const TCHAR* ItemUID, std::initializer_list<int16> Prices)
{
	FCustomizable Item;
	Item.Category = Place;
	Item.ItemUID = ItemUID;
	Item.Price = Prices;
	Item.Currency.Init(ECurrencyType::ECT_Coins, Item.Price.Num());
	return Item;
}

TEST(CustomizationItems, NoTwoHaircutsBeardsOrBoxersLookAlike)
{
	const TSharedPtr<FJsonObject> Looks = LoadJsonFile(TEXT("Content/Defaults/DefaultConfig/Looks.json"));
	TSet<FString> Known;
	for (const TCHAR* List :
		{TEXT("Items.Hairs"), TEXT("Items.Beards"), TEXT("Items.Moustaches"), TEXT("Items.Bodies")})
	{
		for (const TSharedPtr<FJsonValue>& Item : Looks->GetArrayField(List))
		{
			const FString Asset = Item->AsObject()->GetStringField(TEXT("Asset"));
			EXPECT_FALSE(Known.Contains(Asset)) << Asset.ToUtf8();
			EXPECT_TRUE(FAssetFiles::FindOfKind(TEXT("body"), FPaths::GetCleanFilename(Asset))) << Asset.ToUtf8();
			Known.Add(Asset);
		}
	}
	EXPECT_GT(Known.Num(), 50);
}

TEST(CustomizationItems, CostLessOnSaleAndWhenPartsAreThere)
{
	FCustomizable Gloves = MakeItem(EPlace::ECAT_Gloves, TEXT("gloves"), {1000});
	EXPECT_EQ(ItemOffer::GetItemPrice(Gloves).Amount, 1000);
	Gloves.Promotion = EPromotionType::EPT_Low;
	EXPECT_EQ(ItemOffer::GetItemPrice(Gloves).Amount, 800);
	Gloves.Promotion = EPromotionType::EPT_High;
	EXPECT_EQ(ItemOffer::GetItemPrice(Gloves).Amount, 600);

	FCustomizable Hair = MakeItem(EPlace::ECAT_Hair, TEXT("hair"), {100});
	const FCustomizable Beard = MakeItem(EPlace::ECAT_Beard, TEXT("beard"), {200});
	const FCustomizable Moustache = MakeItem(EPlace::ECAT_Moustache, TEXT("moustache"), {300});
	FCustomizableSet Set;
	Set.SetPrice = 500;
	Set.Items[0] = &Hair, Set.Items[1] = &Beard, Set.Items[2] = &Moustache;
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	EXPECT_EQ(ItemOffer::GetSetPrice(Set, *Fighter).Amount, 500);
	Fighter->AddInventoryItem(EPlace::ECAT_Beard, TEXT("beard"));
	EXPECT_EQ(ItemOffer::GetSetPrice(Set, *Fighter).Amount, 333);
	Hair.Promotion = EPromotionType::EPT_High;
	EXPECT_EQ(ItemOffer::GetSetPrice(Set, *Fighter).Amount, 199);
}

TEST(CustomizationItems, AreFilteredByRarityAndByWhatTheyRaise)
{
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	UPG2CustomizationFilteringManager* Filters = NewObject<UPG2CustomizationFilteringManager>();
	Filters->Initialize(Fighter);
	const FCustomizable Plain = MakeItem(EPlace::ECAT_Gloves, TEXT("plain"), {10});
	FCustomizable Unique = MakeItem(EPlace::ECAT_Gloves, TEXT("unique"), {10, 20, 30});
	Unique.StrBonus = {0, 5, 6};

	EXPECT_TRUE(Filters->Passes(Plain));
	Filters->bFilteringActive = true;
	EXPECT_FALSE(Filters->Passes(Plain));
	Filters->SetEnabled(0, true);
	EXPECT_TRUE(Filters->Passes(Plain));

	// It gives strength only once it was upgraded.
	for (const int32 OtherStat : {5, 6, 7})
		Filters->SetEnabled(OtherStat, false);
	EXPECT_FALSE(Filters->Passes(Unique));
	Fighter->AddInventoryItem(EPlace::ECAT_Gloves, TEXT("unique"));
	Fighter->Inventory.FindItem(EPlace::ECAT_Gloves, TEXT("unique"))->Level = 1;
	EXPECT_TRUE(Filters->Passes(Unique));
	Filters->SetEnabled(4, false);
	EXPECT_FALSE(Filters->Passes(Unique));
}

TEST(CustomizationItems, StandInTheOrderInWhichTheyMatter)
{
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	const FCustomizable Items[] = {MakeItem(EPlace::ECAT_Gloves, TEXT("locked"), {1}),
		MakeItem(EPlace::ECAT_Gloves, TEXT("career"), {1}), MakeItem(EPlace::ECAT_Gloves, TEXT("sooner"), {1}),
		MakeItem(EPlace::ECAT_Gloves, TEXT("owned"), {1}), MakeItem(EPlace::ECAT_Gloves, TEXT("old"), {1}),
		MakeItem(EPlace::ECAT_Gloves, TEXT("new"), {1})};
	TArray<FListedItem> List;
	for (const FCustomizable& Item : Items)
	{
		Fighter->Inventory.Gloves.Emplace(Item.ItemUID);
		List.Add({&Item});
	}
	const auto Record = [&](const TCHAR* ItemUID) -> FFighterInventoryItem&
	{ return *Fighter->Inventory.FindItem(EPlace::ECAT_Gloves, ItemUID); };
	Record(TEXT("locked")).bMarked = Record(TEXT("career")).bMarked = false;
	Record(TEXT("career")).SetMark(false, TEXT("OPENS IN STAGE 9"), TEXT("CAREER 9"));
	Record(TEXT("sooner")).SetMark(false, TEXT("OPENS IN STAGE 2"), TEXT("CAREER 2"));
	Record(TEXT("owned")).Level = 0;
	Record(TEXT("old")).MarkedTime = 10;
	Record(TEXT("new")).MarkedTime = 20;

	UPG2PanelCustomizationSections::SortItems(List, *Fighter);
	FString Order;
	for (const FListedItem& Entry : List)
		Order += Entry.Item->ItemUID + TEXT(" ");
	EXPECT_TEXT(Order, TEXT("new old owned sooner career locked "));
}

TEST(CustomizationItems, SkinsTakeTurnsOnTheirButton)
{
	const FCustomizable Cheap = MakeItem(EPlace::ECAT_Body, TEXT("cheap"), {1});
	const FCustomizable Dear = MakeItem(EPlace::ECAT_Body, TEXT("dear"), {9});
	const FCustomizable AlsoDear = MakeItem(EPlace::ECAT_Body, TEXT("also"), {9});
	const TArray<const FCustomizable*> Skins = {&Cheap, &Dear, &AlsoDear};
	const FString Rules = TEXT("HighestPrice, cheap ,Nobody");
	const auto Choose = [&](int32 Turn) { return UPG2PanelCustomizationSections::ChooseSkinUID(Rules, Turn, Skins); };
	EXPECT_TEXT(Choose(30), TEXT("also"));
	EXPECT_TEXT(Choose(31), TEXT("cheap"));
	EXPECT_TEXT(Choose(32), TEXT(""));
	EXPECT_FALSE(UPG2PanelCustomizationSections::ChooseSkinUID(FString(), 33, Skins).IsEmpty());
}
}
