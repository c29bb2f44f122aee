#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/Set.h"
#include "Customization/ItemOffer.h"
#include "Game/PG2GameInstance.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Server/PG2ControllerServer.h"
#include "Store/ItemTrade.h"
#include "Store/PG2ShopItemWidget.h"
#include "Store/PG2StoreEncouragementWidget.h"
#include "Store/ShopFixture.h"
#include "UI/Widgets/HorizontalBox.h"

namespace
{
using EPlace = ECustomizableAppearanceType;

class ShopInventory : public FShopFixture
{
protected:
	TArray<FString> GetOffered(int32 Section) const
	{
		TArray<FString> UIDs;
		for (const FShopInventoryItem& Item : Shop->GetShopItems(Section))
			UIDs.Add(Item.ItemUID);
		return UIDs;
	}
};
}

TEST_F(ShopInventory, OffersSixThingsOfEachKindAndSomeForLess)
{
	Open();
	for (int32 Section = 0; Section < 2; ++Section)
	{
		int32 Promotions = 0;
		TSet<FString> UIDs;
		for (const FShopInventoryItem& Item : Shop->GetShopItems(Section))
		{
			UIDs.Add(Item.ItemUID);
			Promotions += Item.Promotion > 0;
			EXPECT_FALSE(Item.bOwned) << Item.ItemUID.ToUtf8();
			EXPECT_EQ(Item.Price<Item.BasePrice, Item.Promotion> 0) << Item.ItemUID.ToUtf8();
			EXPECT_TRUE(UPG2ControllerShopInventory::GetSectionCategories(Section).Contains(Item.Item->Category));
		}
		EXPECT_EQ(UIDs.Num(), 6);
		EXPECT_EQ(Promotions, 3);
	}
}

TEST_F(ShopInventory, KeepsItsShelvesUntilTheNextDelivery)
{
	Open();
	const TArray<FString> Before = GetOffered(0);
	UPG2ControllerShopInventory* Later = NewObject<UPG2ControllerShopInventory>();
	Later->Init(GameInstance);
	Later->ReadConfiguration();
	EXPECT_EQ(Later->GetShopItems(0)[5].ItemUID, Before[5]);
	EXPECT_EQ(Later->GetSecondsToRefresh(), Shop->GetSecondsToRefresh());

	UPG2ControllerShopInventory* Copy = NewObject<UPG2ControllerShopInventory>();
	Copy->Init(GameInstance);
	Copy->LoadState(Shop->SaveState());
	EXPECT_EQ(Copy->GetShopItems(0)[5].ItemUID, Before[5]);
	Copy->LoadState(TEXT("no state"));
	EXPECT_EQ(Copy->GetShopItems(0)[5].ItemUID, Before[5]);

	// As at every start, until the server has told the time.
	SetSection(TEXT("KELP_Configurations"), TEXT(R"({"Address_PROD": "localhost"})"));
	GameInstance->GetControllerServer()->Init(GameInstance);
	ASSERT_EQ(Store->GetServerTimestamp(), -1);
	Wait(2.0f);
	EXPECT_EQ(GetOffered(0), Before);
	ASSERT_TRUE(Shop->BuyRefresh(0));
	const TArray<FString> Paid = GetOffered(0);
	const int64 Period = Shop->GetSecondsToRefresh();
	EXPECT_NEAR(static_cast<double>(Period), 43200.0, 5.0);
	GameInstance->GetControllerServer()->Shutdown();
	// The device's clock was slow.
	FClock::Advance(FTimespan::FromDays(2));
	Wait(2.0f);
	EXPECT_EQ(GetOffered(0), Paid);
	EXPECT_LE(Shop->GetSecondsToRefresh(), Period);

	int32 Refreshed = 0;
	Shop->OnShopRefreshed.AddLambda([&] { ++Refreshed; });
	FClock::Advance(FTimespan::FromSeconds(static_cast<double>(Shop->GetSecondsToRefresh())));
	Wait(1.0f);
	EXPECT_GE(Refreshed, 1);
	EXPECT_FALSE(GetOffered(0) == Before);
	EXPECT_TRUE(Shop->HasSectionsWithNewItems());
}

