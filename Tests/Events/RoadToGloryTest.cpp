#include "Core/Clock.h"
#include "Events/EventOffers.h"
#include "Events/EventsFixture.h"
#include "Events/PG2ControllerRoadToGlory.h"

namespace
{
class RoadToGlory : public FEventsFixture
{
protected:
	UPG2ControllerRoadToGlory* Road = nullptr;
	TArray<FString> Reports;

	void SetUp() override
	{
		FEventsFixture::SetUp();
		SetSection(TEXT("RoadToGlory"), TEXT(R"({"Enabled": true, "EventsCount": 3, "FightRiskReward2": "1,3",
			"Event1": "null,Max,01/02/2026 00:00,01/04/2026 00:00",
			"Event2": "Leo,Rex,01/03/2026 00:00,03/03/2026 12:00", "Event3": "Ida,Eve,09/03/2026 00:00,10/03/2026 00:00",
			"DifficultyBracketsCount": 3, "DifficultyBracket1": 100, "DifficultyBracket2": 150,
			"DifficultyBracket3": 200})"));
		SetSection(TEXT("RoadToGloryRewards"),
			TEXT(R"({"RewardsCount": 7, "RewardsTreshold2": "Coins 7, boxerdiscount 2, Diamonds 4"})"));
		SetSection(TEXT("RoadToGlory_Rex"), TEXT(R"({"Boxer_Name": "Rex's men", "BoxerOfferBase": "Rex",
			"Boxer_Profile_db2_0": "30,30,30,30", "LeftBoxer_Profile_db2_1": "45,45,45,45"})"));
		Start();
		SetStats(20);
		Road = GameInstance->GetControllerRoadToGlory();
		Road->OnReport.AddLambda([this](const FString& Name, const auto&) { Reports.Add(Name); });
	}
	void TearDown() override
	{
		FEventOffers::IsOwned = nullptr;
		FEventsFixture::TearDown();
	}
};
}

TEST_F(RoadToGlory, SidesKeepTheirOwnPoints)
{
	EXPECT_EQ(Road->GetSecondsLeft(), 2 * 86400);
	EXPECT_FALSE(Road->IsAvailable());
	Road->SelectTeam(true);
	EXPECT_TRUE(Road->IsAvailable());
	EXPECT_TEXT(Road->GetBoxerChosen(), "Rex");
	Road->AddPoints(12);
	Road->SelectTeam(false);
	EXPECT_EQ(Road->GetCurrentPoints(), 0);
	EXPECT_EQ(Reports, TArray<FString>({TEXT("rtg_team_select"), TEXT("rtg_team_change")}));
	EXPECT_TEXT(Road->MakeRTGKey(), "RTG_Rex_Leo_01/03/2026 00:00");
	// Another version of the game may open the profile, and would pay everything again.
	EXPECT_TEXT(Profile->GetRoadToGloryData().Get(TEXT("RewardsCount")), "7");
	EXPECT_TEXT(Profile->GetRoadToGloryData().Get(TEXT("RewardCliamRight7")), "0");

	// Winning makes the next fight harder, and whoever owns a boxer gets twice the points.
	Road->StartFight(2);
	EXPECT_TRUE(Road->IsFightPaid(2));
	Road->OnFightWon();
	EXPECT_EQ(Road->GetCurrentPoints(), 3);
	EXPECT_EQ(Road->GetCurrentFightDifficulty(), 1);
	EXPECT_FALSE(Road->IsFightPaid(2));
	FEventOffers::IsOwned = [](const FString& Offer) { return Offer == TEXT("Rex"); };
	Road->OnFightWon();
	EXPECT_EQ(Road->GetCurrentPoints(), 9);
	Road->AddPoints(100);
	EXPECT_EQ(Road->GetCurrentPoints(), 35);
	Road->StartFight(4);
	Road->OnFightWon();
	EXPECT_EQ(Road->GetCurrentPoints(), 33) << "The settings have no reward for this one.";
	Road->SelectTeam(true);
	EXPECT_EQ(Road->GetCurrentPoints(), 12);
}

TEST_F(RoadToGlory, RewardsAreClaimedOnce)
{
	Road->SelectTeam(true);
	Road->AddPoints(12);
	EXPECT_EQ(Road->GetCurrentTier(), 2);
	const int32 Coins = Profile->GetCoins(), Gems = Profile->GetGems();
	Road->ClaimReward(2);
	Road->ClaimReward(2);
	Road->ClaimReward(3);
	EXPECT_EQ(Profile->GetCoins(), Coins + 7);
	EXPECT_TRUE(Road->IsDiscountUnlocked(2));
	EXPECT_FALSE(Road->IsDiscountUnlocked(1));
	EXPECT_EQ(Profile->GetGems(), Gems);
	Profile->SetPremiumBoxingPass();
	Road->GrantPremiumRewards();
	EXPECT_EQ(Profile->GetGems(), Gems + 4);
}

