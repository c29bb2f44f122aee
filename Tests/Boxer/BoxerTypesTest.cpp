#include "Boxer/PG2BoxerTypes.h"
#include "Support/Test.h"

using enum EActionType;

static constexpr EActionType At(int32 Value)
{
	return static_cast<EActionType>(Value);
}

// Other places store these numbers.
TEST(BoxerTypes, ActionsKeepTheirNumbers)
{
	EXPECT_EQ(AT_ClinchEnd, At(7));
	EXPECT_EQ(AT_SpecialMoveDefender08, At(24));
	EXPECT_EQ(AT_GreetingOpponent06, At(38));
	EXPECT_EQ(AT_SyncEnd, At(40));
	EXPECT_EQ(AT_HitEnd, At(58));
	EXPECT_EQ(AT_Knockdown_End, At(73));
	EXPECT_EQ(AT_AttackSpecial, At(79));
	EXPECT_EQ(AT_FullBodyEnd, At(91));
	EXPECT_EQ(AT_AttackUppercutRightBody, At(104));
	EXPECT_EQ(AT_Dodge, At(116));
	EXPECT_EQ(AT_Max, At(120));
}

TEST(BoxerTypes, EveryKindKnowsItsActions)
{
	struct FCase
	{
		const char* Name;
		bool (*IsKind)(EActionType);
		std::vector<int32> Values;
	};
	const auto Range = [](int32 First, int32 Last, int32 Step = 1)
	{
		std::vector<int32> Values;
		for (int32 Value = First; Value <= Last; Value += Step)
			Values.push_back(Value);
		return Values;
	};
	const FCase Cases[] = {
		{"sync", IsSyncAction, Range(1, 40)},
		{"attacker", IsAttackerAction, Range(1, 39, 2)},
		{"clinch", IsClinchAction, Range(2, 7)},
		{"clinch out", IsClinchOutAction, {5, 6}},
		{"special move", IsSpecialMoveAction, Range(8, 25)},
		{"special move defender", IsSpecialMoveDefenderAction, Range(8, 24, 2)},
		{"greeting", IsGreeting, Range(27, 38)},
		{"full body", IsFullBodyAction, Range(41, 91)},
		{"hit", IsHitAction, Range(42, 58)},
		{"knockdown", IsKnockdownAction, Range(60, 73)},
		{"spectator", IsKnockdownSpectatorAction, Range(64, 71)},
		{"round end", IsRoundEnd, {75, 76}},
		{"attack parry", IsAttackParryAction, Range(83, 88)},
		{"block parry", IsBlockParryAction, Range(109, 114)},
		{"attack", IsAttackAction, Range(93, 104)},
		{"jab", IsAttackJab, Range(93, 96)},
		{"hook", IsAttackHook, Range(97, 100)},
		{"uppercut", IsAttackUppercut, Range(101, 104)},
		{"body", IsAttackBody, {95, 96, 99, 100, 103, 104}},
		{"left", IsAttackLeft, Range(93, 119, 2)},
	};
	for (const FCase& Case : Cases)
	{
		for (int32 Value = 0; Value < static_cast<int32>(AT_Max); ++Value)
		{
			const bool bExpected = std::find(Case.Values.begin(), Case.Values.end(), Value) != Case.Values.end();
			EXPECT_EQ(Case.IsKind(At(Value)), bExpected) << Case.Name << " " << Value;
		}
	}
	for (int32 Value : {0, 92, 93, 94, 97, 98, 101, 102, 105, 106, 109, 110, 113, 114, 117, 118})
		EXPECT_TRUE(IsAttackHead(At(Value))) << Value;
	for (int32 Value : {95, 96, 99, 100, 103, 104, 107, 108})
		EXPECT_FALSE(IsAttackHead(At(Value))) << Value;
}

TEST(BoxerTypes, ActionsFindTheirCounterparts)
{
	EXPECT_EQ(GetOppositeActionSyncAction(AT_ClinchAttacker), AT_ClinchDefender);
	EXPECT_EQ(GetOppositeActionSyncAction(AT_SpecialMoveDefender03), AT_SpecialMoveAttacker03);
	EXPECT_EQ(GetOppositeActionSyncAction(AT_SyncEnd), AT_GreetingEnd);
	EXPECT_EQ(GetOppositeActionSyncAction(AT_FullBodyBegin), AT_ActionNone);
	EXPECT_EQ(AttackHeadToBody(AT_AttackHookRightHead), AT_AttackHookRightBody);
	EXPECT_EQ(AttackBodyToHead(AT_AttackJabLeftBody), AT_AttackJabLeftHead);

	EXPECT_FALSE(IsAttackBlockParryMatch(AT_AttackJabLeftBody, AT_BlockParryJabLeft));
	EXPECT_TRUE(IsAttackBlockParryMatch(AT_AttackJabLeftBody, AT_BlockParryBodyLeft));
	EXPECT_TRUE(IsAttackBlockParryMatch(AT_AttackUppercutRightHead, AT_BlockParryJabRight));
	EXPECT_FALSE(IsAttackBlockParryMatch(AT_AttackHookLeftHead, AT_BlockParryHeadRight));
}
