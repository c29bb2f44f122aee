#include "Core/Clock.h"
#include "Core/Json/JsonObject.h"
#include "Marketing/GameEvents.h"
#include "Profile/PG2PlayerProfile.h"

#include "Support/Test.h"

namespace
{
/** A profile, and a clock that only the test moves. */
class PlayerProfile : public testing::Test
{
protected:
	static constexpr int64 Now = 1'600'000'000;

	UPG2PlayerProfile* Profile = NewObject<UPG2PlayerProfile>();

	PlayerProfile() { FClock::Stop(FDateTime::FromUnixTimestamp(Now)); }
	~PlayerProfile() override { FClock::Restart(); }

	static void Wait(int64 Seconds) { FClock::Advance(FTimespan::FromSeconds(static_cast<double>(Seconds))); }
};
}

TEST_F(PlayerProfile, NobodyMakesOrLosesMoneyAtTheLimits)
{
	Profile->AddCoins(20);
	EXPECT_FALSE(Profile->SpendCoins(21));
	EXPECT_FALSE(Profile->SpendCoins(-5));
	EXPECT_TRUE(Profile->SpendCoins(0));
	EXPECT_EQ(Profile->GetCoins(), 20);

	Profile->AddCoins(-50);
	EXPECT_EQ(Profile->GetCoins(), 0);
	EXPECT_EQ(Profile->SerializeToJson()->GetIntegerField(TEXT("tce")), 0);

	Profile->AddGems(MAX_int32);
	Profile->AddGems(MAX_int32);
	EXPECT_EQ(Profile->GetGems(), MAX_int32);
	Profile->AddGems(MIN_int32);
	EXPECT_EQ(Profile->GetGems(), 0);

	Profile->AddStandUpTickets(2);
	Profile->AddStandUpTickets(-3);
	EXPECT_EQ(Profile->GetStandUpTickets(), 0);
	Profile->AddVipPoints(-1);
	EXPECT_EQ(Profile->GetVipPoints(), 0);
}

TEST_F(PlayerProfile, TellsOnlyOfWhatWasReallyAdded)
{
	TArray<int32> Amounts;
	Profile->OnPurseEvent.AddLambda(
		[&Amounts](EGameEvent Event, int32 Amount)
		{
			EXPECT_EQ(Event, EGameEvent::CoinsAdded);
			Amounts.Add(Amount);
		});
	Profile->AddCoins(20, true);
	Profile->AddCoins(5);
	Profile->AddCoins(-50, true);
	EXPECT_EQ(Amounts, TArray<int32>({20, -25}));
}

TEST_F(PlayerProfile, ConditionStaysBetweenNothingAndItsMaximum)
{
	Profile->SetCurrentCondition(2);
	Profile->RefillCondition(5);
	EXPECT_EQ(Profile->GetCondition(), 3);
	Profile->RefillCondition(-9);
	EXPECT_EQ(Profile->GetCondition(), 0);
}

TEST_F(PlayerProfile, UnlimitedEnergyIsProlongedWhileItRuns)
{
	EXPECT_FALSE(Profile->AddEnergyUnlimitedTime(0, false, false));
	EXPECT_TRUE(Profile->AddEnergyUnlimitedTime(2, false, false));
	Wait(3600);
	EXPECT_TRUE(Profile->AddEnergyUnlimitedTime(1, false, true));
	EXPECT_EQ(Profile->GetEnergyUnlimitedSecondsLeft(), 3660);
	EXPECT_TRUE(Profile->IsEnergyUnlimitedTimeActive());

	Wait(10000);
	EXPECT_FALSE(Profile->IsEnergyUnlimitedTimeActive());
	EXPECT_TRUE(Profile->AddEnergyUnlimitedTime(1, false, false));
	EXPECT_EQ(Profile->GetEnergyUnlimitedSecondsLeft(), 3600);
}

