#include "Core/Base64.h"
#include "Fighter/PG2FighterAppearance.h"
#include "Fighter/PG2FighterBasicInfo.h"
#include "Fighter/PG2FighterCareerProgress.h"
#include "Fighter/PG2GhostStyle.h"
#include "Fighter/PG2LegacyItems.h"
#include "Fighter/PG2RecordJson.h"
#include "Support/Test.h"

namespace
{

/** Writes down what a record tells about its changes. */
class FHeard
{
public:
	explicit FHeard(FProfileChangedEvent& Event)
	{
		Event.AddLambda([this](const FProfileChangedEventArgs& Change)
			{ Texts += (Texts.empty() ? "" : " ") + Change.Text.ToUtf8(); });
	}

	std::string Take() { return std::exchange(Texts, {}); }

private:
	std::string Texts;
};

}

TEST(FightRecord, CountsResultsAndTellsThem)
{
	FFightRecord Record;
	FHeard Heard(Record.OnChanged);
	const struct
	{
		EFightOutput Output;
		const char* Changes;
	} Fights[] = {
		{EFightOutput::EFO_WonByKO, "KOs=1 Wins=1 WinningStreak=1 BestStreak=1"},
		{EFightOutput::EFO_Won, "Wins=2 WinningStreak=2 BestStreak=2"},
		{EFightOutput::EFO_Draw, "Draws=1"},
		{EFightOutput::EFO_LostByKO, "Losses=1 WinningStreak=0"},
		{EFightOutput::EFO_Lost, "Losses=2 WinningStreak=0"},
		{EFightOutput::EFO_Won, "Wins=3 WinningStreak=1"},
		{EFightOutput::EFO_Max, ""},
	};
	for (const auto& Fight : Fights)
	{
		Record.RecordResult(Fight.Output);
		EXPECT_EQ(Heard.Take(), Fight.Changes);
	}
	EXPECT_EQ(Record.BestStreak, 2);
	EXPECT_TEXT(Record.ToText(), TEXT("3-2-1, 1 KO"));

	Record.AddPendingLoss();
	Record.RemovePendingLoss();
	EXPECT_TEXT(Record.ToText(), TEXT("3-2-1, 1 KO"));
}

TEST(ProfileChangedEvent, ListenersBelongToThePlace)
{
	FFightRecord Record;
	FHeard Heard(Record.OnChanged);
	FFightRecord Copy = Record;
	Copy.SetWins(7);
	EXPECT_EQ(Heard.Take(), "");
	Record = Copy;
	Record.SetLosses(1);
	EXPECT_EQ(Heard.Take(), "Losses=1");
}

TEST(LegacyItems, HaveSuccessors)
{
	const struct
	{
		const TCHAR* Retired;
		const TCHAR* Successor;
	} Cases[] = {
		{TEXT("premium_set_gloves_21"), TEXT("premium_set_gloves_34")},
		{TEXT("premium_set_shoes_22"), TEXT("premium_set_shoes_36")},
		{TEXT("premium_set_pants_19"), TEXT("normal_pants_5")},
		{TEXT("premium_set_shoes_33"), TEXT("normal_shoes_5")},
		{TEXT("body_12"), TEXT("body_18")},
		{TEXT("body_13"), TEXT("body_20")},
		{TEXT("body_1"), TEXT("")},
		{TEXT("body_17"), TEXT("")},
		{TEXT("premium_set_shoes_34"), TEXT("premium_set_shoes_34")},
		{TEXT("Body_1"), TEXT("Body_1")},
		{TEXT("body_18"), TEXT("body_18")},
		{TEXT(""), TEXT("")},
	};
	for (const auto& Case : Cases)
		EXPECT_TEXT(FixLegacyItemUID(Case.Retired), Case.Successor) << FString(Case.Retired).ToUtf8();

	// Fighters that were saved in retired clothes find the new ones on.
	FFighterAppearance Old;
	Old.EquippedItems[3] = TEXT("premium_set_gloves_21");
	EXPECT_TEXT(FFighterAppearance::FromJson(Old.ToJson()).EquippedItems[3], TEXT("premium_set_gloves_34"));
}

TEST(FighterAppearance, ReadsCodes)
{
	const FString Hex =
		TEXT("3a08c27f3a817d4c7d7f5cc993a6e3f776e533eb39d9b52ba90e1c0000008181818184001381ff5e820000017f05");
	const FFighterAppearance Appearance = FFighterAppearance::FromHexCode(Hex);
	EXPECT_EQ(Appearance.Morphs[0], 0x3a);
	EXPECT_EQ(Appearance.Morphs[40], 0x82);
	EXPECT_EQ(Appearance.Race, EFighterRace::EFR_White);
	EXPECT_EQ(Appearance.SkinTone, 127);
	EXPECT_EQ(Appearance.EyesColor, 5);

	const FString Base64 = TEXT("OgjCfzqBfUx9f1zJk6bj93blM+s52bUrqQ4cAAAAgYGBgYQAE4H/XoIAAAF/BQ");
	const FFighterAppearance Same = FFighterAppearance::FromHexCode(Base64);
	EXPECT_TRUE(std::equal(std::begin(Same.Morphs), std::end(Same.Morphs), Appearance.Morphs));

	EXPECT_EQ(FFighterAppearance::FromHexCode(TEXT("3a08")).Morphs[0], 127);
}

