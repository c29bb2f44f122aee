/*
 * Tests how a computer boxer's mind is set up from texts and how it then decides. Most tests put
 * one boxer into a fresh world, load a profile, sometimes through a section of the online
 * settings, and read the resulting levels from its core, attack and defense parts. Decisions that
 * depend on chance are repeated 200 times and compared with wide bounds. The ghost and knockdown
 * tests use a whole ring instead, because they need an opponent or the minigame.
 */
#include "AI/PG2AIFighterAttack.h"
#include "AI/PG2AIFighterCore.h"
#include "AI/PG2AIFighterDefense.h"
#include "AI/PG2AIFighterKOMinigame.h"
#include "Boxer/PG2BoxerFight.h"
#include "Boxer/RingFixture.h"
#include "Career/OpponentFighter.h"
#include "Career/PG2CareerSettings.h"
#include "Core/Files/Paths.h"
#include "Fight/PG2GameModeControllerFactory.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/DefaultConfig.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"
#include "World/WorldSettings.h"

namespace
{
// Members are initialized in the order they are declared, so Game has to stay above Boxer: the
// world to spawn into exists only once the game has started.
struct FMindFixture : FGameFixture
{
	UPG2GameInstance* Game = Start<UPG2GameInstance>();
	APG2BoxerFight* Boxer = GetWorld()->SpawnActor<APG2BoxerFight>();

	void SetSection(const TCHAR* Section, const TCHAR* Text)
	{
		Game->GetControllerOnlineSettings()->GetStore().SetSectionFromText(Section, Text);
	}
};
}

TEST(BoxerMind, ReadsPersonalities)
{
	FMindFixture Fixture;
	APG2BoxerFight& Boxer = *Fixture.Boxer;
	Boxer.AILoadProfile(
		TEXT("Core; Aggression = 8;Block=x;Haymaker=10;DodgeAsDash=4;AITickTime=1000;Nonsense=9;Counterattack=12"),
		false);
	// Core has no value and Block no readable one, and both end at 0.3. A plain digit counts in
	// tenths, so Aggression 8 is 0.8, while Haymaker 10 and Counterattack 12 come out at 0.85 and
	// 0.95.
	EXPECT_FLOAT_EQ(Boxer.AICore->Level, 0.3f);
	EXPECT_FLOAT_EQ(Boxer.AICore->Aggression, 0.8f);
	EXPECT_FLOAT_EQ(Boxer.AIDefense->Level, 0.3f);
	EXPECT_FLOAT_EQ(Boxer.AIAttack->HaymakerChance, 0.85f);
	EXPECT_FLOAT_EQ(Boxer.AICore->CounterChance, 0.95f);
	EXPECT_FLOAT_EQ(Boxer.AI.DodgeAsDashChance, 0.4f);
	EXPECT_EQ(Boxer.AIDefense->DodgeChance, 0.0f);
	// A tick time of 1000 is held at 0.5 for both ends of the range; further down, 10 gives 0.02
	// to 0.025.
	EXPECT_EQ(Boxer.AITickTimeMin, 0.5f);
	EXPECT_EQ(Boxer.AITickTimeMax, 0.5f);
	EXPECT_FALSE(Boxer.AIProfile.Contains(TEXT("Nonsense")));

	// A name stands for a text of the configuration. What it doesn't say is gone.
	Fixture.SetSection(TEXT("GameplayAIProfilesConfig_New"), TEXT("{\"Bully\":\"Attack=9;AITickTime=10\"}"));
	Boxer.AILoadProfile(TEXT("Bully"), false);
	EXPECT_FLOAT_EQ(Boxer.AIAttack->Level, 0.9f);
	EXPECT_EQ(Boxer.AICore->Level, 0.0f);
	EXPECT_FLOAT_EQ(Boxer.AITickTimeMin, 0.02f);
	EXPECT_FLOAT_EQ(Boxer.AITickTimeMax, 0.025f);

	// During the fight another temper is only borrowed.
	Boxer.AILoadProfile(TEXT("Attack=2;Block=2"), true);
	EXPECT_FLOAT_EQ(Boxer.AIAttack->Level, 0.2f);
	EXPECT_TRUE(Boxer.AIProfile.Contains(TEXT("Attack=9")));

	const struct
	{
		const TCHAR* Text;
		float Threshold;
		const TCHAR* Profile;
	} LowHealth[] = {
		{TEXT("HP(30):Core=8; Attack=9"), 60.0f, TEXT("Core=8; Attack=9")},
		{TEXT("HP30:Core=8"), 0.0f, TEXT("")},
		{TEXT("HP(0):Core=8"), 0.0f, TEXT("")},
		{TEXT("Core=8"), 0.0f, TEXT("")},
	};
	// The number in brackets is a percentage of the health passed in: 30 of 200 gives 60. The
	// other texts lack the brackets, the percentage or the whole prefix. As the boxer stays the
	// same, they also show that a text without a valid threshold clears what an earlier one had
	// set.
	for (const auto& Case : LowHealth)
	{
		Boxer.AISetLowHPProfile(Case.Text, 200.0f);
		EXPECT_FLOAT_EQ(Boxer.AIProfileLowHPThreshold, Case.Threshold);
		EXPECT_TEXT(Boxer.AIProfileLowHP, Case.Profile);
	}
}

