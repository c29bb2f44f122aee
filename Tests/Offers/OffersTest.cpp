#include "Core/Clock.h"
#include "Offers/PG2ControllerOffers.h"

#include "Offers/PG2ControllerDoubleOffer.h"
#include "Offers/PG2ControllerOffersExtraElements.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "Popups/PG2PopupStoreDiscount.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Server/PG2ControllerServer.h"
#include "Store/ShopFixture.h"

namespace
{
class Offers : public FShopFixture
{
protected:
	UPG2ControllerOffers& Get() const { return *GameInstance->GetControllerOffers(); }
	/** The controllers have read their settings when the game began. */
	void OpenWithSettings()
	{
		Open();
		const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
		Get().ReadConfig(Settings);
		GameInstance->GetControllerSpecialOffer()->ReadConfig(Settings);
	}
};
}

TEST_F(Offers, TakeTurnsAtTheirPlaceInTheirTime)
{
	SetSection(
		TEXT("StoreOffersConfig"), TEXT(R"({"pack_a": "OfferA, false, Coins 500", "pack_b": "OfferB, false, XP 20"})"));
	SetSection(TEXT("Seg_TimelinesFeatures"),
		TEXT(R"({"GymTimeline01": "T, 0, 0, 0, OfferA, OfferB, Unknown", "CareerMapTimeline01": "T, 10, 5, 0, OfferA",
			"DailyTasksTimeline01": "T, 0, 0"})"));
	for (const TCHAR* Pack : {TEXT("pack_a"), TEXT("pack_b")})
		FScriptedStore::Get().Products.Add({TEXT("com.tessaryworks.pugnar2.") + FString(Pack), 1.99f, TEXT("USD")});
	OpenWithSettings();
	Store->TriggerQuery();
	Wait(1.0f);
	using enum EOfferTrigger;
	EXPECT_TEXT(Get().GetTimelineOffer(Gym), TEXT("OfferA"));
	EXPECT_TEXT(Get().GetTimelineOffer(Gym), TEXT("OfferB"));
	EXPECT_TEXT(Get().GetTimelineOffer(Gym), TEXT("OfferA"));
	EXPECT_TEXT(Get().GetTimelineOffer(DailyTasks), TEXT(""));
	EXPECT_TEXT(Get().GetTimelineOffer(CareerMap), TEXT(""));

	// Players of another group see other ones.
	SetSection(TEXT("Seg_TimelinesFeatures"), TEXT(R"({"CareerMapTimeline01": "T, 0, 0, 0, OfferB"})"));
	GameInstance->GetControllerSegmentation()->OnGroupChanged.Broadcast();
	EXPECT_TEXT(Get().GetTimelineOffer(CareerMap), TEXT("OfferB"));
	EXPECT_TEXT(Get().GetTimelineOffer(Gym), TEXT(""));
}

TEST_F(Offers, GiveWhatIsInThem)
{
	SetSection(TEXT("StoreOffersConfig"),
		TEXT(R"({"pack_a": "OfferA, false, Coins 500, Item glo_com02_01", "pack_b": "OfferB, true, Coins 500"})"));
	OpenWithSettings();
	EXPECT_TRUE(Get().IsOfferAvailable(TEXT("offera")));
	Get().GrantStoreOfferContents(TEXT("com.tessaryworks.pugnar2.pack_a"));
	EXPECT_EQ(GetProfile()->GetCoins(), 10500);
	EXPECT_TRUE(GetFighter()->HasInventoryItem(TEXT("glo_com02_01")));
	EXPECT_TRUE(GetProfile()->AreAdsRemoved());
	// There is nothing left in it that the player doesn't have.
	EXPECT_FALSE(Get().IsOfferAvailable(TEXT("OfferA")));
	// The store should have it, and hasn't.
	Get().GrantStoreOfferContents(TEXT("pack_b"));
	EXPECT_EQ(GetProfile()->GetCoins(), 11000);
}