TEST_F(ShopInventory, EarlyDeliveriesGetDearerUntilMidnight)
{
	Open();
	const struct
	{
		int32 Price;
		ECurrencyType Currency;
	} Steps[] = {{200, ECurrencyType::ECT_Coins}, {500, ECurrencyType::ECT_Coins}, {1000, ECurrencyType::ECT_Coins},
		{2, ECurrencyType::ECT_Gems}, {5, ECurrencyType::ECT_Gems}, {10, ECurrencyType::ECT_Gems},
		{10, ECurrencyType::ECT_Gems}};
	for (const auto& Step : Steps)
	{
		EXPECT_EQ(Shop->GetRefreshPrice(), Step.Price);
		EXPECT_EQ(Shop->GetRefreshCurrency(), Step.Currency);
		EXPECT_TRUE(Shop->BuyRefresh(0));
	}
	EXPECT_EQ(GetProfile()->GetCoins(), 10000 - 1700);
	EXPECT_EQ(GetProfile()->GetGems(), 1000 - 27);
	GetProfile()->SpendGems(GetProfile()->GetGems());
	const TArray<FString> Before = GetOffered(0);
	EXPECT_FALSE(Shop->BuyRefresh(0));
	EXPECT_TRUE(GetOffered(0) == Before);

	FClock::Advance(FTimespan::FromHours(11));
	Wait(1.0f);
	EXPECT_EQ(Shop->GetRefreshPrice(), 10);
	FClock::Advance(FTimespan::FromHours(1));
	Wait(1.0f);
	EXPECT_EQ(Shop->GetRefreshPrice(), 200);
}

TEST_F(ShopInventory, WhoeverHasEverythingPaysForNoDelivery)
{
	Open();
	ASSERT_TRUE(Shop->CanBeRefreshed());
	for (const FString& UID : Items->GetItemsOfCategory(ECustomizableAppearanceType::ECAT_Max))
		GetFighter()->AddInventoryItem(Items->FindItem(UID)->Category, UID);
	// The last ones that he bought are still there.
	ASSERT_FALSE(Shop->GetShopItems(0).IsEmpty());
	EXPECT_FALSE(Shop->BuyRefresh(0));
	EXPECT_EQ(GetProfile()->GetCoins(), 10000);
}

TEST_F(ShopInventory, HasGearOfItsOwnForWhoeverHasWonTheCareer)
{
	Open();
	SetSection(TEXT("ShopItemSet"), TEXT(R"({"Enabled": false})"));
	SetSection(TEXT("ShopInventoryConfig"),
		TEXT(R"({"ItemsProbabilityChapter5": "1", "ItemsProbabilityChapter6": "0,0,0,1"})"));
	Shop->ReadConfiguration();
	for (const int32 Won : {29, 30})
	{
		IConsoleManager::Get().ProcessUserConsoleInput(*FString::Printf(TEXT("WinCareerStages %d"), Won));
		// By night he still has won the day.
		GameInstance->GetControllerCareer()->GetNewCareerManager()->SetSecondTable(Won == 30);
		ASSERT_TRUE(Shop->BuyRefresh(0));
		for (const FShopInventoryItem& Item : Shop->GetShopItems(0))
			EXPECT_EQ(Item.StatBand, Won == 30 ? 3 : 0) << Item.ItemUID.ToUtf8();
	}
}

TEST_F(ShopInventory, DeliveriesCostWhatTheSettingsSay)
{
	Open();
	SetSection(TEXT("ShopInventoryConfig"), TEXT(R"({"RefreshItemsPrices": "2HC,0 SC,many HC,7 HC"})"));
	Shop->ReadConfiguration();
	const std::pair<int32, ECurrencyType> Steps[] = {{500, ECurrencyType::ECT_Coins}, {0, ECurrencyType::ECT_Coins},
		{500, ECurrencyType::ECT_Gems}, {7, ECurrencyType::ECT_Gems}};
	for (const auto& [Price, Currency] : Steps)
	{
		EXPECT_EQ(Shop->GetRefreshPrice(), Price);
		EXPECT_EQ(Shop->GetRefreshCurrency(), Currency);
		EXPECT_TRUE(Shop->BuyRefresh(0));
	}
}

