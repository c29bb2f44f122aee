#include "Boxer/FightFixture.h"
#include "Boxer/PG2RepThrottles.h"
#include "Fighter/PG2FighterProfile.h"
#include "FightTuning/FightTuning.h"

namespace
{

/** What one test changes of the tuning is forgotten after it. */
struct BoxerNumbers : testing::Test
{
	FFightFixture Game;
	APG2BoxerFight& Boxer = *Game.Boxer;
	FFightModifier& Modifiers = Game.Boxer->FighterProfile->GetModifiers();

	virtual void TearDown() override { ResetFightTuningConstants(); }
};

}

TEST_F(BoxerNumbers, NobodyGoesDownAfterTheBell)
{
	Boxer.Health = 30.0f;
	Game.SetTimeLeft(0);
	Boxer.ChangeHealth(true, -1000.0f);
	EXPECT_EQ(Boxer.Health, 1.0f);
	Game.SetTimeLeft(5);
	Boxer.ChangeHealth(true, -1000.0f);
	EXPECT_EQ(Boxer.Health, 0.0f);
	EXPECT_EQ(Boxer.HealthRegenCooldown, HEALTH_REGEN_DROP_COOLDOWN);
}

TEST_F(BoxerNumbers, HealthAndItsCeiling)
{
	Boxer.TotalHealth = 600.0f;
	Boxer.Health = Boxer.MaxHealth = 300.0f;
	Boxer.ChangeHealth(true, 50.0f);
	EXPECT_EQ(Boxer.Health, 300.0f);
	Boxer.ChangeHealth(true, 50.0f, true);
	EXPECT_EQ(Boxer.MaxHealth, 350.0f);
	Boxer.ChangeHealth(false, 500.0f);
	EXPECT_EQ(Boxer.MaxHealth, 500.0f);
	Boxer.ChangeMaxHealth(true, -1000.0f);
	EXPECT_EQ(Boxer.MaxHealth, 1.0f);
	EXPECT_EQ(Boxer.Health, 500.0f);

	Modifiers.HpStopConsumption = 1.0f;
	Boxer.MaxHealth = 600.0f;
	Boxer.ChangeHealth(true, -10.0f);
	EXPECT_EQ(Boxer.Health, 500.0f);
	Boxer.ChangeHealth(true, 10.0f);
	EXPECT_EQ(Boxer.Health, 510.0f);
}

TEST_F(BoxerNumbers, SpendingStaminaCostsSenses)
{
	CONSCIOUSNESS_STAMINA_IMPACT = 0.1f;
	Boxer.ChangeStamina(true, -5.0f);
	EXPECT_NEAR(Boxer.Consciousness, 90.0f, 0.01f);
	EXPECT_GT(Boxer.StaminaRegenCooldown, 0.0f);
	Boxer.Consciousness = 90.0f;
	Boxer.ChangeStamina(true, -5.0f);
	EXPECT_EQ(Boxer.Consciousness, 90.0f);
	EXPECT_EQ(Boxer.Stamina, 90.0f);

	Modifiers.StaminaStopConsumption = 1.0f;
	Boxer.StaminaRegenCooldown = 0.0f;
	Boxer.ChangeStamina(true, -5.0f);
	Boxer.ChangeStamina(false, 0.0f);
	EXPECT_EQ(Boxer.Stamina, 90.0f);
	EXPECT_EQ(Boxer.StaminaRegenCooldown, 0.0f);

	Boxer.ChangeMaxStamina(true, -1000.0f);
	EXPECT_EQ(Boxer.MaxStamina, 100.0f * STAMINA_MAX_TRESHOLD);
}

