#include "Boxer/PG2BoxerFeatures.h"
#include "Fight/FightLevel.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"
#include "Training/PG2ControllerFlexTutorials.h"

TEST(FeatureLocks, OpenWithTheCareer)
{
	FFightLevel Level;
	Level.Instance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("GameMechanicsUnlock"), TEXT("{\"Focus\":\"Stage2\",\"Sidestep\":\"Stage1\"}"));
	UPG2ControllerFlexTutorials::Get()->Init(Level.Instance);
	UPG2ControllerCareer& Career = *Level.Instance->GetControllerCareer();
	APG2BoxerFight& Player = Level.GetPlayer();
	const auto Has = [&](int32 Feature) { return PG2Utils::HasBitFlag(Player.FeatureMask, Feature); };

	Career.SetCurrentStage(-1, -1);
	Player.SetupFeatureLocks();
	EXPECT_TRUE(Has(PG2Features::SuperFocus));
	EXPECT_FALSE(Has(PG2Features::SpecialMove)) << "he has none";

	// Beside the career, too, unless the opponent is anybody of his rating.
	for (const ECareerEventType Type : {ECareerEventType::CareerEventType_Tournament,
			 ECareerEventType::CareerEventType_FriendsPVP, ECareerEventType::CareerEventType_PVP})
	{
		FCareerEventSettings Event;
		Event.EventType = Type;
		Career.SetCurrentEventOverride(Event);
		Player.SetupFeatureLocks();
		EXPECT_EQ(Has(PG2Features::SuperFocus), Type == ECareerEventType::CareerEventType_PVP);
	}
	Career.ClearEventOverride();

	Career.SetCurrentStage(0, 0);
	Career.SetCurrentTierIndex(0);
	Player.SetupFeatureLocks();
	EXPECT_FALSE(Has(PG2Features::SuperFocus));
	EXPECT_TRUE(Has(PG2Features::DodgeButton));
	Player.Focus = Player.TotalFocus;
	Player.InputFocus();
	EXPECT_FALSE(Player.bFocusActive);
}
