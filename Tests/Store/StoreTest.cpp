#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MultiMobileAds.h"
#include "Profile/PG2ProfilesManager.h"
#include "Store/ShopFixture.h"

#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2ControllerShopMicropayments.h"

namespace
{
class MoneyStore : public FShopFixture
{
protected:
	FStorePurchase Last;
	EStoreResult Result = EStoreResult::Unknown;

	void Sell(const TCHAR* Product, float Price)
	{
		FScriptedStore::Get().Products.Add({TEXT("com.tessaryworks.pugnar2.") + FString(Product), Price, TEXT("USD")});
	}
	void OpenStore()
	{
		Open();
		Store->OnPurchaseResult.AddLambda(
			[this](EStoreResult NewResult, const FStorePurchase& Purchase, bool)
			{
				Result = NewResult;
				Last = Purchase;
			});
		Store->TriggerQuery();
		Wait(1.0f);
	}
};
}

TEST_F(MoneyStore, GivesWhatIsPaidFor)
{
	Sell(TEXT("diamonds_1"), 0.99f);
	Sell(TEXT("diamonds_10"), 9.99f);
	OpenStore();
	UPG2ControllerShopMicropayments* Packs = GameInstance->GetControllerShopMicropayments();
	const FStoreItemData Pack = Packs->GetPacks(SMBT_Diamonds)[0];
	EXPECT_TEXT(Store->GetProductPrice(Pack.GetProductId()), TEXT("0.99"));
	Store->AddPurchaseListener(Pack.GetProductId(), TEXT("Test"));
	ASSERT_TRUE(Packs->Buy(Pack));
	EXPECT_EQ(GetProfile()->GetGems(), 1000);
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetGems(), 1000 + Pack.Amount);
	EXPECT_EQ(Result, EStoreResult::Success);
	EXPECT_TEXT(Last.Source, TEXT("Test"));

	FScriptedStore::Get().Answer = EStoreResult::Cancelled;
	ASSERT_TRUE(Packs->Buy(Pack));
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetGems(), 1000 + Pack.Amount);
	EXPECT_EQ(Result, EStoreResult::Cancelled);
	// Diamonds are spent, not owned.
	Store->RestorePurchases();
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetGems(), 1000 + Pack.Amount);
}

TEST_F(MoneyStore, GivesTheChosenOfTwoPacksThatAreSoldAsOneProduct)
{
	Sell(TEXT("diamonds_1"), 0.99f);
	SetSection(TEXT("ShopMicropaymentsConfig"), TEXT(R"({"DiamondsConfig": "small,reduced"})"));
	SetSection(
		TEXT("ShopMicropaymentsDiamonds"), TEXT(R"({"Items": [{"UID": "small", "Amount": 20, "MicroId": "diamonds_1"},
		{"UID": "reduced", "Amount": 55, "MicroId": "diamonds_2", "PromoId": "diamonds_1", "PriceReductionType": "1"}]})"));
	OpenStore();
	UPG2ControllerShopMicropayments& Packs = *GameInstance->GetControllerShopMicropayments();
	int32 Gems = GetProfile()->GetGems();
	for (const int32 Index : {1, 0})
	{
		const FStoreItemData Pack = Packs.GetPacks(SMBT_Diamonds)[Index];
		ASSERT_TRUE(Packs.Buy(Pack));
		Wait(1.0f);
		EXPECT_EQ(GetProfile()->GetGems(), Gems += Pack.Amount);
	}

	const FStoreItemData Reduced = Packs.GetPacks(SMBT_Diamonds)[1];
	const struct
	{
		EStoreResult Answer;
		int32 Amount;
	} Later[] = {{EStoreResult::Cancelled, 20}, {EStoreResult::Failed, 20},
		// He waits for his parents' consent.
		{EStoreResult::Unknown, 55}};
	for (const auto& [Answer, Amount] : Later)
	{
		FScriptedStore::Get().Answer = Answer;
		ASSERT_TRUE(Packs.Buy(Reduced));
		Wait(1.0f);
		FScriptedStore::Get().Approve(Reduced.GetProductId());
		Store->FinishTransactions();
		Wait(1.0f);
		EXPECT_EQ(GetProfile()->GetGems(), Gems += Amount) << static_cast<int32>(Answer);
	}

	FScriptedStore::Get().Answer = EStoreResult::Success;
	ASSERT_TRUE(Packs.Buy(Reduced));
	GameInstance->GetProfilesManager()->ResetProfile(true, true);
	Gems = GetProfile()->GetGems();
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 55) << "He has another profile by now.";
}