TEST_F(ShopInventory, ThingsAreBoughtWornUpgradedAndSold)
{
	Open();
	const FCustomizable* Gloves = Items->FindItem(TEXT("glo_com02_01"));
	EXPECT_FALSE(Shop->SellItem(Gloves));
	EXPECT_FALSE(Shop->UpgradeItem(Gloves));
	const int32 Price = Shop->GetItemShopInfo(Gloves->ItemUID, Shop->GetItemPromotion(Gloves->ItemUID)).Price;
	ASSERT_TRUE(Shop->BuyItem(Gloves));
	EXPECT_EQ(GetProfile()->GetCoins(), 10000 - Price);
	// Nobody pays twice.
	EXPECT_FALSE(Shop->BuyItem(Gloves));

	ASSERT_TRUE(Shop->EquipItem(Gloves));
	EXPECT_TRUE(GetFighter()->IsItemEquipped(EPlace::ECAT_Gloves, Gloves->ItemUID));
	EXPECT_TEXT(Shop->GetOwnedItemsPage({EPlace::ECAT_Gloves})[0].ItemUID, Gloves->ItemUID);
	ASSERT_TRUE(Shop->UpgradeItem(Gloves));
	EXPECT_EQ(GetProfile()->GetCoins(), 10000 - Price - Gloves->GetPriceAtLevel(1).Amount);
	EXPECT_EQ(Shop->GetItemShopInfo(Gloves->ItemUID).OwnedLevel, 1);

	const int32 Before = GetProfile()->GetCoins();
	ASSERT_TRUE(Shop->SellItem(Gloves));
	EXPECT_EQ(GetProfile()->GetCoins(), Before + Gloves->GetPriceAtLevel(0).Amount / 4);
	EXPECT_FALSE(Shop->IsItemOwned(Gloves));
	EXPECT_TRUE(GetFighter()->FindInventoryItem(Gloves)->bMarked) << "He may want it back.";
	EXPECT_TRUE(GetFighter()->IsItemEquipped(EPlace::ECAT_Gloves, TEXT("normal_gloves_5")));
}

TEST_F(ShopInventory, ArmTattoosGoOnBothArms)
{
	Open();
	const FCustomizable* Tattoo = Items->FindItem(TEXT("tattoo_arm_1"));
	ASSERT_TRUE(Shop->BuyItem(Tattoo));
	Shop->EquipItem(Tattoo);
	EXPECT_TRUE(GetFighter()->IsItemEquipped(EPlace::ECAT_LeftTattoo, TEXT("tattoo_arm_1")));
	// One arm may have got another one since.
	GetFighter()->EquipItem(EPlace::ECAT_RightTattoo, TEXT("tattoo_arm_2"));
	EXPECT_TRUE(Shop->IsItemWorn(*Tattoo));
	Shop->SellItem(Tattoo);
	EXPECT_FALSE(GetFighter()->IsItemEquipped(EPlace::ECAT_LeftTattoo, TEXT("tattoo_arm_1")));
	EXPECT_TRUE(GetFighter()->IsItemEquipped(EPlace::ECAT_RightTattoo, TEXT("tattoo_arm_2")));
}

TEST_F(ShopInventory, WithdrawnThingsLeaveTheShelf)
{
	Open();
	const FString Withdrawn = GetOffered(0)[0];
	for (TArray<FCustomizable>* List : {&Items->Gloves, &Items->Pants, &Items->Boots})
		List->RemoveAll([&](const FCustomizable& Item) { return Item.ItemUID == Withdrawn; });
	EXPECT_EQ(GetOffered(0).Num(), 6);
	EXPECT_FALSE(GetOffered(0).Contains(Withdrawn));
}

