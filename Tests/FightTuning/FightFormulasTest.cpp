#include "Boxer/FightFixture.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "Support/Test.h"

class FightFormulas : public testing::Test
{
protected:
	FightFormulas() { ResetFightTuningConstants(); }
	~FightFormulas() override { ResetFightTuningConstants(); }
};

TEST_F(FightFormulas, StatisticsCountFromTheUsualValue)
{
	EXPECT_EQ(GetMaxHealthForStat(50), 200.0f);
	EXPECT_EQ(GetMaxHealthForStat(100), 700.0f);
	EXPECT_EQ(GetMaxHealthForStat(30), 180.0f);
	EXPECT_EQ(GetWalkingSpeed(false, 40), 45);
	EXPECT_EQ(GetWalkingSpeed(false, 75), 60);
	EXPECT_EQ(GetWalkingSpeed(true, 75), 40);
	EXPECT_EQ(GetWalkingSpeed(false, 150), 75);
	EXPECT_FLOAT_EQ(GetHaymakerChargeTimeReduction(200), 0.02f);
	EXPECT_EQ(GetHaymakerChargeTimeReduction(40), 0.0f);
	EXPECT_EQ(GetHaymakerCharge(0.25f), 0.25f);
	HAYMAKER_CHARGE_TIME = 0.0f;
	EXPECT_EQ(GetHaymakerCharge(0.0f), 1.0f);
	EXPECT_EQ(GetDashStaminaCost(200), 0.0f);
	EXPECT_LT(GetDodgeStaminaCost(200), 0.0f);
}

TEST_F(FightFormulas, HealthComesBackByStamina)
{
	const struct
	{
		EActionType Action;
		bool bStunned;
		float StaminaRatio;
		float Regen;
	} Cases[] = {
		{EActionType::AT_ClinchAttacker, true, 0.5f, 0.1f},
		{EActionType::AT_Block, true, 0.5f, 0.0f},
		{EActionType::AT_Block, false, 0.0f, 0.01f},
		{EActionType::AT_Block, false, 0.03f, 0.02f},
		{EActionType::AT_Block, false, 1.0f, 0.05f},
		{EActionType::AT_Block, false, 1.1f, 0.0f},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(GetHealthRegen(Case.Action, Case.bStunned, false, Case.StaminaRatio), Case.Regen)
			<< Case.StaminaRatio;
}

TEST_F(FightFormulas, DifferencesCountOnlyWithTheNewFormula)
{
	EXPECT_EQ(ScaleHealthChangeByStrength(90, 10, 30.0f), 30.0f);
	bNewFormulaEnabled = true;
	EXPECT_EQ(ScaleHealthChangeByStrength(50, 50, -30.0f), -30.0f);
	EXPECT_EQ(ScaleHealthChangeByStrength(50, 50, -0.2f), -1.0f);
	EXPECT_EQ(ScaleHealthChangeByStrength(50, 50, -8000.0f), -5000.0f);
	EXPECT_LT(ScaleHealthChangeByStrength(90, 10, -30.0f), -45.0f);
	EXPECT_EQ(ScaleBySpeedDifference(50, 50, 3.0f), 2.0f);
	EXPECT_EQ(ScaleBySpeedDifference(50, 50, 0.05f), 0.1f);
	FACTOR_IMPACT = 0.0f;
	EXPECT_EQ(ScaleBySpeedDifference(90, 10, 3.0f), 3.0f);
}

TEST_F(FightFormulas, PunchesTakeStrengthAndStamina)
{
	FFightFixture Game;
	ResetFightTuningConstants();
	UPG2FighterProfile* Profile = Game.Boxer->FighterProfile;
	const auto GetDamage = [&](EActionType Attack, float Stamina, float Charge)
	{ return ComputePunchDamage(Attack, Profile, Game.Boxer, Stamina, Charge); };
	const EActionType Jab = EActionType::AT_AttackJabRightHead;
	// 60 for strength and speed.
	EXPECT_FLOAT_EQ(GetDamage(Jab, 100.0f, 0.0f), 60.0f);
	EXPECT_FLOAT_EQ(GetDamage(EActionType::AT_AttackUppercutLeftBody, 100.0f, 0.0f), 300.0f);
	EXPECT_FLOAT_EQ(GetDamage(Jab, 100.0f, 0.5f), 75.0f);
	EXPECT_FLOAT_EQ(GetDamage(Jab, 100.0f, 1.0f), 120.0f);
	EXPECT_FLOAT_EQ(GetDamage(Jab, 3.0f, 0.0f), 12.0f);
	EXPECT_FLOAT_EQ(GetDamage(Jab, 0.0f, 0.0f), 6.0f);
	EXPECT_EQ(GetDamage(EActionType::AT_Block, 100.0f, 0.0f), 0.0f);

	const auto GetDetail = [&](EActionType Attack, int32 Combo, int32 SameHand, float Charge)
	{ return ComputeAttackDetail(Attack, Profile, Game.Boxer, 1, Combo, SameHand, false, true, 100.0f, Charge, 0.5f); };
	const FAttackDetail Single = GetDetail(Jab, 0, 2, 0.0f);
	EXPECT_FLOAT_EQ(Single.StaminaCost, 15.0f);
	EXPECT_FLOAT_EQ(Single.StaminaMaxHitScale, 0.004f);
	EXPECT_FLOAT_EQ(Single.HealthMaxScale, 0.25f);
	EXPECT_FLOAT_EQ(Single.Rate, 0.9f);
	const FAttackDetail Combo = GetDetail(EActionType::AT_AttackHookLeftBody, 1, 2, 1.0f);
	EXPECT_FLOAT_EQ(Combo.StaminaCost, 30.0f);
	EXPECT_EQ(Combo.StaminaMaxMissScale, 0.0f);
	EXPECT_FLOAT_EQ(Combo.StaminaDamageScale, 0.3f);
	EXPECT_FLOAT_EQ(Combo.HealthMaxScale, 0.6f);
}
