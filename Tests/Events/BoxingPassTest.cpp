#include "Events/EventsFixture.h"
#include "Events/PG2ControllerBoxingPass.h"
#include "Store/PG2ControllerStore.h"

namespace
{
class BoxingPass : public FEventsFixture
{
protected:
	UPG2ControllerBoxingPass* Pass = nullptr;

	void SetUp() override
	{
		FEventsFixture::SetUp();
		// The second season began 9 days ago, in the second round.
		SetSection(TEXT("BoxingPassSeq"), TEXT(R"({"Enabled": true, "StartTime": "30/01/2026 12:00",
			"BPConf1": "7,First", "BPConf2": "x,Wrong", "BPConf3": "14,Second"})"));
		for (const TCHAR* Season : {TEXT("First"), TEXT("Second")})
			SetSection(
				Season, TEXT(R"({"Enabled": true, "Levels": 5, "ExpPerLevel": 100, "ExpPerLevelRanges": "3-4 250",
				"Reward1": "Coins 10,Diamonds 1", "Reward2": "Coins 20,Diamonds 2", "AutoRewardEnabled": true,
				"AutoRewardFree": "Coins 1", "AutoRewardPremium": "Coins 2"})"));
		Start();
		Pass = GameInstance->GetControllerBoxingPass();
	}
};
}

TEST_F(BoxingPass, ExperienceMakesLevels)
{
	const struct
	{
		int32 Experience;
		float Level;
		int32 InLevel;
	} Cases[] = {{100, 1.0f, 0}, {500, 3.6f, 150}, {5000, 5.0f, 100}};
	for (const auto& Case : Cases)
	{
		Profile->GetCurrentFighter()->AddExperience(Case.Experience);
		EXPECT_FLOAT_EQ(Pass->GetFractionalLevel(), Case.Level);
		EXPECT_EQ(Pass->UpdateLevelProgress(), Case.InLevel);
	}
	EXPECT_TEXT(Pass->GetLevelRewards(3), "Coins 1,Coins 2");
}

TEST_F(BoxingPass, ALevelWithoutARewardLeavesThoseOfTheOthersWhereTheyAre)
{
	SetSection(TEXT("Third"), TEXT(R"({"Enabled": true, "Levels": 3, "ExpPerLevel": 100,
		"Reward1": "Coins 10", "Reward2": ",Diamonds 2", "Reward3": "Coins 30,Diamonds 3"})"));
	SetSection(TEXT("BoxingPassSeq"), TEXT(R"({"Enabled": true, "StartTime": "1772366000", "BPConf1": "7,Third"})"));
	Profile->GetBoxingPass() = {};
	Pass->UpdateSeason();
	Profile->LoadFromJson(Profile->SerializeToJson());
	Pass->BuyPremiumPass();
	Pass->AddExperience(300);
	const TCHAR* const Rewards[] = {TEXT("Coins 10,"), TEXT(",Diamonds 2"), TEXT("Coins 30,Diamonds 3")};
	for (int32 Level = 1; Level <= 3; ++Level)
	{
		EXPECT_TEXT(Pass->GetLevelRewards(Level), Rewards[Level - 1]);
		EXPECT_EQ(Pass->CanClaimReward(Level, false), Level != 2);
		EXPECT_EQ(Pass->CanClaimReward(Level, true), Level != 1);
	}
}

TEST_F(BoxingPass, SeasonsFollowEachOtherAndPayWhatWasEarned)
{
	EXPECT_EQ(Pass->GetSecondsLeft(), 12 * 86400);
	Pass->AddExperience(250);
	EXPECT_TRUE(Pass->CanClaimReward(2, false));
	EXPECT_FALSE(Pass->CanClaimReward(2, true));
	EXPECT_TRUE(Pass->CanClaimReward(2, true, false));
	EXPECT_FALSE(Pass->CanClaimReward(3, false));
	const int32 Coins = Profile->GetCoins(), Gems = Profile->GetGems();
	Pass->ClaimReward(2, false);
	Pass->ClaimReward(2, false);
	Pass->ClaimReward(2, true);
	EXPECT_EQ(Profile->GetCoins(), Coins + 20);
	Pass->BuyPremiumPass();
	PassHours(24.0 * 12);
	EXPECT_EQ(Pass->GetSecondsLeft(), 0);
	// From a fight that had begun before.
	Pass->AddExperience(200);
	EXPECT_TRUE(Pass->UpdateSeason());
	TakeForgottenGifts();
	EXPECT_EQ(Profile->GetCoins(), Coins + 33);
	EXPECT_EQ(Profile->GetGems(), Gems + 3);
	EXPECT_EQ(Pass->GetSecondsLeft(), 7 * 86400);
	EXPECT_EQ(Pass->GetCurrentLevel(), 0);
	EXPECT_FALSE(Pass->HasClaimableReward());
}