TEST_F(ShopInventory, EveryPurchaseTakesADiscountToken)
{
	Open();
	GetProfile()->AddCoins(10000);
	const TArray<FShopInventoryItem> Cheaper =
		Shop->GetShopItems(0).FilterByPredicate([](const FShopInventoryItem& Item) { return Item.Promotion > 0; });
	ASSERT_GT(Cheaper.Num(), 2);
	const auto Buy = [this](const FShopInventoryItem& Item, int32 PercentOff)
	{
		const int32 Tokens = GetProfile()->GetDiscountTokens();
		EXPECT_EQ(Shop->GetItemPromotion(Item.ItemUID), PercentOff);
		EXPECT_EQ(ItemTrade::GetPrice(*Item.Item).Amount, Shop->GetItemShopInfo(Item.ItemUID, PercentOff).Price);
		ASSERT_TRUE(Shop->BuyItem(Item.Item));
		EXPECT_EQ(GetProfile()->GetDiscountTokens(), FMath::Max(Tokens - 1, 0));
	};
	Buy(Cheaper[0], Cheaper[0].Promotion);
	GetProfile()->AddDiscountTokens(2);
	SetSection(TEXT("ShopInventoryConfig"), TEXT(R"({"DiscountTokenPromo": 1})"));
	Buy(Cheaper[1], 1);
	SetSection(TEXT("ShopInventoryConfig"), TEXT("{}"));
	Buy(Cheaper[2], Cheaper[2].Promotion);
	SetSection(TEXT("BoxersContracts"), TEXT(R"({"ClassicBoxers": "body_10", "CategoriesPrices": "2,9,6"})"));
	EXPECT_EQ(Shop->GetItemShopInfo(TEXT("body_10"), 20).Price, 9) << "contracts are never less";
	// Without tokens, the usual price holds.
	EXPECT_EQ(Shop->GetActiveDiscountTokenPromo(), 0);
}

TEST_F(ShopInventory, PricesFollowBandChapterAndPromotion)
{
	Open();
	const struct
	{
		const TCHAR* UID;
		int32 Promotion;
		int32 Price;
		ECurrencyType Currency;
		int32 SellValue;
	} Cases[] = {
		{TEXT("glo_com01_01"), 0, 300, ECurrencyType::ECT_Coins, 75},
		{TEXT("glo_com01_01"), 15, 255, ECurrencyType::ECT_Coins, 75},
		{TEXT("unique_gloves_1"), 0, 1000, ECurrencyType::ECT_Coins, 250},
		{TEXT("glo_leg03_01"), 50, 55, ECurrencyType::ECT_Gems, 5500},
		{TEXT("hair_2"), 0, 400, ECurrencyType::ECT_Coins, 0},
		{TEXT("nothing"), 0, 0, ECurrencyType::ECT_None, 0},
	};
	for (const auto& Case : Cases)
	{
		const FShopInventoryItem Item = Shop->GetItemShopInfo(Case.UID, Case.Promotion);
		EXPECT_EQ(Item.Price, Case.Price) << FString(Case.UID).ToUtf8();
		EXPECT_EQ(Item.Currency, Case.Currency) << FString(Case.UID).ToUtf8();
		EXPECT_EQ(Item.SellValue, Case.SellValue) << FString(Case.UID).ToUtf8();
	}
}

TEST_F(ShopInventory, TakesWhatItsCardsSayWhenItIsSwitchedOff)
{
	Open();
	SetSection(TEXT("ShopInventoryConfig"), TEXT(R"({"FeatureEnable": false, "SellHcSc": 200})"));
	Shop->ReadConfig(*GameInstance->GetControllerOnlineSettings());
	const FCustomizable& Gloves = *Items->FindItem(TEXT("rare_gloves_1"));
	const FShopInventoryItem Card = Shop->GetItemShopInfo(Gloves.ItemUID, Shop->GetItemPromotion(Gloves.ItemUID));
	const int32 Before = GetProfile()->GetBalance(Card.Currency);
	EXPECT_TRUE(Shop->BuyItem(&Gloves));
	EXPECT_EQ(GetProfile()->GetBalance(Card.Currency), Before - Card.Price);
}

