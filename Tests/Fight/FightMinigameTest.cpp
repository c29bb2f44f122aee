#include "Boxer/RingFixture.h"

namespace
{
/** Waits until the indicator is where a tap counts, or where it doesn't. */
void WaitForArea(FRingFixture& Game, bool bInside)
{
	for (int32 Frame = 0; Frame < 200; ++Frame)
	{
		const float Distance = FMath::Abs(Game.Knockdown->GetIndicatorPosition() - 0.5f);
		if (Game.Knockdown->CanTap() && (Distance < Game.Knockdown->GetAreaWidth() * 0.5f) == bInside)
			return;
		Game.Tick(0.02f);
	}
}
}

TEST(KnockdownMinigame, IsWonByTapsInTheMiddle)
{
	FRingFixture Game;
	int32 Ends = 0;
	Game.Knockdown->OnFinished.AddLambda([&] { ++Ends; });
	Game.Knockdown->SetAIDecided();
	Game.Knockdown->StartMinigame(Game.A);
	EXPECT_EQ(Game.A->KDcounter, 1);
	EXPECT_FALSE(Game.Knockdown->HasAIDecided());
	Game.Knockdown->SetDifficulty(2);
	ASSERT_EQ(Game.Knockdown->GetCurrentDifficultyLevel(), 3);

	WaitForArea(Game, false);
	Game.Knockdown->InputTap();
	EXPECT_EQ(Game.Knockdown->GetPoints(), 0.0f);
	EXPECT_FALSE(Game.Knockdown->CanTap());
	for (int32 Point = 1; Point <= 3; ++Point)
	{
		WaitForArea(Game, true);
		Game.Knockdown->InputTap();
		EXPECT_EQ(Game.Knockdown->GetCurrentStep(), Point);
	}
	EXPECT_TRUE(Game.Knockdown->IsActive());
	Game.Tick(1.0f, 0.1f);
	EXPECT_FALSE(Game.Knockdown->IsActive());
	EXPECT_TRUE(Game.Knockdown->HasGotUp());
	Game.Knockdown->FinishMinigame(0);
	EXPECT_TRUE(Game.Knockdown->HasGotUp());
	EXPECT_EQ(Ends, 1);
}

TEST(KnockdownMinigame, JudgesALateTapByWhatWasSeen)
{
	constexpr float Late = 0.2f;
	FRingFixture Game;
	Game.Knockdown->StartMinigame(Game.A);
	WaitForArea(Game, true);
	const float Seen = Game.Knockdown->GetIndicatorPosition();
	Game.Tick(Late, 0.02f);
	Game.Knockdown->InputTap(Late);
	EXPECT_EQ(Game.Knockdown->GetPoints(), 1.0f);
	EXPECT_NEAR(Game.Knockdown->GetIndicatorPosition(), Seen, 0.001f);
	// Half a second after he has tapped, he may again.
	Game.Tick(0.28f, 0.02f);
	EXPECT_FALSE(Game.Knockdown->CanTap());
	Game.Tick(0.04f, 0.02f);
	EXPECT_TRUE(Game.Knockdown->CanTap());

	constexpr float VeryLate = 0.7f;
	Game.Knockdown->SetDifficulty(2);
	WaitForArea(Game, true);
	Game.Tick(VeryLate, 0.02f);
	Game.Knockdown->InputTap(VeryLate);
	EXPECT_EQ(Game.Knockdown->GetPoints(), 2.0f);
	EXPECT_TRUE(Game.Knockdown->CanTap());
}

TEST(KnockdownMinigame, IsLostAtTen)
{
	FRingFixture Game;
	Game.Knockdown->StartMinigame(Game.A);
	Game.Tick(9.5f, 0.1f);
	EXPECT_TRUE(Game.Knockdown->IsActive());
	EXPECT_NEAR(Game.Knockdown->GetTimeLeft(), 0.5f, 0.11f);
	Game.Tick(1.0f, 0.1f);
	EXPECT_FALSE(Game.Knockdown->IsActive());
	EXPECT_FALSE(Game.Knockdown->HasGotUp());

	// Nobody gets up from the last one that the rules allow, but it can be paid for.
	Game.A->MaxKD = 2.0f;
	Game.Knockdown->StartMinigame(Game.A);
	WaitForArea(Game, true);
	EXPECT_FALSE(Game.Knockdown->CanTap());
	Game.Knockdown->ServerInstantWin(Game.B);
	EXPECT_TRUE(Game.Knockdown->IsActive());
	Game.Knockdown->ServerInstantWin(Game.A);
	EXPECT_TRUE(Game.Knockdown->HasGotUp());
}

TEST(ClinchMinigame, IsTappedOutOf)
{
	FRingFixture Game;
	Game.A->Health = 20.0f;
	Game.Clinch->StartMinigame(Game.A);
	ASSERT_EQ(Game.Clinch->GetClinchedBoxer(), Game.B);
	Game.Clinch->InputTap(Game.A, 0.0f);
	EXPECT_NEAR(Game.Clinch->GetBalance(), 0.52f, 0.001f);
	Game.B->bFocusActive = true;
	Game.B->Focus = Game.B->TotalFocus = 100.0f;
	Game.Clinch->InputTap(Game.B, 0.0f);
	EXPECT_NEAR(Game.Clinch->GetBalance(), 0.48f, 0.001f);

	int32 Taps = 0;
	for (; Game.Clinch->IsActive() && Taps < 100; ++Taps)
	{
		Game.Tick(0.1f);
		Game.Clinch->InputTap(Game.B, Game.Clinch->GetCurrentTime());
	}
	EXPECT_EQ(Game.Clinch->GetBalance(), 0.0f);
	EXPECT_LT(Taps, 15);
	EXPECT_NEAR(Game.Clinch->GetTapRate(Game.B), 20.0f, 3.0f);
	EXPECT_GT(Game.A->Health, 20.0f);
	EXPECT_EQ(Game.B->FightStatistic.WinningClinch, 1);
	EXPECT_FALSE(Game.A->CanClinch());
}

TEST(ClinchMinigame, HealsWhoHolds)
{
	FRingFixture Game;
	Game.A->Health = Game.B->Health = 20.0f;
	Game.A->MaxHealth = 30.0f;
	Game.Clinch->StartMinigame(Game.A);
	for (int32 Frame = 0; Frame < 80; ++Frame)
		Game.Clinch->Tick(0.1f);
	EXPECT_FALSE(Game.Clinch->IsActive());
	EXPECT_NEAR(Game.A->Health, 45.0f, 1.0f);
	EXPECT_NEAR(Game.B->Health, 22.5f, 1.0f);
}
