#include "Core/Clock.h"
#include "Core/Console.h"
#include "Object/StrongObjectPtr.h"
#include "Offers/PG2ControllerOffers.h"
#include "OfferScreens/PG2OfferBaseParametric.h"
#include "OfferScreens/PG2OfferSale.h"
#include "Store/ShopFixture.h"

namespace
{
/** One offer for money, and one for videos. */
class OfferSale : public FShopFixture
{
protected:
	TArray<FString> Decisions;
	TStrongObjectPtr<UPG2OfferSale> Sale;

	void SetUp() override
	{
		FShopFixture::SetUp();
		FScriptedStore::Get().Products = {{TEXT("com.tessaryworks.pugnar2.offer_test"), 4.99f, TEXT("USD")}};
		SetSection(TEXT("StoreOffersConfig"),
			TEXT(R"({"offer_test": "TestOffer, false, Item body_24, Diamonds 95, Coins 500, Coins 0",
			"offer_videos": "VideoOffer, false, Diamonds 5"})"));
		SetSection(TEXT("SegmentationFeatures"),
			TEXT(R"({"TestOffer": "offer_test,IAP,10,1440,70", "VideoOffer": "offer_videos,RV,2,60"})"));
		Open();
		// It has read its settings when the game began.
		GameInstance->GetControllerOffers()->Init(GameInstance);
		Store->TriggerQuery();
		Wait(1.0f);
	}
	void TearDown() override
	{
		Sale.Reset();
		IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
		FShopFixture::TearDown();
	}

	void Sell(const TCHAR* Name)
	{
		Sale.Reset(UPG2OfferSale::Create(GameInstance, Name));
		Sale->OnSold.AddLambda([this](const TCHAR* Decision) { Decisions.Add(Decision); });
	}
};
}

TEST_F(OfferSale, GivesOnceWhatWasPaidFor)
{
	const int32 Gems = GetProfile()->GetGems(), Coins = GetProfile()->GetCoins();
	Sell(TEXT("TestOffer"));
	ASSERT_TRUE(Sale->CanBuy());
	Sale->Buy();
	Sale->Buy();
	EXPECT_TRUE(Sale->IsBusy());
	EXPECT_EQ(GetProfile()->GetGems(), Gems) << "not before the store has the money";
	Store->OnPurchaseResult.Broadcast(EStoreResult::Success, {TEXT("offer_test2")}, false);
	EXPECT_TRUE(Sale->IsBusy()) << "That was another offer.";
	Wait(1.0f);
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 70) << "the settings know better";
	EXPECT_EQ(GetProfile()->GetCoins(), Coins + 500);
	EXPECT_TRUE(GetFighter()->HasInventoryItem(TEXT("body_24")));
	EXPECT_EQ(Decisions, TArray<FString>{TEXT("Buy")});

	FScriptedStore::Get().Answer = EStoreResult::Cancelled;
	Sale->Buy();
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 70);
	EXPECT_FALSE(Sale->IsBusy());
	EXPECT_EQ(Decisions.Num(), 1);
}

TEST_F(OfferSale, GivesWhatItShowsWhateverElseIsSoldAsThatProduct)
{
	SetSection(TEXT("StoreOffersConfig"),
		TEXT(
			R"({"offer_test": "TestOffer, false, Diamonds 95", "offer_other": "OtherOffer, false, Coins 300, GoldTicket"})"));
	SetSection(TEXT("SegmentationFeatures"), TEXT(R"({"OtherOffer": "offer_test,IAP,10,1440,500"})"));
	GameInstance->GetControllerOffers()->ReadConfig(*GameInstance->GetControllerOnlineSettings());
	const int32 Gems = GetProfile()->GetGems(), Coins = GetProfile()->GetCoins();
	Sell(TEXT("OtherOffer"));
	EXPECT_EQ(Sale->GetRewards(), (TArray<FString>{TEXT("Coins 500"), TEXT("GoldTicket")}));
	Sale->Buy();
	SetSection(TEXT("SegmentationFeatures"), TEXT(R"({"OtherOffer": "offer_test,IAP,10,1440,1"})"));
	Wait(1.0f);
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetGems(), Gems);
	EXPECT_EQ(GetProfile()->GetCoins(), Coins + 500);
}

TEST_F(OfferSale, VideosCountUntilTheirTimeIsOver)
{
	const int32 Gems = GetProfile()->GetGems();
	Sell(TEXT("VideoOffer"));
	EXPECT_FALSE(Sale->CanBuy());
	EXPECT_FALSE(Sale->CanWatchVideo()) << "there are none";
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
	const auto Watch = [&]
	{
		Sale->WatchVideo();
		Wait(0.5f);
		// Its reward comes once it is closed.
		Wait(0.5f);
	};
	Watch();
	EXPECT_EQ(Sale->GetAdCounter(), 1);
	FClock::Advance(FTimespan::FromSeconds(3700.0));
	Sell(TEXT("VideoOffer"));
	EXPECT_EQ(Sale->GetAdCounter(), 0);
	Watch();
	EXPECT_EQ(GetProfile()->GetGems(), Gems);
	// Their time ends while he watches the last one.
	Sale->WatchVideo();
	FClock::Advance(FTimespan::FromSeconds(3700.0));
	Sale->RefreshVideos();
	Wait(0.5f);
	Wait(0.5f);
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 5);
	EXPECT_EQ(Decisions, TArray<FString>{TEXT("BuyForRV")});
	EXPECT_EQ(Sale->GetAdCounter(), 0);
}

TEST_F(OfferSale, WithoutWidgetsReadsTheWayOfPaymentInAnyCase)
{
	SetSection(TEXT("SegmentationFeatures"), TEXT(R"({"VideoOffer": "offer_videos,rv,2,60"})"));
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
	EXPECT_TRUE(UPG2OfferSale::IsVideoReady(*GameInstance, TEXT("VideoOffer"))) << "It has no widget.";
	Sell(TEXT("VideoOffer"));
	EXPECT_FALSE(Sale->IsForVideos());
}

TEST(OfferParametric, ReadsItsDescription)
{
	using F = UPG2OfferBaseParametric;
	EXPECT_EQ(F::GetVisualOfferName(TEXT("KostrovOffer_d1")), TEXT("KostrovOffer"));
	EXPECT_EQ(F::GetVisualOfferName(TEXT("KostrovOffer")), TEXT("KostrovOffer"));
	const TMap<FString, FString> Visuals =
		F::ParseVisuals({TEXT("bg-IT_a-b@r=15"), TEXT("nothing"), TEXT("title-KEY")});
	EXPECT_EQ(Visuals.Num(), 2);
	EXPECT_EQ(Visuals.FindRef(TEXT("bg")), TEXT("IT_a-b@r=15"));
	EXPECT_EQ(UPG2ControllerOffers::ParseContents({TEXT("IAP"), TEXT("Diamonds 5"), TEXT("Coins 0"), TEXT("Coins many"),
				  TEXT("Luck 7"), TEXT("Boost_01 2"), TEXT("Item body_3")}),
		(TArray<FString>{TEXT("Diamonds 5"), TEXT("Boost_01 2"), TEXT("Item body_3")}));
	EXPECT_EQ(F::FormatXPText(999), TEXT("+999 XP"));
	EXPECT_EQ(F::FormatXPText(20000), TEXT("+20,000 XP"));
	EXPECT_EQ(F::FormatXPText(1005), TEXT("+1,005 XP"));
	EXPECT_EQ(F::FormatXPText(1234567), TEXT("+1234,567 XP"));
}