TEST_F(PlayerProfile, WhatLastsAnHourEndsInAnHourAlsoWhenTheClockWasAhead)
{
	constexpr int64 Year = 365 * 86400;
	const FString Offer = TEXT("offer");
	const auto GetSecondsLeft = [&]
	{
		return TArray<int64>{Profile->GetEnergyUnlimitedSecondsLeft(), Profile->GetOfferSecondsLeft(Offer),
			Profile->GetSubscriptionBonusRemaining(0)};
	};
	Wait(Year);
	Profile->AddEnergyUnlimitedTime(1, false, false);
	Profile->StartOffer(Offer);
	Profile->StartOfferTimer(Offer, 1);
	Profile->SetSubscriptionBonus(0, true, 50, 60);
	Profile->StartSubscriptionBonusWindow();

	Wait(-Year);
	EXPECT_EQ(GetSecondsLeft(), TArray<int64>({3600, 3600, 3600}));
	Wait(600);
	EXPECT_EQ(GetSecondsLeft(), TArray<int64>({3000, 3000, 3000}));
	// It was the present clock that was wrong.
	Wait(Year);
	EXPECT_EQ(GetSecondsLeft(), TArray<int64>({3000, 3000, 3000}));
}

TEST_F(PlayerProfile, CountsOwnedCards)
{
	Profile->SetOwnedItemCount(TEXT("a"), 3);
	Profile->SetOwnedItemCount(TEXT("bronze1"), 5000);
	Profile->AddOwnedItemCount(TEXT("bronze2"), 2);
	Profile->AddOwnedItemCount(TEXT("Silver"), MAX_int32);
	Profile->AddOwnedItemCount(TEXT("Silver"), MAX_int32);
	EXPECT_EQ(Profile->GetOwnedItemCount(TEXT("a")), 0);
	EXPECT_EQ(Profile->GetOwnedItemCount(TEXT("BRONZE1")), 999);
	EXPECT_EQ(Profile->GetOwnedItemCount(TEXT("Silver")), 31999);

	Profile->RemoveOwnedItemsOfKind(TEXT("Bronze"));
	EXPECT_EQ(Profile->GetOwnedItemKeys(), TArray<FString>({TEXT("Silver")}));
	Profile->SetOwnedItemCount(TEXT("Silver"), 0);
	EXPECT_TRUE(Profile->GetOwnedItemKeys().IsEmpty());
}

TEST_F(PlayerProfile, OffersRunAndEnd)
{
	const FString Short = TEXT("short"), Long = TEXT("long"), Never = TEXT("never");
	EXPECT_EQ(Profile->GetOfferSecondsLeft(Short), -1);
	for (const FString& Offer : {Short, Long})
		Profile->StartOffer(Offer);
	Profile->StartOfferTimer(Short, 1);
	Profile->StartOfferTimer(Long, 2);
	Profile->StartOfferTimer(Long, 9);
	EXPECT_TRUE(Profile->HasOfferStarted(Short));
	EXPECT_EQ(Profile->ExpireOffers(), Short);

	Wait(3600);
	Profile->StartOffer(Short);
	EXPECT_EQ(Profile->GetOfferSecondsLeft(Short), 0);
	EXPECT_EQ(Profile->ExpireOffers(), Long);
	EXPECT_TRUE(Profile->HasOfferStarted(Short));
	EXPECT_FALSE(Profile->IsOfferExcluded(Short));

	Profile->FinishOffer(Long);
	Profile->FinishOffer(Never);
	EXPECT_EQ(Profile->GetOfferSecondsLeft(Long), 0);
	EXPECT_TRUE(Profile->IsOfferExcluded(Never));
	EXPECT_FALSE(Profile->HasOfferStarted(Never));
	EXPECT_TRUE(Profile->ExpireOffers().IsEmpty());

	Profile->SetOfferPurchase(Short, 60);
	EXPECT_TRUE(Profile->IsOfferPurchaseValid(Short));
	Wait(61);
	EXPECT_FALSE(Profile->IsOfferPurchaseValid(Short));
}

TEST_F(PlayerProfile, SubscriptionsGiveOnceADay)
{
	Profile->GetSubscriptions().Add(TEXT("vip"));
	Profile->GetSubscriptions().Add(TEXT(""));
	int32 Granted = 0;
	const auto Grant = [&Granted](const FString&, const FPurchaseRecord&) { ++Granted; };
	Profile->UpdateSubscriptions(Grant);
	Profile->UpdateSubscriptions(Grant);
	EXPECT_EQ(Granted, 1);
	Wait(86400);
	Profile->UpdateSubscriptions(Grant);
	EXPECT_EQ(Granted, 2);
}