TEST(BoxerMind, GetsUpAsOftenAsItsProfileSays)
{
	FMindFixture Fixture;
	APG2BoxerFight& Boxer = *Fixture.Boxer;
	const auto CountUps = [&](int32 Knockdown)
	{
		int32 Ups = 0;
		for (int32 Time = 0; Time < 200; ++Time)
			Ups += Boxer.AIShouldGetUp(Knockdown);
		return Ups;
	};

	Boxer.MaxKD = 5.0f;
	// A single number is the count of knockdowns he gets up from, so the third one keeps him down.
	Boxer.AISetKnockdownUps(TEXT("2"));
	EXPECT_EQ(CountUps(1), 200);
	EXPECT_EQ(CountUps(2), 200);
	EXPECT_EQ(CountUps(3), 0);
	Boxer.AISetKnockdownUps(TEXT("1;2;x;9"));
	EXPECT_EQ(Boxer.AI.KDUps.Num(), 3);
	Boxer.AISetKnockdownUps(TEXT("1;2"));
	EXPECT_EQ(CountUps(1), 200);
	// With several numbers one is drawn each time. Only the 2 lets him up from a second knockdown,
	// which makes about 100 of 200. The standard deviation is about 7, so a margin of 40 hardly
	// ever fails by chance.
	EXPECT_NEAR(CountUps(2), 100, 40);
	EXPECT_EQ(CountUps(3), 0);
	// The limit beats the list: with MaxKD at 1 even the first knockdown is final.
	Boxer.MaxKD = 1.0f;
	EXPECT_EQ(CountUps(1), 0);
	Boxer.MaxKD = 3.0f;
	// Without a list, the level of the minigame is the chance. MaxKD is 3 again so that the second
	// knockdown stays below the limit.
	Boxer.AISetKnockdownUps(FString());
	Boxer.AIKDMinigame->Level = 0.5f;
	EXPECT_NEAR(CountUps(2), 100, 40);
}

TEST(BoxerMind, LosesItsTemperForAWhile)
{
	FMindFixture Fixture;
	Fixture.SetSection(TEXT("Temper"),
		TEXT("{\"Dodge_Prob\":\"1\",\"Dodge_Time\":\"2\",\"Dodge_Value\":\"0.9\",\"PerfectDodge_Prob\":\"1;1\","
			 "\"PerfectDodge_Time\":\"1\",\"PerfectDodge_Value\":\"0.1\",\"Parry_Prob\":\"1\",\"Parry_Time\":\"1\"}"));
	APG2BoxerFight& Boxer = *Fixture.Boxer;
	Boxer.AISetMode(EAIMode::AILM_Play);
	Boxer.AILoadProfile(TEXT("Aggression=5;"), false);
	// The first part names the section with the triggers, the second sets the stamina ratio. Parry
	// has a probability and a time but no value, so only two of the three triggers are taken.
	Boxer.AISetAggroProfile(TEXT("Temper;StaEmp:0.2"));
	EXPECT_EQ(Boxer.StaminaEmptyRatio, 0.2f);
	EXPECT_EQ(Boxer.AI.AggroTrigger.Triggers.Num(), 2);

	Boxer.AINotifyEvent(ETriggerAction::ETA_Dodge);
	EXPECT_EQ(Boxer.AICore->Aggression, 0.5f); // Not before the first round.
	Boxer.AIStartRound();
	Boxer.AINotifyEvent(ETriggerAction::ETA_Dodge);
	EXPECT_EQ(Boxer.AICore->Aggression, 0.9f);
	Boxer.AINotifyEvent(ETriggerAction::ETA_PerfectDodge);
	EXPECT_EQ(Boxer.AICore->Aggression, 0.1f);
	// A dodge now doesn't bring back 0.9: the temper of the perfect dodge goes on.
	Boxer.AINotifyEvent(ETriggerAction::ETA_Dodge);
	EXPECT_EQ(Boxer.AICore->Aggression, 0.1f);
	Boxer.UpdateAI(0.5f);
	EXPECT_EQ(Boxer.AICore->Aggression, 0.1f);
	// Together 1.1 seconds, past the one second of the perfect dodge but short of the dodge's two.
	// He must return to the 0.5 of his own profile, not to the 0.9 before.
	Boxer.UpdateAI(0.6f);
	EXPECT_EQ(Boxer.AICore->Aggression, 0.5f);
}