TEST_F(Offers, PromiseNoExperienceForBoxersWhomThePlayerHas)
{
	SetSection(TEXT("StoreOffersConfig"),
		TEXT(R"({"pack_a": "OfferA, false, Item body_4, Item body_8, Item body_20, XP 5000"})"));
	OpenWithSettings();
	const int32 Full = Get().GetOfferTotalValue(TEXT("OfferA"));
	GetFighter()->AddInventoryItem(ECustomizableAppearanceType::ECAT_Body, TEXT("body_4"));
	const int32 Promised = Get().GetOfferTotalValue(TEXT("OfferA")), Before = GetFighter()->GetModePoints();
	EXPECT_LT(Promised, Full);
	Get().GrantStoreOfferContents(TEXT("pack_a"));
	EXPECT_EQ(GetFighter()->GetModePoints(), Before + Promised);
}

TEST_F(Offers, KeepAmountsWhereTheGroupHasNone)
{
	SetSection(TEXT("StoreOffersConfig"), TEXT(R"({"pack_a": "OfferA, false, XP 2500, Coins 5, Boost_01 3"})"));
	SetSection(TEXT("SegmentationFeatures"), TEXT(R"({"OfferA": "pack_a,IAP,10,1440,H-72,7,,Boost_02"})"));
	OpenWithSettings();
	EXPECT_TRUE(Get().GetContents(*Get().FindOffer(TEXT("OfferA")))
		== TArray<FString>({TEXT("XP 2500"), TEXT("Coins 7"), TEXT("Boost_02 3")}));
}

TEST_F(Offers, AreSoldWhenTheyBringWhatTheyPromise)
{
	const struct
	{
		const TCHAR* Contents;
		TArray<const TCHAR*> Owned;
		bool bSold;
		const TCHAR* Offer = TEXT("OfferA");
	} Cases[] = {
		{TEXT("Item body_24, XP 0, Diamonds 95"), {}, true},
		{TEXT("Itm body_24, Diamonds 95"), {}, false},
		{TEXT("Item body_240, Diamonds 95"), {}, false},
		{TEXT("Item body_24, Dimonds 95"), {}, false},
		// His shoes may have been sold.
		{TEXT("Item body_24, Diamonds 95"), {TEXT("body_24")}, false},
		{TEXT("Item body_4, Item body_8, Item body_20"), {TEXT("body_4"), TEXT("body_8")}, true},
		{TEXT("Item body_4, Item body_8, Item body_20"), {TEXT("body_4")}, true, TEXT("TripleChampOffer")},
		{TEXT("Item body_4, Item body_8, Item body_20"), {TEXT("body_4"), TEXT("body_8")}, false,
			TEXT("TripleChampOffer")},
	};
	OpenWithSettings();
	for (const auto& Case : Cases)
	{
		SetSection(TEXT("StoreOffersConfig"),
			*FString::Printf(TEXT(R"({"pack_a": "%s, false, %s"})"), Case.Offer, Case.Contents));
		Get().ReadConfig(*GameInstance->GetControllerOnlineSettings());
		for (const TCHAR* Boxer : Case.Owned)
			GetFighter()->AddInventoryItem(ECustomizableAppearanceType::ECAT_Body, Boxer);
		EXPECT_EQ(Get().IsOfferAvailable(Case.Offer), Case.bSold) << FString(Case.Contents).ToUtf8();
		for (const TCHAR* Boxer : Case.Owned)
			GetFighter()->RemoveInventoryItem(ECustomizableAppearanceType::ECAT_Body, Boxer);
	}
}