TEST_F(BoxerNumbers, BoundsOfTheOtherNumbers)
{
	Boxer.ChangeConsciousness(true, -500.0f);
	EXPECT_EQ(Boxer.Consciousness, -100.0f);
	Boxer.ChangeFocus(true, 1000.0f);
	EXPECT_EQ(Boxer.Focus, Boxer.TotalFocus);
	Boxer.SpecialMoveLevel = 2;
	Boxer.SpecialMove = 0.5f;
	Boxer.ChangeSpecialMove(true, 1.0f);
	EXPECT_NEAR(Boxer.SpecialMove, 2.0f / 3.0f, 0.001f);

	// A special fight halves what is lost and lets nobody fall below 200.
	Boxer.StatLimits.StatsScale[static_cast<int32>(EBoxerStatsRange::EBSR_HealthPoints)] = 0.5f;
	Boxer.StatLimits.StatsMin[static_cast<int32>(EBoxerStatsRange::EBSR_HealthPoints)] = 200.0f;
	Boxer.ChangeHealth(true, -100.0f);
	EXPECT_EQ(Boxer.Health, 450.0f);
	Boxer.ChangeHealth(true, -800.0f);
	EXPECT_EQ(Boxer.Health, 200.0f);
}

TEST_F(BoxerNumbers, BoostsGiveThingsAtOnce)
{
	Boxer.MaxHealth = 400.0f;
	Boxer.Health = 300.0f;
	Boxer.MaxStamina = 80.0f;
	Boxer.Stamina = 50.0f;
	Modifiers.HpFillPercent = 0.2f;
	Modifiers.StaminaMaxPercent = 1.1f;
	Modifiers.FocusFillInstantLastRound = 1.0f;
	Boxer.ApplyFightModifiers();
	EXPECT_NEAR(Boxer.MaxHealth, 500.0f, 0.01f);
	EXPECT_NEAR(Boxer.Health, 400.0f, 0.01f);
	EXPECT_NEAR(Boxer.MaxStamina, 90.0f, 0.01f);
	EXPECT_NEAR(Boxer.Stamina, 55.0f, 0.01f);
	EXPECT_EQ(Modifiers.HpFillPercent, 0.0f);
	EXPECT_EQ(Boxer.Focus, 0.0f);

	Game.Fight->RoundIndex = 2;
	Boxer.ApplyFightModifiers();
	EXPECT_EQ(Boxer.Focus, 100.0f);
	EXPECT_NEAR(Boxer.Health, 400.0f, 0.01f);
}

TEST_F(BoxerNumbers, ResetKeepsHealthAndFillsTheRest)
{
	Boxer.Health = 123.0f;
	Boxer.Stamina = 10.0f;
	Boxer.HealthStat = Boxer.StaminaStat = 0;
	Boxer.ResetBoxer();
	EXPECT_EQ(Boxer.Health, 123.0f);
	EXPECT_EQ(Boxer.Stamina, 100.0f);
	EXPECT_EQ(Boxer.Consciousness, static_cast<float>(CONSCIOUSNESS_MIN));
	EXPECT_EQ(Boxer.PerfectDodgeState, EPerfectDodge::PD_Open);
}

TEST(RepThrottles, NumbersTravelNowAndThenAndAtOnceWhenTheyAreSetAnew)
{
	constexpr int32 FramesBetween = 10;
	FPG2RepThrottles Throttles;
	const auto CountTravels = [&Throttles](int32 Frames)
	{
		int32 Travels = 0;
		for (; Frames > 0; --Frames)
		{
			Throttles.Advance(REP_VALUE_HEALTH / FramesBetween);
			Travels += Throttles.IsDue(TEXT("Health"));
		}
		return Travels;
	};
	EXPECT_EQ(CountTravels(1), 1);
	EXPECT_EQ(CountTravels(FramesBetween - 2), 0);
	EXPECT_EQ(CountTravels(3 * FramesBetween), 3);
	Throttles.Force(TEXT("Stamina"));
	EXPECT_EQ(CountTravels(1), 0);
	Throttles.Force(TEXT("Health"));
	EXPECT_EQ(CountTravels(1), 1);
	EXPECT_TRUE(Throttles.IsDue(TEXT("Opponent")));
}