TEST_F(PlayerProfile, ASubscriptionBonusIsFixedOnceItsWindowIsOpen)
{
	Profile->SetSubscriptionBonus(1, true, 50, 10);
	Profile->StartSubscriptionBonusWindow();
	Profile->SetSubscriptionBonus(1, false, 9000, 10);
	Wait(60);
	Profile->StartSubscriptionBonusWindow();
	EXPECT_EQ(Profile->GetSubscriptionBonusAmount(1), 50);
	EXPECT_TRUE(Profile->IsSubscriptionBonusHardCurrency(1));
	EXPECT_EQ(Profile->GetSubscriptionBonusRemaining(1), 540);
	EXPECT_EQ(Profile->GetSubscriptionBonusAmount(3), 0);
}

TEST_F(PlayerProfile, BoxingNightListsGrowAsNeeded)
{
	Profile->SetBoxingNightResult(3, 7);
	Profile->SetBoxingNightResult(-1, 7);
	Profile->SetBoxingNightResult(MAX_int32, 7);
	EXPECT_EQ(Profile->GetBoxingNightResult(3), 7);
	EXPECT_EQ(Profile->GetBoxingNightResult(0), 0);
	EXPECT_EQ(Profile->GetBoxingNightResult(4), 0);
	EXPECT_EQ(Profile->GetBoxingNightResult(-1), 0);
}

TEST_F(PlayerProfile, BoxingPassKnowsItsLevelsAndRewards)
{
	FBoxingPassState& Pass = Profile->GetBoxingPass();
	Pass.LevelCount = 5;
	Pass.PointsPerLevel = 100;
	Pass.bUseDefaultRewards = true;
	Pass.DefaultPremiumReward = TEXT("XP 1");
	Profile->ParseBoxingPassLevelPoints(TEXT("3-4 250,5-900 7,x,9"));
	const int32 Expected[] = {100, 100, 250, 250, 7, 100};
	for (int32 Level = 1; Level <= 6; ++Level)
		EXPECT_EQ(Profile->GetBoxingPassLevelPoints(Level), Expected[Level - 1]) << Level;

	// A second load must not add to the first.
	for (int32 Load = 0; Load < 2; ++Load)
		Profile->LoadBoxingPassRewards(
			[](int32 Level) { return FString(Level == 1 ? TEXT("Coins 5,Gems 1") : TEXT("Coins 9")); });
	EXPECT_EQ(Pass.FreeRewards.Num(), 5);
	EXPECT_EQ(Pass.PremiumRewards[0], TEXT("Gems 1"));
	EXPECT_EQ(Pass.PremiumRewards[1], TEXT("XP 1"));
	EXPECT_TRUE(Profile->IsBoxingPassLoaded());

	Profile->SetBoxingPassRewardClaimed(3, true);
	EXPECT_TRUE(Profile->IsBoxingPassRewardClaimed(3, true));
	EXPECT_FALSE(Profile->IsBoxingPassRewardClaimed(3, false));
	Profile->ResetBoxingPass();
	EXPECT_FALSE(Profile->IsBoxingPassRewardClaimed(3, true));
}

TEST_F(PlayerProfile, ProgressEarnsATier)
{
	const struct
	{
		int32 Added;
		int32 Tier;
	} Steps[] = {{0, 0}, {1, 1}, {8124, 1}, {1, 2}, {24374, 2}, {1, 3}, {MAX_int32, 3}};
	for (const auto& Step : Steps)
	{
		Profile->AddProgressPoints(Step.Added);
		EXPECT_EQ(Profile->GetProgressTier(), Step.Tier);
	}
}

TEST_F(PlayerProfile, AWinStreakThatEndsIsRemembered)
{
	Profile->SetWinStreak(4);
	Profile->SetWinStreak(0);
	Profile->SetWinStreak(0);
	EXPECT_EQ(Profile->GetLostWinStreak(), 4);
	EXPECT_EQ(Profile->GetWinStreakChangeTime(), Now);
}