TEST_F(MoneyStore, GivesOnceWhenTheGameEndsTooEarly)
{
	const FString Books = FPaths::ProjectSavedDir() + TEXT("Private/PlatformStore.json");
	Sell(TEXT("diamonds_1"), 0.99f);
	OpenStore();
	const auto Restart = [this]
	{
		Game.Stop();
		GameInstance = Game.Start<UPG2GameInstance>();
		Game.Tick(0.5f, 0.1f);
		GameInstance->InitControllers();
		Wait(2.0f);
	};
	const FStoreItemData Pack = GameInstance->GetControllerShopMicropayments()->GetPacks(SMBT_Diamonds)[0];
	GetProfile()->Save();
	Wait(1.0f);
	// The money is gone, and so is the game.
	ASSERT_TRUE(GameInstance->GetControllerShopMicropayments()->Buy(Pack));
	std::string Open;
	ASSERT_TRUE(FFileHelper::LoadFileToUtf8(Open, *Books));
	Restart();
	EXPECT_EQ(GetProfile()->GetGems(), 1000 + Pack.Amount);
	// The diamonds are saved, but the store hasn't heard of it.
	FFileHelper::SaveUtf8ToFile(Open, *Books);
	Restart();
	EXPECT_EQ(GetProfile()->GetGems(), 1000 + Pack.Amount);
	Restart();
	EXPECT_EQ(GetProfile()->GetGems(), 1000 + Pack.Amount);
}

TEST_F(MoneyStore, GivesAgainWhatAProfileThatWasGivenUpHadAlone)
{
	Sell(TEXT("diamonds_1"), 0.99f);
	OpenStore();
	const FStoreItemData Pack = GameInstance->GetControllerShopMicropayments()->GetPacks(SMBT_Diamonds)[0];
	const auto BuyPacks = [&](int32 Count)
	{
		for (; Count > 0; --Count)
		{
			GameInstance->GetControllerShopMicropayments()->Buy(Pack);
			Wait(0.2f);
		}
	};
	// The store remembers only the latest of them.
	BuyPacks(60);
	const TSharedPtr<FJsonObject> Shared = GetProfile()->SerializeToJson();
	BuyPacks(2);
	UPG2PlayerProfile* GivenUp = UPG2PlayerProfile::CreateFromData(GetProfile()->SerializeToJson());
	GetProfile()->LoadFromJson(Shared);
	BuyPacks(5);
	const int32 Before = GetProfile()->GetGems();
	GameInstance->GetProfilesManager()->OnProfileGivenUp.Broadcast(*GivenUp);
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetGems(), Before + 2 * Pack.Amount);
}

TEST_F(MoneyStore, SellsNothingWhereThereIsNone)
{
	OpenStore();
	UPG2ControllerShopMicropayments* Packs = GameInstance->GetControllerShopMicropayments();
	EXPECT_FALSE(Packs->Buy(Packs->GetPacks(SMBT_Diamonds)[0]));
	EXPECT_TEXT(Store->GetProductPrice(TEXT("diamonds_1")), TEXT("0.0"));
	// But coins can be had for diamonds.
	const FStoreItemData Coins = Packs->GetPacks(SMBT_Coins)[0];
	ASSERT_TRUE(Store->BuyWithInGameMoney(Coins));
	EXPECT_EQ(GetProfile()->GetGems(), 1000 - Coins.InGamePriceHard);
	EXPECT_EQ(GetProfile()->GetCoins(), 10000 + Coins.Amount);
}

TEST_F(MoneyStore, FindsTheSmallestPackThatBringsMore)
{
	OpenStore();
	// The dearest ones are shown first.
	GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("StoreConfig"), TEXT("{\"HardCurrencyDisplayOrder\":\"543210\"}"));
	Store->Init(GameInstance);
	UPG2ControllerShopMicropayments* Shelf = GameInstance->GetControllerShopMicropayments();
	TArray<int32> Amounts;
	for (const FStoreItemData& Pack : Shelf->GetPacks(SMBT_Diamonds))
	{
		if (!Pack.IsAds)
			Amounts.Add(Pack.Amount);
	}
	ASSERT_GT(Amounts[0], Amounts.Last());
	Amounts.Sort();
	for (const int32 Amount : Amounts)
		EXPECT_EQ(Shelf->FindSmallestPack(SMBT_Diamonds, Amount - 1)->Amount, Amount);
	EXPECT_EQ(Shelf->FindSmallestPack(SMBT_Diamonds, Amounts[0])->Amount, Amounts[1]);
	EXPECT_FALSE(Shelf->FindSmallestPack(SMBT_Diamonds, Amounts.Last()));
}