TEST(BoxerMind, ThinksNoLongerThanAFrameLasts)
{
	constexpr float Frame = 0.05f;
	FMindFixture Fixture;
	APG2BoxerFight& Boxer = *Fixture.Boxer;
	// Far longer than both frames, so the timer can't run out between the two readings.
	Boxer.AI.DecisionTimer = 10.0f;
	const auto Think = [&]
	{
		const float Before = Boxer.AI.DecisionTimer;
		Boxer.UpdateAI(Fixture.GetWorld()->GetDeltaSeconds());
		return Before - Boxer.AI.DecisionTimer;
	};
	Fixture.Tick(Frame);
	// The world slows down from the next frame on.
	Fixture.GetWorld()->GetWorldSettings()->TimeDilation = 0.1f;
	// The dilation is already 0.1 here, but this frame was measured before it, so all of its 0.05
	// seconds must pass.
	EXPECT_NEAR(Think(), Frame, 0.0001f);
	Fixture.Tick(Frame);
	// Halfway between the old speed of 1 and the new one of 0.1 lies 0.55, which leaves 0.0275
	// seconds of this frame.
	EXPECT_NEAR(Think(), Frame * 0.55f, 0.0001f);
}

TEST(BoxerMind, AttacksByItsLevel)
{
	FMindFixture Fixture;
	APG2BoxerFight& Boxer = *Fixture.Boxer;
	Boxer.Opponent = Fixture.GetWorld()->SpawnActor<APG2BoxerFight>();
	const auto CountPunches = [&](float Level)
	{
		Boxer.AIAttack->Level = Level;
		int32 Punches = 0;
		for (int32 Time = 0; Time < 200; ++Time)
		{
			const EActionType Punch = Boxer.AIAttack->Evaluate().Punch;
			Punches += IsAttackAction(Punch);
			// Only uppercuts go to the body.
			EXPECT_TRUE(!IsAttackBody(Punch) || IsAttackUppercut(Punch));
		}
		return Punches;
	};
	// The level acts as the chance of a punch: none at 0, about half of the tries at 0.5, nearly
	// all at 0.95.
	EXPECT_EQ(CountPunches(0.0f), 0);
	EXPECT_NEAR(CountPunches(0.5f), 100, 40);
	EXPECT_GT(CountPunches(0.95f), 160);
}

TEST(BoxerMind, GoesForTheBodyOfWhoLeansAway)
{
	FMindFixture Fixture;
	APG2BoxerFight& Boxer = *Fixture.Boxer;
	Boxer.Opponent = Fixture.GetWorld()->SpawnActor<APG2BoxerFight>();
	Boxer.AIAttack->Level = 0.95f;
	const auto CountBodyPunches = [&]
	{
		int32 Punches = 0;
		for (int32 Time = 0; Time < 200; ++Time)
			Punches += IsAttackBody(Boxer.AIAttack->Evaluate().Punch);
		return Punches;
	};
	EXPECT_LT(CountBodyPunches(), 100);
	// The level stays the same, so the lean alone has to turn the choice from under half body
	// punches to over three quarters.
	Boxer.Opponent->DodgeInput = FVector2D(0.0f, -1.0f);
	EXPECT_GT(CountBodyPunches(), 150);
}

