#include "Fight/FightLevel.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "Training/PG2TutorialManager.h"

using enum ETutorialState;

/** A lesson in the ring, from its first words on. */
struct FLessonLevel : FFightLevel
{
	APG2TutorialManager* Lesson;
	UPG2FighterProfile* Fighter;

	explicit FLessonLevel(int32 Type) : FFightLevel(2, 60, Type), Lesson(Fight->TutorialManager)
	{
		Fighter = Instance->GetPlayerProfile()->GetCurrentFighter();
		StartRound();
	}
	void GoOnTo(ETutorialState State)
	{
		for (int32 Steps = 0; Steps < 20 && Lesson->GetCurrentState() != State; ++Steps)
			Lesson->ChangeTutorialState();
		ASSERT_EQ(Lesson->GetCurrentState(), State);
	}
};

TEST(Lesson, WhatItLendsIsNeverKept)
{
	FLessonLevel Level(3);
	Level.Instance->GetControllerItems()->SpecialMoves.AddDefaulted_GetRef().SpecialMoveUID = TEXT("SpecialMove_06");
	EXPECT_FALSE(Level.Fighter->GetEquippedSpecialMove());
	Level.GoOnTo(ETS_RefillSpecialMove);
	EXPECT_TRUE(Level.Fighter->GetEquippedSpecialMove());
	UPG2FighterProfile* Saved = NewObject<UPG2FighterProfile>();
	Saved->FromJson(Level.Fighter->ToJson());
	EXPECT_FALSE(Saved->GetEquippedSpecialMove());

	// He leaves before its end.
	Level.Instance->GetFightController()->BackToMenuLevel();
	Level.Game.Tick(5.0f, 0.1f);
	EXPECT_FALSE(Level.Fighter->GetEquippedSpecialMove());
}

TEST(Lesson, OnePunchIsEnoughOnlyWhereThePlayerShallFall)
{
	FLessonLevel Level(2);
	const auto GetJab = [&]
	{ return *Level.GetOpponent().FighterProfile->GetModifiers().Find(EBoostEffect::EBE_DmgJabValue); };
	const float Usual = GetJab();
	Level.GoOnTo(ETS_GettingDamage);
	EXPECT_GT(GetJab(), Usual + 500.0f);
	Level.GoOnTo(ETS_SparringTime);
	EXPECT_EQ(GetJab(), Usual);
}
