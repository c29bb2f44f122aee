#include "Fighter/PG2Boost.h"
#include "Boxer/PG2BoxerTypes.h"
#include "Fighter/PG2FighterProfile.h"
#include "Support/Test.h"
#include "World/World.h"

namespace
{

FBoost MakeBoost(std::initializer_list<TPair<FString, FString>> Values)
{
	FPG2ConfigRow Row;
	Row.Values = Values;
	return FBoost(Row);
}

}

TEST(Boost, ReadsItsRow)
{
	const FBoost Boost = MakeBoost({{TEXT("BoostUID"), TEXT("Boost_03")}, {TEXT("OnlyForItems"), TEXT("yes")},
		{TEXT("EffectValue"), TEXT("5,,10,1,2")},
		{TEXT("EffectType"), TEXT("hpregvalue, StaminaRegValue,DmgSpecialMovePart1Value\t")},
		{TEXT("EffectTime"), TEXT("-2.5")}, {TEXT("HudGlowColour"), TEXT("10,20")}, {TEXT("Cost"), TEXT("300")},
		{TEXT("BS_SAMPLE2_RANGE"), TEXT("25,50,100")}, {TEXT("BS_SAMPLE3_ADD_REROLL9"), TEXT("7")}});
	EXPECT_TEXT(Boost.BoostUID, TEXT("Boost_03"));
	EXPECT_TRUE(Boost.OnlyForItems);
	EXPECT_EQ(Boost.Cost, 300);
	EXPECT_EQ(Boost.HudGlowColour, FColor(10, 20, 0));
	EXPECT_TRUE(Boost.BoostShopSamples[1].Range == TArray<int32>({25, 50, 100}));
	EXPECT_TRUE(Boost.BoostShopSamples[2].Rerolls[9] == TArray<int32>({7}));

	ASSERT_EQ(Boost.Effects.Num(), 4);
	EXPECT_EQ(Boost.Effects[0]->Effect, EBoostEffect::EBE_HpRegValue);
	EXPECT_EQ(Boost.Effects[0]->Time, -2.5f);
	EXPECT_EQ(Boost.Effects[1]->Effect, EBoostEffect::EBE_FaceDamageByHit);
	EXPECT_EQ(Boost.Effects[1]->Value, 10.0f);
	EXPECT_EQ(Boost.Effects[2]->Effect, EBoostEffect::EBE_DmgSpecialMovePart1Value);
	EXPECT_EQ(Boost.Effects[3]->Effect, EBoostEffect::EBE_StaminaStopConsumption);
}

TEST(Boost, ChangesItsFightersNumbersInTime)
{
	UWorld* World = NewObject<UWorld>();
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	const FBoost Boost = MakeBoost({{TEXT("BoostUID"), TEXT("Boost_01")}, {TEXT("EffectValue"), TEXT("5,10,20")},
		{TEXT("EffectType"), TEXT("HpRegValue,StaminaRegPercent,DmgJabValue")}, {TEXT("EffectTime"), TEXT("0,3,-10")}});
	Fighter->AttachBoost(Boost);
	Fighter->AttachBoost(Boost);
	ASSERT_EQ(Fighter->Boosts.Num(), 1);

	const FFightModifier& Modifiers = Fighter->GetModifiers();
	Fighter->Boosts[0].StartEffects(World);
	Fighter->Boosts[0].StartEffects(World);
	EXPECT_EQ(Modifiers.HpRegValue, 5.0f);
	EXPECT_EQ(Modifiers.StaminaRegPercent, 11.0f);
	World->GetTimerManager().Tick(4.0f);
	EXPECT_EQ(Modifiers.StaminaRegPercent, 1.0f);
	EXPECT_EQ(Modifiers.DmgJabValue, 0.0f);
	// Ten seconds before the end of a round, which has a minute where nothing else is known.
	World->GetTimerManager().Tick(47.0f);
	EXPECT_EQ(Modifiers.DmgJabValue, 20.0f);

	Fighter->ClearBoosts();
	EXPECT_EQ(Modifiers.HpRegValue, 0.0f);
	EXPECT_EQ(Modifiers.DmgJabValue, 0.0f);
	EXPECT_TRUE(Fighter->Boosts.IsEmpty());
	EXPECT_FALSE(Boost.Effects[0]->isActive);
}

TEST(Boost, WaitsInVainOnceItIsTakenAway)
{
	UWorld* World = NewObject<UWorld>();
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	Fighter->AddBoostToProfile(EBoostEffect::EBE_DmgJabValue, false, -10.0f, 20.0f);
	Fighter->Boosts[0].StartEffects(World);
	Fighter->ClearBoosts();
	World->GetTimerManager().Tick(60.0f);
	EXPECT_EQ(Fighter->GetModifiers().DmgJabValue, 0.0f);
}

/** The fight has taken what it gives at once; taking it away again must not turn it into its opposite. */
TEST(Boost, CanBeUsedUp)
{
	UWorld* World = NewObject<UWorld>();
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	FFightModifier& Modifiers = Fighter->GetModifiers();
	Fighter->AddBoostToProfile(EBoostEffect::EBE_HpMaxValue, false, 0.0f, 30.0f);
	Fighter->AddBoostToProfile(EBoostEffect::EBE_StaminaMaxPercent, false, 0.0f, 0.2f);
	Fighter->AddBoostToProfile(EBoostEffect::EBE_DmgHeadPercent, false, 0.0f, 0.5f);
	for (FBoost& Boost : Fighter->Boosts)
		Boost.StartEffects(World);
	EXPECT_EQ(Modifiers.HpMaxValue, 30.0f);
	Modifiers.HpMaxValue = 0.0f;
	Modifiers.StaminaMaxPercent = 1.0f;
	// That of another one, such as his focus.
	Modifiers.DmgHeadPercent += 0.25f;
	Fighter->RemoveAllBoosts();
	EXPECT_EQ(Modifiers.HpMaxValue, 0.0f);
	EXPECT_EQ(Modifiers.StaminaMaxPercent, 1.0f);
	EXPECT_EQ(Modifiers.DmgHeadPercent, 1.25f);
}

TEST(Boost, LearnsTheKindOfTheFirstPunch)
{
	UWorld* World = NewObject<UWorld>();
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	Fighter->AddBoostToProfile(EBoostEffect::EBE_FirstAttackTypeIncreaseDmgValue, true, 0.0f, 5.0f);
	Fighter->AddBoostToProfile(EBoostEffect::EBE_HpRegValue, true, 0.0f, 2.0f);
	for (FBoost& Boost : Fighter->Boosts)
		Boost.StartEffects(World);
	const FFightModifier& Modifiers = Fighter->GetModifiers();
	EXPECT_EQ(Modifiers.HpRegValue, 2.0f);

	Fighter->OnPunchLanded(EActionType::AT_AttackHookLeftBody, World);
	Fighter->OnPunchLanded(EActionType::AT_AttackJabLeftHead, World);
	EXPECT_EQ(Modifiers.HpRegValue, 0.0f);
	EXPECT_EQ(Modifiers.DmgHookValue, 5.0f);
	EXPECT_EQ(Modifiers.DmgJabValue, 0.0f);
}
