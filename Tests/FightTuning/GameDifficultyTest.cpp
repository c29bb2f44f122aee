#include "Career/PG2ControllerCareer.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

namespace
{
FFightStatistic MakeRound(uint16 HealthLeft, uint16 TimeLeft, uint8 Knockdowns = 0)
{
	FFightStatistic Round;
	Round.Hpleft = HealthLeft;
	Round.Timeleft = TimeLeft;
	Round.OpponentsKDs = Knockdowns;
	return Round;
}

const EDifficultyFightKind Career = EDifficultyFightKind::Career;
}

TEST(GameDifficulty, ScoresRounds)
{
	FGameDifficultyConfig Config;
	Config.ScoringCurveMinFactor = Config.ScoringCurveMaxFactor = 0.5f;
	const struct
	{
		FFightStatistic Player;
		FFightStatistic Opponent;
		float Score;
	} Cases[] = {
		{MakeRound(100, 0), MakeRound(0, 0), 0.0f},
		{MakeRound(100, 60), MakeRound(0, 60), 14.645f},
		{MakeRound(10, 60, 1), MakeRound(90, 60), -1.093f}, // Who was down has nothing left.
		{MakeRound(0, 120), MakeRound(100, 120), -50.0f},
	};
	for (const auto& Case : Cases)
		EXPECT_NEAR(Config.GetRoundScore(Case.Player, Case.Opponent, 120.0f), Case.Score, 0.01f);

	Config.LinearScoringDistribution = true;
	Config.ScoringCurveMinFactor = Config.ScoringCurveMaxFactor = 0.0f;
	EXPECT_FLOAT_EQ(Config.GetRoundScore(MakeRound(60, 0), MakeRound(20, 0), 120.0f), 10.0f);
	EXPECT_FLOAT_EQ(Config.GetRoundScore(MakeRound(20, 0), MakeRound(60, 0), 120.0f), -10.0f);
}

TEST(GameDifficulty, FollowsThePlayer)
{
	FGameFixture Fixture;
	UPG2GameInstance* Game = Fixture.Start<UPG2GameInstance>();
	Game->InitControllers();
	Game->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("GameDifficulty"), TEXT("{\"GameModes\":\"career, Gym\"}"));
	UPG2ControllerGameDifficulty* Difficulty = NewObject<UPG2ControllerGameDifficulty>(Game);
	Difficulty->Init(Game);

	EXPECT_EQ(Difficulty->GetStatsModificator(Career), 1.0f);
	EXPECT_EQ(Difficulty->GetPlayerSkillScore(EDifficultyFightKind::OnlineFight), 0.0f);
	EXPECT_EQ(Difficulty->GetStatsModificator(EDifficultyFightKind::OnlineFight), 1.0f);
	Difficulty->ApplyScoreDelta(Career, 200.0f);
	EXPECT_FLOAT_EQ(Difficulty->GetStatsModificator(Career), 1.35f);
	EXPECT_FLOAT_EQ(Difficulty->GetAITickModificator(Career), 0.7f);
	Difficulty->ApplyScoreDelta(Career, 2000.0f);
	EXPECT_EQ(Difficulty->GetPlayerSkillScore(Career), 1000.0f);
	EXPECT_EQ(Difficulty->GetAITickModificator(Career), 0.5f);
	Difficulty->ApplyScoreDelta(Career, -500.0f);

	// Rounds without a lead count nothing, so that only the row of wins does.
	UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get();
	ASSERT_TRUE(Fight);
	Fight->ResetRoundStatistics();
	Fight->SetRoundStatistics(0, MakeRound(100, 0), MakeRound(0, 0));
	const struct
	{
		EFightResult Result;
		float Score;
		int32 Wins;
	} Fights[] = {
		{EFightResult::EFR_Win, 500.0f, 1},
		{EFightResult::EFR_WinByKD, 525.0f, 2},
		{EFightResult::EFR_Draw, 525.0f, 2},
		{EFightResult::EFR_Win, 575.0f, 3},
		{EFightResult::EFR_Win, 625.0f, 4},
		{EFightResult::EFR_Lose, 625.0f, 0},
		{EFightResult::EFR_LoseByKD, 600.0f, 0},
	};
	for (const auto& Case : Fights)
	{
		Game->GetControllerCareer()->SetLastFightResult(Case.Result);
		Difficulty->ComputePlayerSkillScore(Career);
		EXPECT_FLOAT_EQ(Difficulty->GetPlayerSkillScore(Career), Case.Score);
		EXPECT_EQ(Difficulty->GetWinsInRow(Career), Case.Wins);
	}
}
