#include "FightTuning/FightTuning.h"
#include "FightTuning/PG2ControllerGameplayConfig.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

class FightTuningTest : public testing::Test
{
protected:
	FightTuningTest() { ResetFightTuningConstants(); }
	~FightTuningTest() override { ResetFightTuningConstants(); }
};

TEST_F(FightTuningTest, ReadsEachKindOfNumber)
{
	EXPECT_EQ(GetFightTuningKeys().Num(), 430);
	ApplyFightTuningValues({{TEXT("HEALTH_BASE_VALUE"), TEXT("abc")}, {TEXT("hits_to_break_block"), TEXT("7.9")},
		{TEXT("FOCUS_CONSCIOUSNESS_DROP"), TEXT("79.99")}, {TEXT("bNewFormulaEnabled"), TEXT("TRUE")},
		{TEXT("CONSCIOUSNESS_BONUS_SUPER_FOCUS"), TEXT("5")}, {TEXT("FOCUS_BONUS_PLAYER[AR_Unknown]"), TEXT("5")},
		{TEXT("FOCUS_BONUS_OPPONENT[AR_ReceiveSpecialMove]"), TEXT("9")},
		{TEXT("FOCUS_BONUS_ATTACK[AttackHookLeftBody]"), TEXT("8")},
		{TEXT("HEALTH_MAX_DAMAGE_SCALE[Round2][RoundEnd][HitPartBody][HitTypeHaymaker]"), TEXT("0.7")}});
	EXPECT_EQ(HEALTH_BASE_VALUE, 0.0f);
	EXPECT_EQ(HITS_TO_BREAK_BLOCK, 7);
	EXPECT_EQ(FOCUS_CONSCIOUSNESS_DROP, 79);
	EXPECT_TRUE(bNewFormulaEnabled);
	EXPECT_EQ(CONSCIOUSNESS_BONUS_SUPER_FOCUS, 1.0f);
	EXPECT_EQ(FOCUS_BONUS_PLAYER[0], 0);
	EXPECT_EQ(FOCUS_BONUS_OPPONENT[7], 9);
	EXPECT_EQ(FOCUS_BONUS_ATTACK[6], 8);
	EXPECT_EQ(HEALTH_MAX_DAMAGE_SCALE[1][1][1][1], 0.7f);

	ResetFightTuningConstants();
	EXPECT_EQ(HEALTH_BASE_VALUE, 200.0f);
	EXPECT_EQ(HITS_TO_BREAK_BLOCK, 6);
	EXPECT_FALSE(bNewFormulaEnabled);
	EXPECT_EQ(HEALTH_MAX_DAMAGE_SCALE[1][1][1][1], 0.65f);
}

TEST_F(FightTuningTest, WeightsAlwaysSumToFour)
{
	for (int32 Time = 0; Time < 2; ++Time)
	{
		ApplyFightTuningValues({{TEXT("STRENGTH_WEIGHT"), Time == 0 ? TEXT("2") : TEXT("1.6")}});
		EXPECT_FLOAT_EQ(STRENGTH_WEIGHT, 1.6f);
		EXPECT_FLOAT_EQ(HEALTH_WEIGHT, 0.8f);
	}
	ApplyFightTuningValues({{TEXT("STRENGTH_WEIGHT"), TEXT("0")}, {TEXT("SPEED_WEIGHT"), TEXT("0")},
		{TEXT("STAMINA_WEIGHT"), TEXT("0")}, {TEXT("HEALTH_WEIGHT"), TEXT("0")}});
	EXPECT_EQ(SPEED_WEIGHT, 0.0f);
}

TEST_F(FightTuningTest, ConfigurationChoosesItsSections)
{
	FGameFixture Fixture;
	UPG2GameInstance* Game = Fixture.Start<UPG2GameInstance>();
	Game->InitControllers();
	FPG2OnlineSettingsStore& Store = Game->GetControllerOnlineSettings()->GetStore();
	Store.SetSectionFromText(TEXT("AllResources"),
		TEXT("{\"GameplayConfigCount\":3,\"GameplayConfig_00\":\"First. One\",\"GameplayConfig_01\":\"Second\","
			 "\"GameplayConfig_02\":\"OurCUSTOMRules\",\"HardCount\":1,\"Hard_00\":\"Hard\"}"));
	Store.SetSectionFromText(TEXT("First__One"), TEXT("{\"JAB_RECOVERY\":2,\"HITS_TO_BREAK_BLOCK\":3}"));
	Store.SetSectionFromText(TEXT("Second"), TEXT("{\"JAB_RECOVERY\":4,\"HITS_TO_BREAK_BLOCK\":\"\"}"));
	Store.SetSectionFromText(TEXT("OurCUSTOMRules"), TEXT("{\"JAB_RECOVERY\":8}"));
	Store.SetSectionFromText(TEXT("Hard"), TEXT("{\"JAB_RECOVERY\":16}"));

	UPG2ControllerGameplayConfig* Config = Game->GetControllerGameplayConfig();
	Config->LoadSelectFightConfig();
	EXPECT_EQ(JAB_RECOVERY, 4.0f);
	EXPECT_EQ(HITS_TO_BREAK_BLOCK, 3);
	EXPECT_TRUE(Config->LoadGameplayConfigSection(TEXT("OurCUSTOMRules")));
	EXPECT_EQ(JAB_RECOVERY, 8.0f);
	EXPECT_EQ(HITS_TO_BREAK_BLOCK, 3);

	// A selector names another list; one that leads nowhere changes nothing.
	Store.SetSectionFromText(TEXT("Selector"), TEXT("{\"Gameplay\":\"Hard\"}"));
	Store.SetSectionFromText(TEXT("AllResources_Override"), TEXT("{\"SelectFightConfigCount\":1}"));
	Store.SetSectionFromText(TEXT("AllResources"),
		TEXT("{\"GameplayConfigCount\":1,\"GameplayConfig_00\":\"Second\",\"HardCount\":1,\"Hard_00\":\"Hard\","
			 "\"SelectFightConfig_00\":\"Selector\"}"));
	Config->LoadSelectFightConfig();
	EXPECT_EQ(JAB_RECOVERY, 16.0f);
	EXPECT_EQ(HITS_TO_BREAK_BLOCK, 6);
	Store.SetSectionFromText(TEXT("Selector"), TEXT("{\"Gameplay\":\"Missing\"}"));
	Config->LoadSelectFightConfig();
	EXPECT_EQ(JAB_RECOVERY, 4.0f);
}