TEST_F(RoadToGlory, ForgottenRewardsComeWithTheEnd)
{
	Road->SelectTeam(false);
	Road->AddPoints(5);
	const int64 Experience = Profile->GetCurrentFighter()->BasicInfo.Stats.Experience;
	PassHours(48.0);
	EXPECT_FALSE(Road->IsEventRunning());
	Road->PostInit();
	TakeForgottenGifts();
	EXPECT_EQ(Profile->GetCurrentFighter()->BasicInfo.Stats.Experience, Experience + 220);
	EXPECT_FALSE(Road->IsEventRunning());
	// The device has slept, and no timer with it.
	FClock::SetUtc(FDateTime(2026, 3, 9, 12));
	Game.Tick(0.1f);
	EXPECT_TRUE(Road->IsEventRunning());
	EXPECT_TEXT(Road->GetBoxer(false), "Ida");
	EXPECT_EQ(Road->GetCurrentPoints(), 0);
}

TEST_F(RoadToGlory, ItsEndMovesUntilThePlayerJoins)
{
	for (const TCHAR* Event :
		{TEXT("Leo,Rex,01/03/2026 00:00,04/03/2026 12:00"), TEXT("Leo,Rex,01/03/2026 00:00,05/03/2026 12:00")})
	{
		SetSection(TEXT("RoadToGlory"), *FString::Printf(TEXT(R"({"EventsCount": 1, "Event1": "%s"})"), Event));
		Road->PostInit();
		EXPECT_EQ(Road->GetSecondsLeft(), 3 * 86400);
		Road->SelectTeam(true);
	}
}

TEST_F(RoadToGlory, WhoFightsWhenItEndsHasFoughtInIt)
{
	Road->SelectTeam(false);
	Road->AddPoints(4);
	Road->StartFight(2);
	EnterRing();
	PassHours(48.0);
	Road->PostInit();
	FClock::SetUtc(FDateTime(2026, 3, 9, 12));
	Road->PostInit();
	const int64 Experience = Profile->GetCurrentFighter()->BasicInfo.Stats.Experience;
	Road->OnFightWon();
	EXPECT_EQ(Road->GetCurrentPoints(), 7);
	LeaveRing();
	TakeForgottenGifts();
	EXPECT_EQ(Profile->GetCurrentFighter()->BasicInfo.Stats.Experience, Experience + 220);
	EXPECT_TEXT(Road->GetBoxer(false), "Ida");
	EXPECT_EQ(Road->GetCurrentPoints(), 0);
}

TEST_F(RoadToGlory, WhoHasPaidForAFightBeforeItEndsFightsInIt)
{
	Road->SelectTeam(false);
	Road->AddPoints(4);
	Road->StartFight(2);
	FClock::SetUtc(FDateTime(2026, 3, 9, 12));
	Road->PostInit();
	EXPECT_EQ(Road->GetCurrentPoints(), 0);
	Road->OnFightStarting();
	EnterRing();
	Road->PostInit();
	Road->OnFightWon();
	EXPECT_EQ(Road->GetCurrentPoints(), 7);
	LeaveRing();
	EXPECT_TEXT(Road->GetBoxer(false), "Ida");
	EXPECT_EQ(Road->GetCurrentPoints(), 0);
}

TEST_F(RoadToGlory, OpponentsAreMadeForThePlayer)
{
	// The bracket of 80 points has none of its own, nor has the next one down.
	SetStats(45);
	Road->SelectTeam(false);
	SetStats(20);
	EXPECT_TEXT(Road->GetCurrentFightDifficultyLabel(), "HARD");
	Road->OnFightWon();
	EXPECT_TEXT(Road->GetCurrentFightDifficultyLabel(), "IMPOSSIBLE!");
	SetStats(120);
	EXPECT_TEXT(Road->GetCurrentFightDifficultyLabel(), "EASY");
}

TEST_F(RoadToGlory, AWrongClockEndsNothing)
{
	Road->SelectTeam(true);
	Road->AddPoints(30);
	Road->ClaimReward(1);
	for (const double Days : {8.0, 400.0, -1.0}) // There is another event, and none.
	{
		FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon) + FTimespan::FromDays(Days));
		Road->PostInit();
		EXPECT_FALSE(Road->IsAvailable());
		FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon));
		Road->PostInit();
		EXPECT_TRUE(Road->IsAvailable());
		EXPECT_EQ(Road->GetCurrentPoints(), 30);
		EXPECT_TRUE(Road->IsRewardClaimed(1));
	}
}
