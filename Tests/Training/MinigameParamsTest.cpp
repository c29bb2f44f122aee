#include "Training/PG2MinigameHeavybag.h"
#include "Training/PG2MinigameJumpingRope.h"

#include "Support/Test.h"

TEST(MinigameParams, TheCareerNamesItsSequences)
{
	FMinigameHeavybagParams Params;
	APG2MinigameHeavybag::ApplyCareerSettings(
		TEXT("time:30, DT:12, tiletime:x;0.5, c3:5;60;40, combo6:20;0;10, c4:1, odd"), Params);
	EXPECT_EQ(Params.ExperienceGainDuration, 30.0f);
	EXPECT_EQ(Params.DifficultyGrowDuration, 12.0f);
	EXPECT_EQ(Params.BeginTimePerTile, 1.25f);
	EXPECT_EQ(Params.EndTimePerTile, 0.5f);
	EXPECT_EQ(Params.Begin3TileSpawn, 5.0f);
	EXPECT_EQ(Params.BeginCombo3ProbabilityWeight, 60.0f);
	EXPECT_EQ(Params.EndCombo6ProbabilityWeight, 10.0f);
	// Lengths without a word of their own, or with a wrong one, don't come.
	EXPECT_EQ(Params.BeginCombo2ProbabilityWeight, 0.0f);
	EXPECT_EQ(Params.EndCombo4ProbabilityWeight, 0.0f);
}

TEST(MinigameParams, SwipesMeanWhatTheyMeanInFights)
{
	using EAction = EMinigameHeavyAction;
	const auto Read = &APG2MinigameHeavybag::ReadGesture;
	EXPECT_EQ(Read(true, FVector(1.0f, 0.2f, 0.0f)), EAction::EMHA_HookLeftHead);
	EXPECT_EQ(Read(false, FVector(-1.0f, 0.2f, 0.0f)), EAction::EMHA_HookRightHead);
	EXPECT_EQ(Read(true, FVector(0.1f, 1.0f, 0.0f)), EAction::EMHA_UppercutLeftHead);
	EXPECT_EQ(Read(false, FVector(0.1f, 1.0f, 0.0f)), EAction::EMHA_UppercutRightHead);
	EXPECT_EQ(Read(true, FVector(0.1f, -1.0f, 0.0f)), EAction::EMHA_JabLeftBody);
	for (int32 Action = 1; Action < 13; ++Action)
		EXPECT_EQ(APG2MinigameHeavybag::IsRightHand(static_cast<EAction>(Action)), (Action - 1) / 2 % 2 == 1) << Action;
	EXPECT_TRUE(APG2MinigameHeavybag::IsRightHand(EAction::EMHA_RightFail));
	EXPECT_FALSE(APG2MinigameHeavybag::IsRightHand(EAction::EMHA_LeftFail));
}

TEST(MinigameParams, TouchesAreBestInTheMiddle)
{
	const TPair<float, EMinigameInput> Cases[] = {{0.1f, EMinigameInput::EMI_Almost}, {0.3f, EMinigameInput::EMI_Great},
		{0.45f, EMinigameInput::EMI_Perfect}, {0.55f, EMinigameInput::EMI_Perfect}, {0.65f, EMinigameInput::EMI_Great},
		{0.9f, EMinigameInput::EMI_Almost}};
	for (const auto& [Ratio, Grade] : Cases)
		EXPECT_EQ(APG2MinigameJumpingRope::GradeTouch(Ratio), Grade) << Ratio;
}
