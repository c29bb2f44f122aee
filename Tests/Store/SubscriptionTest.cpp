#include "Core/Clock.h"
#include "Offers/PG2ControllerDoubleOffer.h"
#include "Offers/PG2ControllerOffers.h"
#include "Store/PG2StoreSubscriptions.h"
#include "Store/ShopFixture.h"

namespace
{
/** Two plans, and a bonus for those who take the monthly one within an hour. */
class Subscription : public FShopFixture
{
protected:
	void SetUp() override
	{
		FShopFixture::SetUp();
		for (const TCHAR* Product : {TEXT("sub_a_week"), TEXT("sub_a_month"), TEXT("metal_golem_pack_double_offer")})
			FScriptedStore::Get().Products.Add(
				{TEXT("com.tessaryworks.pugnar2.") + FString(Product), 9.99f, TEXT("USD")});
		SetSection(
			TEXT("SubscriptionBonus_Weekly"), TEXT(R"({"Active": "True", "RewardAmount": 7, "DurationMinutes": 60})"));
		SetSection(TEXT("SubscriptionBonus_Monthly"),
			TEXT(R"({"Active": "true", "Currency": "hc", "RewardAmount": 30, "DurationMinutes": 60})"));
		SetSection(TEXT("SubscriptionBonus_Yearly"), TEXT("{}"));
		Open();
		Store->TriggerQuery();
		Wait(1.0f);
		Store->OpenSubscriptionBonus();
	}
	void Buy(int32 Type)
	{
		Store->BuySubscriptionByType(Type);
		Wait(1.0f);
	}
	bool Claim(bool bNewMember = false)
	{
		return Store->ClaimSubscriptionReward(StoreSubscription_A, {TEXT("Diamonds 5")}, bNewMember);
	}
	void WaitHours(int32 Hours) { FClock::Advance(FTimespan::FromHours(Hours)); }
};
}

TEST_F(Subscription, GivesItsBonusOnceAndInTime)
{
	EXPECT_EQ(Store->GetSubscriptionBonus(0), 0) << "only \"true\" is true";
	EXPECT_EQ(Store->GetSubscriptionBonus(1), 30);
	const int32 Gems = GetProfile()->GetGems();
	Buy(StoreSubscription_A_Monthly);
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 30);
	EXPECT_TRUE(Store->IsSubscriptionActive(StoreSubscription_A));
	EXPECT_TEXT(GetProfile()->FindNamedValue(TEXT("A")), TEXT("Monthly"));
	Buy(StoreSubscription_A_Monthly);
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 30);
	Store->RestorePurchases();
	Wait(1.0f);
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 30);
}

TEST_F(Subscription, MayCostLessAtFirst)
{
	int32 Months = 7;
	EXPECT_TEXT(Store->GetIntroductoryPrice(StoreSubscription_A_Monthly, Months), TEXT(""));
	EXPECT_EQ(Months, 0);
	FScriptedStore::Get().Products[1].IntroductoryPrice = 2.5f;
	FScriptedStore::Get().Products[1].IntroductoryPeriods = 3;
	Store->TriggerQuery();
	Wait(1.0f);
	EXPECT_TEXT(Store->GetIntroductoryPrice(StoreSubscription_A_Monthly, Months), TEXT("$2.50"));
	EXPECT_EQ(Months, 3);
	EXPECT_TEXT(Store->GetSubscriptionPrice(StoreSubscription_A_Monthly), TEXT("$9.99"));
}

TEST_F(Subscription, ComesTooLateForTheBonus)
{
	WaitHours(2);
	const int32 Gems = GetProfile()->GetGems();
	Buy(StoreSubscription_A_Monthly);
	EXPECT_EQ(GetProfile()->GetGems(), Gems);
}

TEST_F(Subscription, GivesMembersSomethingOnceADay)
{
	EXPECT_FALSE(Claim()) << "not a member";
	Buy(StoreSubscription_A_Weekly);
	const int32 Gems = GetProfile()->GetGems();
	EXPECT_TRUE(Claim(true));
	EXPECT_FALSE(Claim());
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 5);
	WaitHours(24);
	EXPECT_TRUE(Claim());
	EXPECT_FALSE(Claim());
	EXPECT_EQ(GetProfile()->GetGems(), Gems + 10);
	EXPECT_EQ(GetProfile()->GetSubscriptionClaimCount(TEXT("A")), 2);
	WaitHours(24 * 10);
	EXPECT_FALSE(Claim()) << "the week is over, and long enough ago";
}

TEST_F(Subscription, GivesNothingTwiceForAClockThatGoesToAndFro)
{
	Buy(StoreSubscription_A_Monthly);
	int32 Claims = 0;
	for (const int32 Days : {0, 1, -1, 1, -1})
	{
		WaitHours(24 * Days);
		Claims += Claim();
	}
	EXPECT_EQ(Claims, 2);
	WaitHours(48);
	EXPECT_TRUE(Claim());
}

TEST_F(Subscription, TwoBoxersCanBeBoughtAtOnce)
{
	const UPG2ControllerDoubleOffer* Offers = GameInstance->GetControllerDoubleOffer();
	const FDoubleOfferPairInfo Pair = Offers->FindPair(TEXT("metal"), TEXT("golem"));
	ASSERT_TRUE(Store->ContainsProductId(Pair.PairId));
	Store->Trigger(Pair.PairId);
	Wait(1.0f);
	for (const FString& Name : {Pair.LeftOfferName, Pair.RightOfferName})
		EXPECT_TRUE(
			GetFighter()->HasItem(ECustomizableAppearanceType::ECAT_Body, Offers->BuildOfferInfo(Name, 0).SkinUID));
}

TEST_F(Subscription, EndlessConditionIsOfferedToThoseWithoutIt)
{
	const UPG2ControllerOffers& Offers = *GameInstance->GetControllerOffers();
	FScriptedStore::Get().Products.Add({TEXT("com.tessaryworks.pugnar2.sub_micro_month"), 4.99f, TEXT("USD")});
	Store->TriggerQuery();
	Wait(1.0f);
	EXPECT_TRUE(Offers.IsOfferAvailable(TEXT("MicroSubscriptionOffer")));
	FPurchaseRecord& Record =
		GetProfile()->GetSubscriptions().FindOrAdd(TEXT("com.tessaryworks.pugnar2.sub_micro_old"));
	Record.bValid = true;
	Record.ValidUntil = Store->GetServerTimestamp() + 60;
	EXPECT_FALSE(Offers.IsOfferAvailable(TEXT("MicroSubscriptionOffer"))) << "from an older plan";
}
