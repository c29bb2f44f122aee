#include "Fight/FightLevel.h"
#include "Profile/PG2PlayerProfile.h"
#include "Training/PG2ControllerFlexTutorials.h"
#include "Training/PG2FightHints.h"
#include "World/World.h"

TEST(FightHints, KnockdownIsExplainedOnceEvenAtTheBell)
{
	FFightLevel Level;
	Level.Instance->GetControllerFlexTutorials()->Tutorial_KD = 1;
	Level.StartRound();
	APG2BoxerFight& Player = Level.GetPlayer();
	APG2FightHints* Hints = Cast<APG2FightHints>(APG2TutorialBase::Find(&Player));
	ASSERT_TRUE(Hints);

	Player.bKnockedDown = true;
	++Player.KDcounter;
	Player.AISetMode(EAIMode::AILM_Play);
	EXPECT_FALSE(Hints->WillExplainKnockdown(Player)) << "The clock would wait for a reader.";
	Player.AISetMode(EAIMode::AILM_None);
	Level.Game.Tick(8.0f, 0.1f);
	EXPECT_EQ(Level.Fight->FightState, EFightState::FS_Fight);
	EXPECT_FALSE(Hints->IsRunning());

	Player.bKnockedDown = false;
	Level.Game.Tick(1.5f, 0.1f);
	EXPECT_TRUE(Hints->IsRunning() && Level.Game.GetWorld()->IsPaused());
	Hints->OnTapToContinue(nullptr);
	Level.Game.Tick(2.0f, 0.1f);
	EXPECT_FALSE(Hints->IsRunning() || Level.Game.GetWorld()->IsPaused());
	EXPECT_TRUE(Level.WaitFor(EFightState::FS_Break, 6.0f));
}

TEST(FightHints, TheBellDoesntWaitForAHintThatNewSettingsTookAway)
{
	FFightLevel Level;
	Level.Instance->GetPlayerProfile()->SetServerValue(EPlayerStep::KnockdownHint, 0);
	Level.Instance->GetControllerFlexTutorials()->Tutorial_KD = 1;
	Level.StartRound();
	Level.GetPlayer().bKnockedDown = true;
	Level.Game.Tick(8.0f, 0.1f);
	EXPECT_EQ(Level.Fight->FightState, EFightState::FS_Fight);
	Level.Instance->GetControllerFlexTutorials()->Tutorial_KD = 0;
	Level.GetPlayer().bKnockedDown = false;
	EXPECT_TRUE(Level.WaitFor(EFightState::FS_Break, 8.0f));
}