TEST(FighterMorphs, SpreadBytesOverTheirRanges)
{
	uint8 Bytes[MorphCount] = {};
	Bytes[static_cast<int32>(EMorphType::EMT_Bone_HeadScY_Scale)] = 127;
	Bytes[static_cast<int32>(EMorphType::EMT_Morph_HEALTH_Sculpt)] = 255;
	Bytes[static_cast<int32>(EMorphType::EMT_Morph_CHEST)] = 51;
	const FFighterMorphs Morphs(Bytes);
	EXPECT_FLOAT_EQ(Morphs.Bone_HeadScZ_Scale, -1.0f);
	EXPECT_NEAR(Morphs.Bone_HeadScY_Scale, -0.0039f, 0.0001f);
	EXPECT_FLOAT_EQ(Morphs.Morph_HEALTH_Sculpt, 1.15f);
	EXPECT_FLOAT_EQ(Morphs.Morph_CHEST, 0.2f);
}

TEST(FighterCareerProgress, PacksWhatOpponentsWereMeasuredBy)
{
	const FCareerOpponentKey Late{4, 9, 2, 4};
	FFighterCareerProgress Progress;
	Progress.SetOpponentStat({0, 3, 0, 0}, 0, 256);
	Progress.SetOpponentStat(Late, 3, 70000);
	Progress.SetOpponentStat({5, 0, 0, 0}, 0, 1);

	const TSharedPtr<FJsonObject> Saved = Progress.ToJson();
	const FFighterCareerProgress Read = FFighterCareerProgress::FromJson(Saved);
	EXPECT_EQ(Read.GetOpponentStat({0, 3, 0, 0}, 0), 256);
	EXPECT_EQ(Read.GetOpponentStat(Late, 3), 65535);
	EXPECT_EQ(Read.GetOpponentStat(Late, 2), 0);
	EXPECT_EQ(Read.GetOpponentStat({-1, 0, 0, 0}, 0), 0);

	// 180 zeros, the value, then rows of zeros up to the last value.
	EXPECT_TRUE(Saved->GetStringField(TEXT("OS")).StartsWith(TEXT("AAC0AAEAAP8AAP8"), ESearchCase::CaseSensitive));
}

TEST(FighterCareerProgress, SurvivesTornAndEndlessPacks)
{
	TArray<uint8> Endless;
	for (int32 Run = 0; Run < 50; ++Run)
		Endless.Append({0, 0, 255, 1, 1});
	for (const TArray<uint8>& Bytes : {TArray<uint8>{7, 0, 0, 0}, TArray<uint8>{7, 0, 9}, Endless})
	{
		const TSharedPtr<FJsonObject> Saved = MakeShared<FJsonObject>();
		Saved->SetStringField(TEXT("OS"), FBase64::Encode(Bytes));
		const FFighterCareerProgress Read = FFighterCareerProgress::FromJson(Saved);
		EXPECT_EQ(Read.GetOpponentStat({}, 0), Bytes[0]);
		EXPECT_EQ(Read.GetOpponentStat({4, 9, 2, 4}, 3), 0);
	}
}

TEST(FighterCareerProgress, SumsStars)
{
	FFighterCareerProgress Progress;
	FCareerStageProgress& Stage = Progress.GetOrAddStage(3, 2);
	Stage.Stars[0] = 1;
	Stage.Stars[2] = 200;
	EXPECT_EQ(Progress.GetStageProgress(3, 2), 4);
	EXPECT_EQ(Progress.GetStageProgress(3, 3), 0);
	EXPECT_EQ(Progress.GetStageProgress(2, 0), 0);
}

TEST(GhostStyle, FollowsTheLastFights)
{
	FGhostStyle Style;
	EXPECT_TEXT(Style.ToAIPersonality(),
		TEXT("Core=5; Aggression=5; Block=2; Parry=2; Dodge=2; Attack=5; Clinch=5; "
			 "Focus=5; KDMinigame=8; Dash=5; Side=5; ClinchMinigame=2"));

	Style.Add({.Aggression = 0.66f, .Block = 0.4f, .Dodge = 0.75f, .Parry = 0.8f, .ParriedShare = 0.6f});
	Style.Add({.Block = 0.8f, .ClinchTaps = 0.004f});
	EXPECT_FLOAT_EQ(Style.Block, 0.6f);
	EXPECT_TEXT(Style.ToAIPersonality(),
		TEXT("Core=5; Aggression=5; Block=5; Parry=8; Dodge=5; Attack=5; Clinch=5; "
			 "Focus=5; KDMinigame=8; Dash=5; Side=5; ClinchMinigame=5"));
}