TEST_F(Offers, DoubleOfferBringsTheBonusThatItShows)
{
	// Only one of them has a product for each level.
	SetSection(TEXT("DoubleOffer"),
		TEXT(R"({"OffersThursday": "Steel, Clay", "Discounts": "1, 2", "steelOfferSkinUID": "body_18",
			"clayOfferSkinUID": "body_19", "steelOfferXP": 50,
			"clayOfferDiscountIds": "clay_double_offer, clay_double_offer_low, clay_double_offer_lowest"})"));
	Open();
	UPG2ControllerDoubleOffer& Double = *GameInstance->GetControllerDoubleOffer();
	EXPECT_EQ(Double.FindDiscountIndex(TEXT("steel"), TEXT("steel_double_offer")), 1);
	EXPECT_EQ(Double.FindDiscountIndex(TEXT("clay"), TEXT("clay_double_offer_lowest")), 2);
	EXPECT_EQ(Double.FindDiscountIndex(TEXT("clay"), TEXT("clay_double_offer")), 0);
	EXPECT_TRUE(Double.BuildOfferInfo(TEXT("steel"), 1).GetRewards() == TArray<FString>({TEXT("XP 60")}));
	// A group may have other amounts, and leaves out those that stay.
	SetSection(TEXT("SegmentationFeatures"), TEXT(R"({"DoubleOffersteel": ",7,,2"})"));
	EXPECT_TRUE(Double.BuildOfferInfo(TEXT("steel"), 0).GetRewards()
		== TArray<FString>({TEXT("Diamonds 7"), TEXT("SilverTicket 2"), TEXT("XP 50")}));
}

TEST_F(Offers, DoubleOfferChangesWhenAskedAndAtMidnight)
{
	// A Thursday.
	SetSection(TEXT("DoubleOffer"),
		TEXT(R"({"OffersThursday": "Steel, Golem", "OffersFriday": "Clown, Djinn", "steelOfferSkinUID": "body_18",
			"golemOfferSkinUID": "body_19", "clownOfferSkinUID": "body_20", "djinnOfferSkinUID": "body_21",
			"LeftOfferIds": "Steel, Clown", "RightOfferIds": "Golem, Djinn", "steelOfferDiamonds": 50})"));
	Open();
	UPG2ControllerDoubleOffer& Double = *GameInstance->GetControllerDoubleOffer();
	ASSERT_TRUE(Double.IsDoubleOfferAvailable());
	EXPECT_TRUE(Double.GetTodayOffers() == TArray<FString>({TEXT("steel"), TEXT("golem")}));
	// The player may pay for others while nobody knows the time.
	SetSection(TEXT("KELP_Configurations"), TEXT(R"({"Address_PROD": "localhost"})"));
	GameInstance->GetControllerServer()->Init(GameInstance);
	Double.Reroll(true, false);
	GameInstance->GetControllerServer()->Shutdown();
	EXPECT_TRUE(Double.GetTodayOffers() == TArray<FString>({TEXT("clown"), TEXT("golem")}));
	FClock::Advance(FTimespan::FromSeconds(Double.GetSecondsToDayEnd()));
	EXPECT_TRUE(Double.GetTodayOffers() == TArray<FString>({TEXT("clown"), TEXT("djinn")}));

	Double.GrantOffer(TEXT("steel"), 0);
	EXPECT_EQ(GetProfile()->GetGems(), 1050);
	EXPECT_TRUE(GetFighter()->HasInventoryItem(TEXT("body_18")));
	Double.Reroll(true, false);
	EXPECT_TEXT(Double.GetTodayOffers()[0], TEXT("clown")) << "there is no other";
	for (int32 Paid = 0; Paid < 12; ++Paid)
	{
		const FString Before = Double.GetTodayOffers()[1];
		Double.RerollRandomSide();
		EXPECT_NE(Double.GetTodayOffers()[1], Before) << "only the right side has another one";
	}
}

