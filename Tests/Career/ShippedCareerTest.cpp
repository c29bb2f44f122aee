#include "Career/OpponentFighter.h"
#include "Career/PG2CareerMenuStageOpponentTileWidget.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/Set.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2StoreUtils.h"
#include "Support/GameFixture.h"
#include "World/LevelFile.h"

static void ExpectAllThatItNames(const UPG2ControllerCareer* Career, const UPG2GameInstance& Game)
{
	const UPG2ControllerItems* Items = Game.GetControllerItems();
	ASSERT_EQ(Career->GetChapterCount(), 5);
	int32 Strongest = 0;
	for (const FCareerChapterSettings& Chapter : Career->GetNewCareerManager()->GetChapters())
	{
		for (const FCareerStageSettings& Stage : Chapter.Stages)
		{
			for (const FCareerEventSettings& Tier : Stage.Tiers)
			{
				ASSERT_GT(Tier.GetFightCount(), 0) << Stage.StageTag.ToUtf8();
				// A fight in an arena that isn't there is moved to the gym, and nobody is told.
				const FString Arena = UPG2CurrentFightController::GetArenaLevel(Tier.Arena).ToString();
				EXPECT_TRUE(FLevelFile().Load(Arena)) << Arena.ToUtf8();
				EXPECT_TRUE(!Tier.Minigames.IsEmpty() || !Tier.DisplayName.IsEmpty()) << Stage.StageTag.ToUtf8();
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
			// Otherwise another name would make the fight harder or easier.
			const FString Style = FOpponentMind(Stage.Tiers[1].Opponents[0].AIProfile).Style;
			EXPECT_FALSE(Game.GetControllerOnlineSettings()
							 ->GetString(Style + TEXT("_LowHp"), TEXT("GameplayAIProfilesConfig_New"))
							 .IsEmpty())
				<< Stage.StageTag.ToUtf8() << Style.ToUtf8();
			const FString& Name = Stage.Tiers[1].Opponents[0].Name;
			EXPECT_TRUE(!Stage.IsBoss() || !FText::FromKey(TEXT("BIOGRAPHIES"), Name, FString()).ToString().IsEmpty())
				<< Name.ToUtf8() << " has no biography";
			if (Stage.IsSideEvent())
				continue;
			EXPECT_GT(Stage.Tiers[1].Opponents[0].Stats[0] + Stage.Tiers[1].Opponents[0].Stats[1], Strongest * 9 / 10);
			Strongest = Stage.Tiers[1].Opponents[0].Stats[0] + Stage.Tiers[1].Opponents[0].Stats[1];
		}
	}
}

/** In whatever order the player wins them, he has none yet: boxers bring their clothes. */
static void ExpectNewPrizes(
	const UPG2ControllerCareer& Career, const UPG2ControllerItems& Items, TSet<const FCustomizable*>& Won)
{
	for (const FCareerChapterSettings& Chapter : Career.GetNewCareerManager()->GetChapters())
	{
		for (const FCareerStageSettings& Stage : Chapter.Stages)
		{
			for (const FString& Reward : Stage.Tiers[1].Opponents[0].Rewards)
			{
				const FString UID = PG2StoreUtils::GetRewardItem(Reward);
				if (UID.IsEmpty())
					continue;
				const FCustomizableSet* Set = Items.FindCustomizableSet(UID);
				const FCustomizable* Item = Set ? Set->Items[0] : Items.FindItem(UID);
				for (const FCustomizable* Each : Items.GetWithClothes(*Item))
				{
					EXPECT_FALSE(Won.Contains(Each)) << Stage.StageTag.ToUtf8() << ": " << Reward.ToUtf8();
					Won.Add(Each);
				}
			}
		}
	}
}

/** Nobody meets the same head again within two towns, nor a foreigner before the flag that stands in for missing ones.
 */
static void ExpectStrangers(const UPG2ControllerCareer& Career)
{
	constexpr int32 TwoTowns = 14;
	TArray<FString> Heads;
	const auto Meet = [&Heads](const FEventOpponent& Opponent)
	{
		const FString Flag = UPG2CareerMenuStageOpponentTileWidget::GetFlag(Opponent.Country);
		EXPECT_EQ(Flag.EndsWith(TEXT("USA")), Opponent.Country.Equals(TEXT("US"))) << Opponent.Country.ToUtf8();
		FString Head;
		for (const FString& Worn : Opponent.ItemIds)
			Head += Worn.StartsWith(TEXT("normal_")) || Worn.StartsWith(TEXT("tattoo_")) ? FString() : Worn;
		for (int32 Index = FMath::Max(Heads.Num() - TwoTowns, 0); Index < Heads.Num(); ++Index)
			EXPECT_FALSE(Heads[Index].Equals(Head)) << Opponent.Name.ToUtf8() << ": " << Head.ToUtf8();
		Heads.Add(Head);
	};
	for (const FCareerChapterSettings& Chapter : Career.GetNewCareerManager()->GetChapters())
	{
		for (const FCareerStageSettings& Stage : Chapter.Stages)
		{
			for (const FCareerEventSettings& Tier : Stage.Tiers)
				std::ranges::for_each(Tier.Opponents, Meet);
		}
	}
}

/** A misspelt look or reward would only be missed by a player who gets that far. */
TEST(ShippedCareer, HasAllThatItNames)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>();
	Game.Tick(0.3f, 0.1f);
	GameInstance->InitControllers();
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	TSet<const FCustomizable*> Won;
	ExpectAllThatItNames(Career, *GameInstance);
	ExpectNewPrizes(*Career, *Items, Won);
	ExpectStrangers(*Career);
	Career->GetNewCareerManager()->SetSecondTable(true);
	ExpectAllThatItNames(Career, *GameInstance);
	ExpectNewPrizes(*Career, *Items, Won);
	ExpectStrangers(*Career);

	// No shop has them.
	for (const FCustomizable& Robe : Items->Cloaks)
		EXPECT_TRUE(Won.Contains(&Robe)) << Robe.ItemUID.ToUtf8();

	// Who learns as a champion keeps nothing of it.
	UPG2FighterProfile& Fighter = *Career->GetCurrentFighter();
	const FCareerEventSettings& FirstLesson = Career->GetNewCareerManager()->GetTutorialFights()[0];
	ASSERT_EQ(FirstLesson.Opponents.Num(), 2);
	LookLike(Fighter, FirstLesson.Opponents[0]);
	constexpr ECustomizableAppearanceType Chest = ECustomizableAppearanceType::ECAT_ChestTattoo;
	EXPECT_TRUE(Fighter.GetEquippedItem(Chest));
	EXPECT_FALSE(Fighter.HasItem(Chest, Fighter.GetEquippedItemUID(Chest)));
}