TEST_F(ShopInventory, SetsComeTogetherAndCheaper)
{
	SetSection(TEXT("ShopItemSet"),
		TEXT(R"({"Enabled": "true", "ShopSetRarityProbalityChapter1": "100,0,0,0,0,0,0,0,0,0,0,0"})"));
	Open();
	Shop->ReadConfiguration();
	Shop->RegenerateSection(0);
	const TArray<FShopInventoryItem> Shown = Shop->GetShopItems(0);
	ASSERT_EQ(Shown.Num(), 6);
	EXPECT_TRUE(Shop->IsSetOfferShown(true, Shown));
	// Rare gloves go with nothing else.
	const FShopInventoryItem Rare = Shop->GetItemShopInfo(TEXT("rare_gloves_1"));
	EXPECT_FALSE(Shop->IsSetOfferShown(true, {Shown[0], Rare, Shop->GetItemShopInfo(TEXT("rare_gloves_2"))}));
	EXPECT_EQ(Shown[0].Item->Category, EPlace::ECAT_Gloves);
	EXPECT_EQ(Shown[0].Promotion, 0);
	EXPECT_EQ(Shown[1].Promotion, 45);
	EXPECT_EQ(Shown[2].Promotion, 33);
}

TEST_F(ShopInventory, RemindsWhoKeepsLosing)
{
	SetSection(TEXT("ShopInventoryConfig"),
		TEXT(R"({"ReminderShopEnabled": "true", "ReminderShop": "2,1", "ItemsProbabilityChapter1": "100",
			"ItemsRarityCategoryRange": "0,200"})"));
	Open();
	Shop->ReadConfiguration();
	Shop->CountReminderEvent(1, false);
	EXPECT_FALSE(Shop->ShowReminderIfDue(0));
	// He may get into another group of players meanwhile.
	GameInstance->GetControllerSegmentation()->OnGroupChanged.Broadcast();
	Shop->CountReminderEvent(4, false);
	const UPG2StoreEncouragementWidget* Reminder = Shop->ShowReminderIfDue(0);
	ASSERT_TRUE(Reminder);
	// What it shows is there when he goes to the shop.
	ASSERT_GT(Reminder->ItemsBoxRef->GetChildrenCount(), 0);
	for (int32 Index = 0; Index < Reminder->ItemsBoxRef->GetChildrenCount(); ++Index)
	{
		const FString Shown = Cast<UPG2ShopItemWidget>(Reminder->ItemsBoxRef->GetChildAt(Index))->GetItem().ItemUID;
		EXPECT_TRUE(Shop->GetShopItems(0).ContainsByPredicate(
			[&Shown](const FShopInventoryItem& Item) { return Item.ItemUID == Shown; }));
	}
	// The next one takes as long again.
	EXPECT_EQ(Shop->ShowReminderIfDue(0), nullptr);
}

TEST_F(ShopInventory, WholeSetsBringClothesThatNobodySells)
{
	Open();
	const FCustomizable* Reward = Items->FindItem(TEXT("reward_gloves_2"));
	EXPECT_FALSE(ItemTrade::IsForSale(*Reward));
	EXPECT_TRUE(GetFighter()->FindInventoryItem(Reward)->bPremiumLocked);
	for (const TCHAR* Part : {TEXT("premium_set_gloves_2"), TEXT("premium_set_pants_2"), TEXT("premium_set_shoes_2")})
	{
		EXPECT_FALSE(GetFighter()->HasItem(EPlace::ECAT_Gloves, Reward->ItemUID));
		ItemTrade::Give(*GameInstance->GetPlayerProfileManager(), *Items->FindItem(Part), {});
	}
	ASSERT_TRUE(GetFighter()->HasItem(EPlace::ECAT_Gloves, Reward->ItemUID));
	EXPECT_TRUE(ItemOffer::IsNew(*Reward, *GetFighter()) && ItemOffer::HasNewItems(*GetFighter()));
	GetFighter()->EquipItem(EPlace::ECAT_Gloves, Reward->ItemUID);
	EXPECT_FALSE(ItemOffer::IsNew(*Reward, *GetFighter()));

	// Who had the set before there was a reward gets it, too.
	GetFighter()->RemoveInventoryItem(EPlace::ECAT_Gloves, Reward->ItemUID);
	ItemTrade::GiveRewardsOfSets(*GetFighter());
	EXPECT_TRUE(GetFighter()->HasItem(EPlace::ECAT_Gloves, Reward->ItemUID));
}
