#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Social/PG2ControllerAchievements.h"
#include "Support/GameFixture.h"

TEST(Achievements, ProgressOutlivesTheGame)
{
	FGameFixture Game;
	const auto Start = [&Game]() -> UPG2ControllerAchievements&
	{
		UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
		FPG2OnlineSettingsStore& Store = GameInstance->GetControllerOnlineSettings()->GetStore();
		Store.SetSectionFromText(TEXT("AllResources"),
			TEXT("{\"Accomplishments.AchievementsCount\":1,\"Accomplishments.Achievements_00\":\"Puncher\"}"));
		Store.SetSectionFromText(TEXT("Puncher"),
			TEXT("{\"RewardType\":\"coins\",\"CountToReach\":\"5\",\"ConditionsCount\":2,"
				 "\"Condition__00\":\"Punches,>,10\"}"));
		GameInstance->InitControllers();
		return *GameInstance->GetControllerAchievements();
	};
	UPG2ControllerAchievements& Controller = Start();
	const FPG2Achievement* Puncher = Controller.GetAchievements().Find(TEXT("Puncher"));
	ASSERT_TRUE(Puncher);
	EXPECT_TEXT(Puncher->Name, TEXT("Puncher"));
	EXPECT_TRUE(Puncher->bCurrencyReward);
	EXPECT_EQ(Puncher->CountToReach, 5);
	ASSERT_EQ(Puncher->Conditions.Num(), 1);
	EXPECT_EQ(Puncher->Conditions[0].Operator, EPG2ConditionOperator::Greater);

	Controller.GetProgress()[TEXT("Puncher")].Count = 3;
	Game.Stop();
	EXPECT_EQ(Start().GetProgress()[TEXT("Puncher")].Count, 3);
}