/** Fights the shortest way through a continent, and trains after each fight. */
static void WalkThrough(UPG2ControllerCareer& Career, int32 Chapter)
{
	constexpr int32 FeatsOfAFight = 300;
	UPG2NewCareer& Table = *Career.GetNewCareerManager();
	UPG2FighterProfile& Fighter = *Career.GetCurrentFighter();
	const auto GetMean = [](const auto& GetStat)
	{
		float Sum = 0.0f;
		for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
			Sum += static_cast<float>(GetStat(Stat));
		return Sum / TrainedStatCount;
	};
	for (int32 Stage = 0; Stage < Table.GetStageCount(Chapter, false); ++Stage)
	{
		for (int32 Tier = Table.GetNextTier(Chapter, Stage); !Table.IsStageWon(Chapter, Stage);
			 Tier = Table.GetNextTier(Chapter, Stage))
		{
			Career.SetCurrentStage(Chapter, Stage);
			Career.SetCurrentTierIndex(Tier);
			const FEventOpponent& Opponent =
				Career.GetCurrentStageTier().Opponents[Table.GetNextOpponentIndex(Chapter, Stage, Tier)];
			const float Ratio = GetMean([&](int32 Stat) { return Opponent.Stats[Stat]; })
				/ GetMean([&](int32 Stat) { return Fighter.GetStat(static_cast<EFighterStat>(Stat)); });
			EXPECT_TRUE(Ratio > 0.65f && Ratio < 1.35f) << Opponent.Name.ToUtf8() << " " << Ratio;

			const int32 Experience = Career.GetFightExperience() + Career.GetWinExperience(FeatsOfAFight);
			for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
				Fighter.BasicInfo.Stats.AddStatPoints(static_cast<EFighterStat>(Stat), Experience / TrainedStatCount);
			Career.SetLastFightResult(EFightResult::EFR_Win);
			Career.UpdateCareerProgress();
			ASSERT_TRUE(Career.RecordStageWin());
		}
	}
}

TEST(ShippedCareer, IsAMatchForWhoTrains)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>();
	Game.Tick(0.3f, 0.1f);
	GameInstance->InitControllers();
	UPG2ControllerCareer& Career = *GameInstance->GetControllerCareer();
	for (const bool bNight : {false, true})
	{
		Career.GetNewCareerManager()->SetSecondTable(bNight);
		for (int32 Chapter = 0; Chapter < Career.GetChapterCount(); ++Chapter)
			WalkThrough(Career, Chapter);
	}
	EXPECT_EQ(Career.GetCurrentFighter()->BasicInfo.Record.Losses, 0);
}
