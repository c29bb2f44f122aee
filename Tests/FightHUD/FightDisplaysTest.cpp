#include "FightHUD/PG2ClinchMinigameBar.h"
#include "FightHUD/PG2PanelIngameBarHP.h"
#include "Support/Test.h"

TEST(FightDisplays, TellTheTime)
{
	EXPECT_TEXT(UPG2PanelIngameBarHP::FormatTime(65), TEXT("1:05"));
	EXPECT_TEXT(UPG2PanelIngameBarHP::FormatTime(600), TEXT("10:00"));
	EXPECT_TEXT(UPG2PanelIngameBarHP::FormatTime(0), TEXT("0:00"));
}

TEST(FightDisplays, SeeRedUntilTheBoxerIsWell)
{
	const struct
	{
		float Consciousness;
		bool bDazed;
		float Alpha;
	} Moments[] = {
		{1.0f, false, 0.0f},
		{0.65f, false, 0.0f},
		{0.3f, false, 0.3f},
		{0.2f, true, 1.0f},
		{0.3f, false, 1.0f},
		{0.8f, false, 0.5f},
		{0.95f, false, 0.0f},
		{0.8f, false, 0.0f},
	};
	bool bWasDazed = false;
	for (const auto& Moment : Moments)
		EXPECT_NEAR(
			UPG2PanelIngameBarHP::GetBloodAlpha(Moment.Consciousness, Moment.bDazed, bWasDazed), Moment.Alpha, 0.001f)
			<< Moment.Consciousness;
}

TEST(FightDisplays, CountTheLeadInTheClinch)
{
	EXPECT_EQ(UPG2ClinchMinigameBar::GetArrowCount(0.0f), 0);
	EXPECT_EQ(UPG2ClinchMinigameBar::GetArrowCount(-0.5f), 1);
	EXPECT_EQ(UPG2ClinchMinigameBar::GetArrowCount(5.0f), 2);
	EXPECT_EQ(UPG2ClinchMinigameBar::GetArrowCount(-10.0f), 3);
}
