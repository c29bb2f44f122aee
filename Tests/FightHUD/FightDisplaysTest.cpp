#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "FightHUD/PG2ClinchMinigameBar.h"
#include "FightHUD/PG2ComboPopup.h"
#include "FightHUD/PG2PanelIngameBarHP.h"
#include "MenuHUD/MenuFixture.h"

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

static int32 CountShownHits(const UTWHUDObject& Parent)
{
	int32 Count = 0;
	for (const UTWHUDObject* Child : Parent.Children)
		Count += Child->IsA<UPG2ComboPopup>() ? Child->bVisible : CountShownHits(*Child);
	return Count;
}

TEST(FightDisplays, TellOfAHitThatWasPaidBackAtOnce)
{
	const FMenuFixture Game(TEXT("Level04GymLow__p"));
	APG2BoxerFight& Boxer = *GetGameStateFight(Game.GetWorld())->GetBoxerPlayer();
	auto* Bars = Make<UPG2PanelIngameBarHP>(Game.GetHUD()->RootObject);
	Bars->Tick(0.1f);
	Boxer.EndCombo();
	EXPECT_EQ(CountShownHits(*Bars), 0);

	Boxer.ComboDamageSum = 80.0f;
	Boxer.MultiExtendCombo();
	Boxer.EndCombo();
	Bars->Tick(0.1f);
	EXPECT_EQ(CountShownHits(*Bars), 1);
}
