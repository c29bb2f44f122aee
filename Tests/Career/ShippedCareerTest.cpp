#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

static void ExpectAllThatItNames(const UPG2ControllerCareer* Career, const UPG2ControllerItems* Items)
{
	ASSERT_EQ(Career->GetChapterCount(), 5);
	int32 Strongest = 0;
	for (const FCareerChapterSettings& Chapter : Career->GetNewCareerManager()->GetChapters())
	{
		for (const FCareerStageSettings& Stage : Chapter.Stages)
		{
			for (const FCareerEventSettings& Tier : Stage.Tiers)
			{
				ASSERT_FALSE(Tier.Opponents.IsEmpty()) << Stage.StageTag.ToUtf8();
				for (const FEventOpponent& Opponent : Tier.Opponents)
				{
					// Weaker boxers never get their breath back.
					for (const int32 Stat : Opponent.Stats)
						EXPECT_GE(Stat, 50) << Opponent.Name.ToUtf8();
					for (const FString& Worn : Opponent.ItemIds)
						EXPECT_TRUE(Items->FindItem(FEventOpponent::GetItemUID(Worn))) << Worn.ToUtf8();
					for (const FString& Reward : Opponent.Rewards)
					{
						FString Kind, What;
						ASSERT_TRUE(Reward.Split(TEXT(" "), &Kind, &What));
						EXPECT_TRUE(What.IsNumeric() || Items->FindItem(What) || Items->FindCustomizableSet(What))
							<< Reward.ToUtf8();
					}
				}
			}
			if (Stage.IsSideEvent())
				continue;
			EXPECT_GT(Stage.Tiers[1].Opponents[0].Stats[0] + Stage.Tiers[1].Opponents[0].Stats[1], Strongest * 9 / 10);
			Strongest = Stage.Tiers[1].Opponents[0].Stats[0] + Stage.Tiers[1].Opponents[0].Stats[1];
		}
	}
}

/** A misspelt look or reward would only be missed by a player who gets that far. */
TEST(ShippedCareer, HasAllThatItNames)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>();
	GameInstance->GetControllerOnlineSettings()->downloadOnlineSettings();
	Game.Tick(0.3f, 0.1f);
	GameInstance->InitControllers();
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	ExpectAllThatItNames(Career, Items);
	Career->GetNewCareerManager()->SetSecondTable(true);
	ExpectAllThatItNames(Career, Items);
}