TEST_F(BoxingPass, AFightCountsInTheSeasonInWhichItBegan)
{
	Pass->AddExperience(90);
	PassHours(24.0 * 12 - 0.1);
	EnterRing();
	PassHours(0.2);
	const int32 Coins = Profile->GetCoins();
	EXPECT_TRUE(Pass->UpdateSeason());
	Pass->AddExperience(10);
	LeaveRing();
	EXPECT_TRUE(Pass->UpdateSeason());
	TakeForgottenGifts();
	EXPECT_EQ(Profile->GetCoins(), Coins + 10);
	EXPECT_EQ(Pass->GetFractionalLevel(), 0.0f);
}

TEST_F(BoxingPass, WhoeverPaysForItWhenTheSeasonEndsGetsAllThatHeHasReached)
{
	Pass->AddExperience(250);
	const int32 Gems = Profile->GetGems();
	GameInstance->GetControllerStore()->Trigger(TEXT("offer_boxingpass"));
	PassHours(24.0 * 12);
	EXPECT_TRUE(Pass->UpdateSeason());
	Pass->BuyPremiumPass();
	// The store has answered.
	Game.Tick(1.0f);
	EXPECT_TRUE(Pass->UpdateSeason());
	TakeForgottenGifts();
	EXPECT_EQ(Profile->GetGems(), Gems + 3);
	EXPECT_EQ(Pass->GetCurrentLevel(), 0);
}

TEST_F(BoxingPass, EachSeasonKeepsItsPointsWhateverTheClockSays)
{
	Pass->AddExperience(150);
	Pass->ClaimReward(1, false);
	PassHours(24.0 * 13);
	EXPECT_TRUE(Pass->UpdateSeason());
	EXPECT_EQ(Pass->GetCurrentLevel(), 0);
	Pass->AddExperience(120);
	for (const int32 Days : {-13, 13})
	{
		PassHours(24.0 * Days);
		EXPECT_TRUE(Pass->UpdateSeason());
		EXPECT_FLOAT_EQ(Pass->GetFractionalLevel(), Days < 0 ? 1.5f : 1.2f);
		EXPECT_EQ(Pass->CanClaimReward(1, false), Days > 0);
	}
}

TEST_F(BoxingPass, ASeasonOfAClockThatWasFarAheadGoes)
{
	for (const int32 Days : {365, 13 - 365})
	{
		PassHours(24.0 * Days);
		EXPECT_TRUE(Pass->UpdateSeason());
		EXPECT_LE(Pass->GetSecondsLeft(), 14 * 86400);
	}
}

TEST_F(BoxingPass, AFightThatWasLeftLongAgoBringsNoSeasonBack)
{
	Pass->AddExperience(150);
	EnterRing();
	const FTimedEvent Fight = *GameInstance->GetControllerTimedEvents()->GetEventOfType(ETimedEvent::Fight);
	LeaveRing();
	PassHours(24.0 * 13);
	EXPECT_TRUE(Pass->UpdateSeason());
	Pass->AddExperience(120);
	Pass->BuyPremiumPass();
	TakeForgottenGifts();
	// He has played on with another device, and comes back to the one where he left it.
	GameInstance->GetControllerTimedEvents()->AddTimedEvent(Fight);
	const int32 Gems = Profile->GetGems();
	for (int32 Time = 0; Time < 2; ++Time)
	{
		EXPECT_TRUE(Pass->UpdateSeason());
		EXPECT_FLOAT_EQ(Pass->GetFractionalLevel(), 1.2f);
		LeaveRing();
	}
	TakeForgottenGifts();
	EXPECT_EQ(Profile->GetGems(), Gems);
}