TEST_F(MoneyStore, WhoWaitsForAPriceHearsThatThereIsNone)
{
	OpenStore();
	UPG2ControllerShopMicropayments* Packs = GameInstance->GetControllerShopMicropayments();
	Packs->BuyOnceKnown(Packs->GetPacks(SMBT_Diamonds)[0]);
	Wait(1.0f);
	// Nobody is charged later for what he has forgotten.
	Sell(TEXT("diamonds_1"), 0.99f);
	Store->TriggerQuery();
	Wait(2.0f);
	EXPECT_EQ(GetProfile()->GetGems(), 1000);
	EXPECT_EQ(Result, EStoreResult::Unknown);
}

TEST_F(MoneyStore, SubscriptionsRunOut)
{
	Sell(TEXT("sub_a_week"), 2.99f);
	OpenStore();
	EXPECT_FALSE(Store->IsSubscriptionActive(StoreSubscription_A));
	Store->BuySubscriptionByType(StoreSubscription_A_Weekly);
	Wait(1.0f);
	EXPECT_TRUE(Store->IsSubscriptionActive(StoreSubscription_A));
	EXPECT_TRUE(Store->IsSubscriptionActive(StoreSubscription_A_Weekly));
	EXPECT_FALSE(Store->IsSubscriptionActive(StoreSubscription_A_Monthly));
	EXPECT_FALSE(Store->IsSubscriptionActive(StoreSubscription_D));
	UPG2FighterProfile* Newcomer = NewObject<UPG2FighterProfile>();
	Store->GiveClubBoxers(*Newcomer);
	EXPECT_TRUE(Newcomer->HasItem(ECustomizableAppearanceType::ECAT_Body, TEXT("body_10")));
	// Asking for it again doesn't make it longer.
	FClock::Advance(FTimespan::FromDays(6));
	Store->RestorePurchases();
	Wait(1.0f);
	FClock::Advance(FTimespan::FromDays(4));
	EXPECT_FALSE(Store->IsSubscriptionActive(StoreSubscription_A));
}

TEST_F(MoneyStore, VideosBringDiamondsOnlySoOften)
{
	Open();
	UPG2ControllerShopMicropayments* Packs = GameInstance->GetControllerShopMicropayments();
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
	for (int32 Video = 1; Video <= 3; ++Video)
	{
		ASSERT_TRUE(Packs->WatchAd(SMBT_Diamonds));
		Wait(1.0f);
		EXPECT_EQ(GetProfile()->GetGems(), 1000 + 2 * Video);
	}
	EXPECT_FALSE(Packs->WatchAd(SMBT_Diamonds));
	EXPECT_NEAR(static_cast<double>(Packs->GetSecondsUntilAvailable(SMBT_Diamonds)), 86399.0, 5.0);
	FClock::Advance(FTimespan::FromDays(1));
	EXPECT_TRUE(Packs->CanWatchAd(SMBT_Diamonds));
	// Then it turns out that the clock was ahead.
	FClock::Advance(FTimespan::FromDays(-30));
	EXPECT_TRUE(Packs->CanWatchAd(SMBT_Diamonds));
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
	EXPECT_EQ(Packs->GetSecondsUntilAvailable(SMBT_Diamonds), -1) << "nobody knows when there are videos again";
}

TEST_F(MoneyStore, AVideoThatIsAskedForAgainIsSeenAndPaidOnce)
{
	SetSection(TEXT("ShopMicropaymentsConfig"),
		TEXT(R"({"AdsMaxD": 2, "CoinsConfig": "video", "DiamondsConfig": "diamonds_video"})"));
	SetSection(
		TEXT("ShopMicropaymentsCoins"), TEXT(R"({"Items": [{"UID": "video", "Amount": 300, "IsAds": "true"}]})"));
	Open();
	UPG2ControllerShopMicropayments* Packs = GameInstance->GetControllerShopMicropayments();
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Seconds 13"));
	Packs->WatchAd(SMBT_Diamonds);
	Wait(11.0f);
	Packs->WatchAd(SMBT_Diamonds);
	Wait(20.0f);
	EXPECT_EQ(GetProfile()->GetGems(), 1002);
	EXPECT_EQ(GameInstance->GetControllerGameEvents()->SumCountsOfType(EGameEvent::VideoWatched), 1);
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Seconds 0"));
	// The network tells of the reward, but not yet of the end.
	Packs->WatchAd(SMBT_Diamonds);
	UMultiMobileAds::Get()->RewardedVideoAdRewardedDelegate.Broadcast(FString(), 1);
	const int32 Coins = GetProfile()->GetCoins();
	Packs->WatchAd(SMBT_Coins);
	EXPECT_EQ(GetProfile()->GetGems(), 1004);
	EXPECT_EQ(GetProfile()->GetCoins(), Coins);
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetCoins(), Coins + 300);
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
}

