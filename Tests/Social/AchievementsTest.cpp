#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Profile/PG2PlayerProfile.h"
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

TEST(Achievements, AreReachedAndRewardedOnce)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
	FPG2OnlineSettingsStore& Store = GameInstance->GetControllerOnlineSettings()->GetStore();
	Store.SetSectionFromText(TEXT("AllResources"),
		TEXT("{\"Accomplishments.AchievementsCount\":1,\"Accomplishments.Achievements_00\":\"Spender\"}"));
	Store.SetSectionFromText(TEXT("Spender"),
		TEXT("{\"AchievementType\":\"11\",\"CountToReach\":\"2\",\"ConditionsCount\":1,"
			 "\"Condition__00\":\"Amount,>,9\",\"RewardType\":\"Coins\",\"RewardValue\":\"70\"}"));
	GameInstance->InitControllers();
	const UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	const int32 Coins = Profile.GetCoins();
	const struct
	{
		EGameEvent Event;
		int32 Amount, Count, Reward;
	} Steps[] = {{EGameEvent::CoinsAdded, 10, 1, 0}, {EGameEvent::CoinsAdded, 9, 1, 0},
		{EGameEvent::GemsAdded, 10, 1, 0}, {EGameEvent::CoinsAdded, 10, 2, 70}, {EGameEvent::CoinsAdded, 10, 2, 70}};
	for (const auto& Step : Steps)
	{
		GameInstance->GetControllerGameEvents()->RegisterEventOccurrence(
			Step.Event, {{.Name = TEXT("Amount"), .IntValue = Step.Amount}});
		EXPECT_EQ(GameInstance->GetControllerAchievements()->GetProgress()[TEXT("Spender")].Count, Step.Count);
		// Also when the game is killed now.
		UPG2ControllerAchievements* Saved = NewObject<UPG2ControllerAchievements>();
		LoadRecordFile(*Saved, TEXT("AchievementData.bin"), 1);
		EXPECT_EQ(Saved->GetProgress().FindRef(TEXT("Spender")).Count, Step.Count);
		EXPECT_EQ(Profile.GetCoins(), Coins + Step.Reward);
	}

	// Whoever deletes his profile leaves them to the next player.
	GameInstance->ResetPlayerProfile();
	LoadRecordFile(*GameInstance->GetControllerAchievements(), TEXT("AchievementData.bin"), 1);
	EXPECT_EQ(GameInstance->GetControllerAchievements()->GetProgress()[TEXT("Spender")].Count, 0);
}
