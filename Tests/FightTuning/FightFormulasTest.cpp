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
