/*
 * Plays on one device, lets the server receive the profile, wipes the local state and joins again
 * to see that event progress returns. The second start has nothing but the server's copy to draw
 * on, so the wait for the upload must come before the wipe.
 */
#include "Career/PG2ControllerCareer.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerBoxingPass.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Server/ServerGameFixture.h"

namespace
{
class SecondDevice : public FServerGameFixture
{
protected:
	void Join()
	{
		// The events are started after the profile has arrived, because their progress is kept in
		// it.
		StartGame();
		ASSERT_TRUE(WaitForProfile());
		// The launch and the menu look for what runs today.
		GameInstance->GetControllerRoadToGlory()->PostInit();
		GameInstance->GetControllerBoxingPass()->UpdateSeason();
	}
	void WinFirstFightOf(int32 Night) const
	{
		UPG2ControllerBoxingNight& Nights = *GameInstance->GetControllerBoxingNight();
		UPG2ControllerCareer& Career = *GameInstance->GetControllerCareer();
		// Goes through a won fight without playing it. The night is started and made the current
		// event before the fight begins, and the result is set before progress is updated from it.
		Nights.StartNight(Night);
		GameInstance->GetFightController()->ResetRoundStatistics();
		Career.SetCurrentEventOverride(*Nights.GetNight(Night));
		Career.OnFightStarting();
		Career.SetLastFightResult(EFightResult::EFR_Win);
		Career.UpdateCareerProgress();
	}
};
}

TEST_F(SecondDevice, HasTheEventsAsTheyWereLeft)
{
	Server.Time = 0;
	Join();
	GameInstance->GetControllerBoxingPass()->AddExperience(5000);
	GameInstance->GetControllerBoxingPass()->BuyPremiumPass();
	GameInstance->GetControllerRoadToGlory()->SelectTeam(true);
	GameInstance->GetControllerRoadToGlory()->AddPoints(7);
	WinFirstFightOf(0);
	const float Level = GameInstance->GetControllerBoxingPass()->GetFractionalLevel();
	// A level of zero would also match a fresh profile and prove nothing.
	ASSERT_GT(Level, 0.0f);
	Profile().Save(true);
	// An earlier state may still be on its way.
	ASSERT_TRUE(WaitUntil(
		[this]
		{
			const TSharedPtr<FJsonObject> Sent = GetSentProfile();
			// Equal change counters show that the server holds this very state.
			return Sent && UPG2PlayerProfile::CreateFromData(Sent)->GetChangeCounter() == Profile().GetChangeCounter();
		}));

	ForgetEverything();
	Join();
	EXPECT_FLOAT_EQ(GameInstance->GetControllerBoxingPass()->GetFractionalLevel(), Level);
	EXPECT_TRUE(GameInstance->GetControllerBoxingPass()->CanClaimReward(1, true));
	EXPECT_TRUE(GameInstance->GetControllerRoadToGlory()->IsRightSide());
	EXPECT_EQ(GameInstance->GetControllerRoadToGlory()->GetCurrentPoints(), 7);
	EXPECT_EQ(GameInstance->GetControllerBoxingNight()->GetFightsWon(0), 1);
}
