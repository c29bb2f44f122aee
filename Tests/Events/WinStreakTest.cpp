#include "Career/PG2ControllerCareer.h"
#include "Events/EventsFixture.h"
#include "Events/PG2ControllerWinStreak.h"

namespace
{
class WinStreak : public FEventsFixture
{
protected:
	UPG2ControllerWinStreak* Streak = nullptr;

	void SetUp() override
	{
		FEventsFixture::SetUp();
		SetSection(TEXT("WinStreak"), TEXT(R"({"Enabled": true, "Denominator": 200, "MaxPercent": 125,
			"PreventionTillNextFight": true, "CategoriesAmount": 2, "Category_0": "Story,LiveOps", "Category_1": "LiveOps,BoxingNight",
			"RangesAmount": 2})"));
		SetSection(TEXT("WinStreakRange_0"), TEXT(R"({"MaxBoostRange": 50, "IncreasePerWin": 2, "BoostCategory": "0,1",
			"IncreasePerWinCategory_1": 7, "IncreasePerWinMode_LiveOps": 9, "LossPreventCost": 10,
			"PerLevelAdditionalPreventCost": 3})"));
		SetSection(TEXT("WinStreakRange_1"), TEXT(R"({"MaxBoostRange": 100, "LossPreventCost": 20,
			"PerLevelAdditionalPreventCost": 1.5, "WinStreakLifetime": 1, "DecayTick": 1, "DecayValue": 10})"));
		Start();
		Streak = GameInstance->GetControllerWinStreak();
	}
	void Win(ECareerEventType Type) const { Streak->OnFightResult(EFightResult::EFR_Win, Type); }
};
}

TEST_F(WinStreak, GrowsByTheKindOfFight)
{
	Win(ECareerEventType::CareerEventType_LiveOps);
	EXPECT_EQ(Profile->GetWinStreak(), 9);
	Win(ECareerEventType::CareerEventType_BoxingNight);
	EXPECT_EQ(Profile->GetWinStreak(), 16);
	Win(ECareerEventType::CareerEventType_Story);
	Win(ECareerEventType::CareerEventType_Tournament);
	EXPECT_EQ(Profile->GetWinStreak(), 18);
	EXPECT_EQ(Streak->GetProgressPercent(), 9);
	Streak->AddProgress(30000);
	EXPECT_EQ(Profile->GetWinStreak(), 125);
	// Beyond the last range, nothing is added.
	Win(ECareerEventType::CareerEventType_LiveOps);
	EXPECT_EQ(Profile->GetWinStreak(), 125);
}

TEST_F(WinStreak, LostOneCanBeBoughtBackOnce)
{
	Profile->SetWinStreak(60);
	Streak->OnFightResult(EFightResult::EFR_LoseByKD, ECareerEventType::CareerEventType_Story);
	EXPECT_EQ(Profile->GetWinStreak(), 0);
	EXPECT_EQ(Streak->GetLostStreak(), 60);
	EXPECT_EQ(Streak->GetProtectionCost(), 35);
	// Whoever says no can change his mind.
	Streak->ResetStreak();
	EXPECT_TRUE(Streak->IsProtectionOffered());
	Streak->BuyProtection();
	EXPECT_EQ(Profile->GetWinStreak(), 60);
	EXPECT_FALSE(Streak->IsProtectionOffered());
	// The game has ended and begun again.
	Streak->OnProfileReplaced();
	EXPECT_EQ(Profile->GetWinStreak(), 60);

	Streak->OnFightResult(EFightResult::EFR_Lose, ECareerEventType::CareerEventType_Story);
	Streak->OnFightResult(EFightResult::EFR_Lose, ECareerEventType::CareerEventType_Story);
	EXPECT_EQ(Streak->GetLostStreak(), 0);
	Profile->SetLostWinStreak(40);
	EXPECT_EQ(Streak->GetProtectionCost(), 10);
}

TEST_F(WinStreak, EndsWithAFightThatIsLeftWhenTheLineBreaks)
{
	Profile->SetWinStreak(60);
	GameInstance->GetControllerCareer()->OnFightStarting();
	GameInstance->StartOfflineMode();
	EXPECT_EQ(Profile->GetWinStreak(), 0);
}

TEST_F(WinStreak, WearsDownWithTime)
{
	const struct
	{
		int32 Before;
		double Days;
		int32 After;
	} Cases[] = {{90, 0.9, 90}, {90, 1.1, 80}, {90, 2.5, 70}, {90, 400.0, 50}, {40, 400.0, 40}};
	for (const auto& Case : Cases)
	{
		Profile->SetWinStreak(static_cast<uint8>(Case.Before));
		PassHours(24.0 * Case.Days);
		Streak->ApplyDecay();
		EXPECT_EQ(Profile->GetWinStreak(), Case.After) << Case.Before << " after " << Case.Days;
	}

	PassHours(24.0 * 365.0);
	Profile->SetWinStreak(90);
	PassHours(-24.0 * 365.0);
	Streak->ApplyDecay();
	EXPECT_EQ(Profile->GetWinStreak(), 90);
	PassHours(27.0);
	Streak->ApplyDecay();
	EXPECT_EQ(Profile->GetWinStreak(), 80) << "The clock was ahead.";
}
