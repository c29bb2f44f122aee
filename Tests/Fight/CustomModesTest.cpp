#include "Fight/PG2CustomModesManager.h"

#include "Fight/FightLevel.h"
#include "Fighter/PG2FighterProfile.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

TEST(CustomModes, BoundWhatBoxersMayDo)
{
	FFightLevel Level;
	FPG2OnlineSettingsStore& Store = Level.Instance->GetControllerOnlineSettings()->GetStore();
	Store.SetSectionFromText(TEXT("BareHands"),
		TEXT("{\"Disabler\": \"Disable:HookLeftHead,Haymaker\", \"StatsMax\": \"Health=50, MaxKD=1,Nonsense=7\","
			 "\"StatsScale\": \"Strength=2,Health=8\","
			 "\"GameplayConfig\": \"SlowHands\", \"Boosts\": \"Boost_05\"}"));
	Store.SetSectionFromText(TEXT("SlowHands"), TEXT("{\"JAB_RECOVERY\": 3}"));
	UPG2CustomModesManager* Modes = Level.Instance->GetCustomModesManager();
	Modes->SelectMode(TEXT("BareHands"));
	EXPECT_EQ(Modes->GetActiveMode()->AllowedActions, ~(0x10 | 0x80000));
	EXPECT_EQ(JAB_RECOVERY, 3.0f);

	const int32 Strength = Level.GetPlayer().StrengthStat;
	Level.StartRound();
	EXPECT_EQ(Level.GetPlayer().StrengthStat, 2 * Strength);
	EXPECT_EQ(Level.GetPlayer().TotalHealth, GetMaxHealthForStat(50));
	EXPECT_EQ(Level.GetOpponent().StatLimits.StatsMax[0], 50.0f);
	EXPECT_EQ(Level.GetOpponent().StatLimits.StatsMax[11], 1.0f);
	EXPECT_EQ(Level.GetOpponent().StatLimits.StatsMin[0], -1.0f);
	EXPECT_EQ(Level.GetPlayer().FeatureMask & 0x80010, 0);
	EXPECT_TRUE(Level.GetOpponent().FighterProfile->Boosts.ContainsByPredicate(
		[](const FBoost& Boost) { return Boost.BoostUID == TEXT("Boost_05"); }));

	// The clock waits for a rule that says so.
	EXPECT_TRUE(Modes->OnFightEvent(ECustomModeEvent::Pause, &Level.GetPlayer()));
	Level.Game.Tick(3.0f, 0.1f);
	EXPECT_EQ(Level.Fight->RoundTime, 0);
	EXPECT_FALSE(Modes->OnFightEvent(ECustomModeEvent::Resume, nullptr));
}