TEST(Store, ReadsDates)
{
	const struct
	{
		const TCHAR* Text;
		int64 Seconds;
	} Cases[] = {{TEXT("31-1-2024 10:00:00"), 1706695200}, {TEXT("31-1-2024"), 1706659200}, {TEXT("31-1"), 0},
		{TEXT("99-99-2024 10:00"), 0}, {TEXT(""), 0}};
	for (const auto& Case : Cases)
		EXPECT_EQ(UPG2ControllerStore::ParseDateToUnixTime(Case.Text), Case.Seconds) << FString(Case.Text).ToUtf8();
}

TEST(Store, ReadsPricesAsPeopleWriteThem)
{
	const struct
	{
		const TCHAR* Text;
		const TCHAR* Number;
	} Prices[] = {{TEXT("4,99 \u20ac"), TEXT("4.99")}, {TEXT("R$ 5,90"), TEXT("5.90")}, {TEXT("12,345"), TEXT("12345")},
		{TEXT("1.234,56 \u20ac"), TEXT("1.234.56")}, {TEXT("Rp 15.000"), TEXT("15000")}};
	for (const auto& Price : Prices)
		EXPECT_TEXT(UPG2ControllerShopMicropayments::NormalizePrice(Price.Text), Price.Number);

	const struct
	{
		int32 Percentage;
		float Price;
		const TCHAR* Old;
	} Reductions[] = {{50, 2.1f, TEXT("3.99")}, {50, 2.49f, TEXT("4.99")}, {50, 2.25f, TEXT("4.49")},
		{100, 1500.0f, TEXT("1501")}, {10, 0.1f, TEXT("0.99")}};
	for (const auto& Reduction : Reductions)
		EXPECT_TEXT(
			UPG2ControllerShopMicropayments::GetRoundedOldPrice(Reduction.Percentage, Reduction.Price), Reduction.Old);
}

TEST(Store, PacksAreReadFromRows)
{
	FPG2ConfigRow Row;
	Row.Values = {{TEXT("ResourceUID"), TEXT("old")}, {TEXT("UID"), TEXT("pack")}, {TEXT("MicroId"), TEXT("p1")},
		{TEXT("PromoId"), TEXT("p2")}, {TEXT("Amount"), TEXT("12x")}, {TEXT("PriceReductionType"), TEXT("1")},
		{TEXT("PromoType"), TEXT("3")}, {TEXT("IsMostPopular"), TEXT("true")}, {TEXT("MostPopular"), TEXT("no")},
		{TEXT("PromoPercentage"), TEXT("30, 60")}, {TEXT("ItemsIDsChapter3"), TEXT("a,,b")}};
	const FStoreItemData Pack(Row);
	EXPECT_TEXT(Pack.StoreItemId, TEXT("pack"));
	EXPECT_TEXT(Pack.GetProductId(), TEXT("p2"));
	EXPECT_EQ(Pack.GetAllProductIds().Num(), 2);
	EXPECT_EQ(Pack.Amount, 12);
	EXPECT_EQ(Pack.PromoType, StorePromoType_None);
	EXPECT_FALSE(Pack.IsMostPopular);
	EXPECT_TRUE(Pack.PromoAmountPercentage == TArray<int32>({30, 60}));
	EXPECT_EQ(Pack.GetFullAmount(), 12);
	Row.Values.Add(TEXT("PromoType"), TEXT("2"));
	EXPECT_EQ(FStoreItemData(Row).GetFullAmount(), 19);
	ASSERT_EQ(Pack.ItemsIds.Num(), 10);
	EXPECT_EQ(Pack.ItemsIds[2].ItemUIDs.Num(), 2);
}
