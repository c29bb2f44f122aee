#include "Events/PG2ControllerBoxingNight.h"
#include "Events/ScriptedTournaments.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "MenuHUD/MenuFixture.h"
#include "Server/PG2ControllerServer.h"
#include "World/GameplayStatics.h"

namespace
{
class BoxingNight : public FEventsFixture
{
protected:
	UPG2ControllerBoxingNight* Nights = nullptr;

	void SetUp() override
	{
		FEventsFixture::SetUp();
		SetSection(TEXT("BoxingNightConfig"),
			TEXT(
				R"({"FeatureEnabled": true, "UnlockInStage": 2, "BeltStatsBonus": "5,word,,30", "BaseCoinsReward": "201",
			"BN1_Arena": "Hall", "BN1_Boxer1_Profile": "Ann,60,61,62,63,Hard1", "BN1_Boxer2_Profile": "Ben",
			"BN1_Boxer2_Arena": "Cellar", "BN1_Boxer4_Profile": "Nobody",
			"BN2_Arena": "Yard", "BN2_Boxer1_Profile": "Cid", "BN4_Arena": "Nowhere"})"));
		Start();
		Nights = GameInstance->GetControllerBoxingNight();
	}
	/** Of two rounds, the second was over when half of its minute was left. */
	void Fight(EFightResult Result) const
	{
		UPG2CurrentFightController* Ring = GameInstance->GetFightController();
		Ring->ServerFightConfig.RoundLength = 60;
		Ring->ServerFightConfig.RoundsCount = 3;
		Ring->ResetRoundStatistics();
		Ring->PlayerRoundStatistics[1].Timeleft = 30;
		Ring->SetCurrentRound(1);
		Career->SetCurrentEventOverride(*Nights->GetNight(Nights->GetCurrentNightIndex()));
		Career->OnFightStarting();
		Career->SetLastFightResult(Result);
		Career->UpdateCareerProgress();
	}
};
}

TEST_F(BoxingNight, ListsEndWithTheirFirstGap)
{
	EXPECT_EQ(Nights->GetNightCount(), 2);
	ASSERT_EQ(Nights->GetNightOpponentCount(0), 2);
	EXPECT_EQ(Nights->GetNight(0)->Opponents[0].Stats[3], 63);
	EXPECT_EQ(Nights->GetNight(0)->Opponents[1].Stats[3], 25);
	EXPECT_TEXT(Nights->GetNight(0)->Opponents[1].AIProfile, "Easy1_NFW");
	EXPECT_EQ(Nights->GetBeltStatsBonus(0), 5);
	EXPECT_EQ(Nights->GetBeltStatsBonus(1), 0);
	EXPECT_EQ(Nights->GetBeltStatsBonus(2), 30);
	EXPECT_EQ(Nights->GetBaseCoinsReward(0, EFightResult::EFR_Lose), 100);
	EXPECT_EQ(Nights->GetBaseCoinsReward(1, EFightResult::EFR_Win), 200);
	EXPECT_FALSE(Nights->IsUnlocked());
	Career->GetNewCareerManager()->SetTierProgress(0, 0, 1, 1);
	EXPECT_TRUE(Nights->IsUnlocked());
}

TEST_F(BoxingNight, WhoeverBeatsThemAllWinsTheBelt)
{
	SetStats(100);
	Nights->StartNight(0);
	Fight(EFightResult::EFR_Win);
	EXPECT_EQ(Nights->GetCurrentFightIndex(), 1);
	EXPECT_TEXT(Nights->GetNight(0)->Opponents[1].Arena, "Cellar");
	// A draw changes nothing, and takes no time off the clock.
	Fight(EFightResult::EFR_Draw);
	EXPECT_FALSE(Nights->HasProfileEntry(0));
	const int32 Strength = Profile->GetCurrentFighter()->GetStrengthWithBonus();
	Fight(EFightResult::EFR_WinByKD);
	EXPECT_TRUE(Nights->HasProfileEntry(0));
	EXPECT_TRUE(Nights->IsNightJustCompleted());
	EXPECT_EQ(Nights->GetBestSeconds(0), 180);
	EXPECT_EQ(Nights->GetFightsWon(0), 0);
	EXPECT_EQ(Profile->GetCurrentFighter()->GetStrengthWithBonus(), Strength + FMath::CeilToInt(Strength * 0.05f));
	EXPECT_NEAR(Profile->GetFightStatsData().GetFloat(TEXT("BNP")), 200.0f / 3.0f, 0.01f);
}