TEST(BoxerMind, GivesEveryOpponentOfTheCareerAStyle)
{
	FMindFixture Fixture;
	APG2BoxerFight& Boxer = *Fixture.Boxer;
	UPG2ControllerOnlineSettings& Settings = *Fixture.Game->GetControllerOnlineSettings();
	// The shipped defaults are loaded, so a change to them can fail this test without any change
	// to the code.
	for (const auto& [Name, Section] : LoadDefaultConfig(FPaths::ProjectContentDir() + TEXT("Defaults")))
		Settings.GetStore().SetSection(Name, Section);
	UPG2FighterProfile& Fighter = *NewObject<UPG2FighterProfile>();
	for (const FString Mind : {TEXT("Easy1_NFW"), TEXT("Easy2"), TEXT("Easy3"), TEXT("Medium1"), TEXT("Medium2"),
			 TEXT("Medium3"), TEXT("Hard1"), TEXT("Hard2"), TEXT("Hard3"), TEXT("Champion")})
	{
		TSet<FString> Styles;
		// The opponents differ in nothing but their names, and these twenty must bring out at
		// least three styles for each mind.
		for (int32 Number = 0; Number < 20; ++Number)
		{
			FEventOpponent Opponent;
			Opponent.AIProfile = Mind;
			Opponent.SetName(FString::Printf(TEXT("Boxer %d"), Number));
			SetUpOpponentFighter(Fighter, Opponent, Settings);
			Boxer.AILoadProfile(Fighter.AIPersonality, false);
			EXPECT_GT(Boxer.AICore->Level, 0.0f) << *Mind;
			// Copied before the hurt profile is loaded, since it is the key for styles already
			// checked.
			const FString Usual = Boxer.AIProfile;
			if (Styles.Contains(Usual))
				continue;
			Styles.Add(Usual);

			// Hurt, he boxes in another way.
			Boxer.AISetLowHPProfile(Fighter.AILowHpActions, 100.0f);
			EXPECT_GT(Boxer.AIProfileLowHPThreshold, 0.0f) << *Usual;
			const auto GetLevels = [&]
			{
				return TArray<float>{Boxer.AICore->Aggression, Boxer.AIDefense->Level, Boxer.AIDefense->ParryChance,
					Boxer.AIAttack->HaymakerChance};
			};
			// One differing level out of the four is enough, but a hurt profile that changes none
			// of them fails.
			const TArray<float> Fresh = GetLevels();
			Boxer.AILoadProfile(Boxer.AIProfileLowHP, true);
			EXPECT_NE(GetLevels(), Fresh) << *Usual;
			Boxer.AISetSpecialMoveActivation(Fighter.AISpecialMoveActivation);
			EXPECT_FALSE(Boxer.AI.SpecialMoveActivations.IsEmpty()) << *Usual;
			Boxer.AISetAggroProfile(Fighter.AIAggroProfile);
			EXPECT_GE(Boxer.AI.AggroTrigger.Triggers.Num(), 5) << *Usual;
		}
		EXPECT_GE(Styles.Num(), 3) << *Mind;
	}
}

TEST(BoxerMind, OfGhostsIsConfiguredForAllOfThem)
{
	FFightFixture Ring;
	Ring.Boxer->GetGameInstance<UPG2GameInstance>()->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("AllMultiGhostsConfig"), TEXT("{\"AllGhostsAIProfile0\":\"Attack=7\",\"AllGhostsKDUps\":\"1;2\"}"));
	// Loads the same texts each time. Before the multiplayer mode is created they count as
	// written, 0.1 for Attack=1; afterwards the section replaces both, giving 0.7 and two numbers
	// instead of one.
	const auto LoadAttack = [&]
	{
		Ring.Opponent->AILoadProfile(TEXT("Attack=1;"), false);
		Ring.Opponent->AISetKnockdownUps(TEXT("3"));
		return Ring.Opponent->AIAttack->Level;
	};
	EXPECT_FLOAT_EQ(LoadAttack(), 0.1f);
	Ring.Boxer->GetGameInstance<UPG2GameInstance>()->GetGameModeControllerFactory()->Create(EFightMode::EFM_Multi);
	EXPECT_FLOAT_EQ(LoadAttack(), 0.7f);
	EXPECT_EQ(Ring.Opponent->AI.KDUps.Num(), 2);
}

TEST(BoxerMind, DecidesOnceWhetherToGetUp)
{
	const auto IsUp = [](const TCHAR* Ups, bool bTapped)
	{
		FRingFixture Ring;
		Ring.B->AISetMode(EAIMode::AILM_Play, true);
		Ring.B->MaxKD = 5.0f;
		Ring.B->AISetKnockdownUps(Ups);
		Ring.Knockdown->StartMinigame(Ring.B);
		Ring.B->bKnockedDown = true;
		// The decision falls here, while the list passed in still holds. Changing the list earlier
		// would test nothing.
		Ring.B->UpdateAI(1.0f);
		if (bTapped)
		{
			// Asked again, he would get up.
			Ring.B->AISetKnockdownUps(TEXT("4"));
			Ring.B->StartAIKnockdownTimer(0.1f);
			Ring.Tick(0.3f, 0.1f);
			EXPECT_FALSE(Ring.Knockdown->IsActive());
		}
		return Ring.Knockdown->HasGotUp();
	};
	EXPECT_TRUE(IsUp(TEXT("3"), false));
	EXPECT_FALSE(IsUp(TEXT("0"), false));
	EXPECT_FALSE(IsUp(TEXT("0"), true));
}