TEST_F(Offers, SpecialOfferRunsBetweenItsTimes)
{
	FClock::SetUtcOffset(FTimespan::FromHours(5));
	GetProfile()->ResetToNewPlayer();
	SetSection(TEXT("AllResources"), TEXT(R"({"SpecialOffersListCount": 1, "SpecialOffersList_00": "Specials"})"));
	SetSection(TEXT("Specials"), TEXT(R"({"SpecialOffersList": "Past,,Now,Next"})"));
	SetSection(
		TEXT("Past"), TEXT(R"({"ItemUID": "glo_com02_01", "StartTime": "1-1-2026 00:00:00", "EndTime": "2-1-2026"})"));
	SetSection(TEXT("Now"), TEXT(R"({"ItemUID": "glo_com02_01", "StartTime": "31-12-2026", "EndTime": "2-1-2027"})"));
	SetSection(TEXT("Next"), TEXT(R"({"ItemUID": "glo_com02_01", "StartTime": "2-1-2027", "EndTime": "3-1-2027"})"));
	OpenWithSettings();
	const UPG2ControllerSpecialOffer& Special = *GameInstance->GetControllerSpecialOffer();
	ASSERT_TRUE(Special.GetActiveOffer());
	EXPECT_EQ(Special.GetActiveOffer()->TryOutNumber, 1);
	EXPECT_TRUE(Special.HasActiveOffer());
	EXPECT_EQ(Special.GetSecondsLeft(), 31 * 3600 - 2) << "until midnight where the player is";
	Shop->BuyItem(Items->FindItem(TEXT("glo_com02_01")));
	EXPECT_FALSE(Special.HasActiveOffer());
	FClock::Advance(FTimespan::FromSeconds(static_cast<double>(Special.GetSecondsLeft())));
	EXPECT_FALSE(Special.GetActiveOffer()) << "one has just ended, and the next one hasn't begun";
	FClock::Advance(FTimespan::FromSeconds(1));
	EXPECT_EQ(Special.GetSecondsLeft(), 86399);
	FClock::Advance(FTimespan::FromDays(3));
	EXPECT_FALSE(Special.GetActiveOffer());
}

TEST_F(Offers, DiscountsHoldForTheirGroups)
{
	SetSection(TEXT("OffersDiscounts"),
		TEXT(R"({"Enabled": true, "GlobalEnabled": true, "Offers2": "Pack, Other", "Global": "Never",
			"PriceReductionPercentageOffers2": 30, "PriceReductionPercentageGlobal": 10})"));
	Open();
	const UPG2ControllerOffersExtraElements& Discounts = *GameInstance->GetControllerOffersExtraElements();
	const struct
	{
		const TCHAR* Offer;
		const TCHAR* Group;
		int32 Percentage;
	} Cases[] = {{TEXT("pack"), TEXT("Offers2"), 30}, {TEXT("Any"), TEXT("Global"), 10}, {TEXT("Never"), TEXT(""), 0}};
	for (const auto& Case : Cases)
	{
		FString Group;
		EXPECT_EQ(Discounts.FindDiscountGroup(Case.Offer, Group), *Case.Group != 0);
		EXPECT_TEXT(Group, Case.Group);
		EXPECT_EQ(Discounts.GetPriceReductionPercentage(Case.Offer, Group), Case.Percentage);
	}
}

TEST(OfferPrices, WereHigherBefore)
{
	const struct
	{
		const TCHAR* Now;
		int32 Percent;
		const TCHAR* Before;
	} Cases[] = {{TEXT("$4.99"), 50, TEXT("$9.99")}, {TEXT("4,99 €"), 50, TEXT("9.99 €")},
		{TEXT("$1.49"), 50, TEXT("$2.99")}, {TEXT("2.00"), 20, TEXT("2.49")}, {TEXT("5.00"), 0, TEXT("5.00")},
		{TEXT("$1,299.00"), 50, TEXT("$2597.99")}, {TEXT("12,900"), 50, TEXT("25799.99")},
		{TEXT("free"), 50, TEXT("free")}, {TEXT(""), 50, TEXT("")}};
	for (const auto& Case : Cases)
		EXPECT_TEXT(UPG2ControllerOffersExtraElements::GetPriceBeforeDiscount(Case.Now, Case.Percent), Case.Before);
}

TEST(OfferPrices, ADiscountIsNewWhenAnyOfItIsGreater)
{
	const struct
	{
		const TCHAR* Current;
		const TCHAR* Seen;
		bool bNewer;
	} Cases[] = {{TEXT("1,5"), TEXT("2,3"), true}, {TEXT("3"), TEXT("3"), false}, {TEXT("4"), TEXT(""), false},
		{TEXT(" 4 "), TEXT("3"), true}, {TEXT("word,4"), TEXT("1,5"), false}, {TEXT("1, ,3"), TEXT("1,2,3"), false}};
	for (const auto& Case : Cases)
		EXPECT_EQ(UPG2PopupStoreDiscount::IsDiscountNewer(Case.Current, Case.Seen), Case.bNewer);
}