TEST_F(BoxingNight, DefeatLeavesOneLastChance)
{
	Nights->StartNight(0);
	Fight(EFightResult::EFR_Win);
	Fight(EFightResult::EFR_Lose);
	Nights->StartNight(0);
	EXPECT_EQ(Nights->GetCurrentFightIndex(), 1);
	EXPECT_EQ(Nights->GetLastChanceFightCount(), 1);
	Nights->ContinueRun();
	EXPECT_EQ(Nights->GetFightsWon(0), 1);
	Fight(EFightResult::EFR_Win);
	EXPECT_EQ(Nights->GetBestSeconds(0), 180);

	Nights->StartNight(0);
	Fight(EFightResult::EFR_Win);
	Fight(EFightResult::EFR_Lose);
	Nights->GiveUpRun();
	Nights->StartNight(0);
	EXPECT_EQ(Nights->GetCurrentFightIndex(), 0);
}

TEST_F(BoxingNight, ASlowServerHearsOfTheBestTimeThereIsByThen)
{
	struct FSlowTournaments : FScriptedTournaments
	{
		FOnStandings Answer;
		virtual void RequestStandings(const FString&, const FPG2StandingsQuery&, FOnStandings OnAnswer) override
		{
			Answer = MoveTemp(OnAnswer);
		}
	} Server;
	Nights->StartNight(0);
	Fight(EFightResult::EFR_Win);
	Fight(EFightResult::EFR_Win);
	ASSERT_TRUE(Server.Answer);
	Profile->SetBoxingNightCounter(0, 150);
	Server.Answer(true, {});
	EXPECT_EQ(Server.AddedScore, 150);
}

TEST_F(BoxingNight, TheLastChanceIsStillThereAfterTheGameWasClosed)
{
	Nights->StartNight(0);
	Fight(EFightResult::EFR_Win);
	Fight(EFightResult::EFR_Lose);

	auto* Later = NewObject<UPG2ControllerBoxingNight>();
	Later->Init(GameInstance);
	Later->ReadConfig(*GameInstance->GetControllerOnlineSettings());
	// Another night has nothing to do with it.
	Later->StartNight(1);
	EXPECT_EQ(Later->GetLastChanceFightCount(), 0);
	Later->StartNight(0);
	EXPECT_EQ(Later->GetLastChanceFightCount(), 1);
	Later->ContinueRun();
	EXPECT_EQ(Later->GetLastChanceFightCount(), 0);
	EXPECT_EQ(Later->GetFightsWon(0), 1);
	EXPECT_EQ(Profile->GetBoxingNightProgress(0), 90);
}

TEST(BoxingNightTimes, AreThereAsSoonAsTheConnectionIsBack)
{
	FMenuFixture Game(TEXT("Start"));
	Game.GameInstance->InitControllers();
	UGameplayStatics::OpenLevel(Game.GameInstance, TEXT("Menu_Back"));
	for (int32 Frame = 0; Frame < 5; ++Frame)
		Game.Frame();
	Game.GameInstance->GetControllerBoxingNight()->ShowLeaderboard(0);
	Game.Frame();
	struct : FScriptedTournaments
	{
		int32 Questions = 0;
		virtual void RequestStandings(const FString&, const FPG2StandingsQuery&, FOnStandings OnAnswer) override
		{
			++Questions;
			OnAnswer(true, {{.AccountId = 1, .Position = 0, .Score = 100}});
		}
	} Server;
	for (int32 Time = 0; Time < 2; ++Time)
		Game.GameInstance->GetControllerServer()->OnLineOpened.Broadcast();
	EXPECT_EQ(Server.Questions, 1);
}
