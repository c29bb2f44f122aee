#include "FightTuning/PG2ControllerGameDifficulty.h"

#include "Career/CareerFightReport.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/Log.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerSegmentation.h"

DEFINE_LOG_CATEGORY_STATIC(LogDifficulty, Log, All);

namespace
{
// In the order of EDifficultyFightKind, from Career on.
const TCHAR* const ModeNames[] = {TEXT("Career"), TEXT("CareerLegendary"), TEXT("Tournament"), TEXT("OnlineFight"),
	TEXT("BoxingNight"), TEXT("Challenges")};

struct FListSetting
{
	const TCHAR* Key;
	const TCHAR* Default;
	TArray<float> FGameDifficultyConfig::*List;
};

const FListSetting ListSettings[] = {
	{TEXT("ScoreThresholds"), TEXT("0, 200, 400, 500, 600, 800, 1000"), &FGameDifficultyConfig::ScoreThresholds},
	{TEXT("StatsModificators"), TEXT("0.5, 0.6, 0.8, 1.0, 1.2, 1.5, 2.0"), &FGameDifficultyConfig::StatsModificators},
	{TEXT("AILevelModificators"), TEXT("0.5, 0.6, 0.8, 1.0, 1.2, 1.5, 2.0"),
		&FGameDifficultyConfig::AILevelModificators},
	{TEXT("AITickModificators"), TEXT("2.0, 1.7, 1.4, 1.0, 0.8, 0.6, 0.5"), &FGameDifficultyConfig::AITickModificators},
	{TEXT("WinsRowBonusScores"), TEXT("25, 50"), &FGameDifficultyConfig::WinsRowBonusScores},
	{TEXT("LossesRowBonusScores"), TEXT("-25, -50"), &FGameDifficultyConfig::LossesRowBonusScores},
};

struct FNumberSetting
{
	const TCHAR* Key;
	const TCHAR* Default;
	float FGameDifficultyConfig::*Number;
};

const FNumberSetting NumberSettings[] = {
	{TEXT("StartingPlayerScore"), TEXT("500"), &FGameDifficultyConfig::StartingPlayerScore},
	{TEXT("MaxScorePerFight"), TEXT("50"), &FGameDifficultyConfig::MaxScorePerFight},
	{TEXT("HPScoreWeight"), TEXT("0.5"), &FGameDifficultyConfig::HPScoreWeight},
	{TEXT("TimeScoreWeight"), TEXT("0.5"), &FGameDifficultyConfig::TimeScoreWeight},
	{TEXT("ScoringCurveMinFactor"), TEXT("0.5"), &FGameDifficultyConfig::ScoringCurveMinFactor},
	{TEXT("ScoringCurveMaxFactor"), TEXT("0.5"), &FGameDifficultyConfig::ScoringCurveMaxFactor},
};

TArray<FString> SplitList(const FString& Text)
{
	TArray<FString> Pieces;
	Text.ParseIntoArray(Pieces, TEXT(","));
	for (FString& Piece : Pieces)
		Piece = Piece.TrimStartAndEnd();
	return Pieces;
}

/** The share of his health that a boxer has left; nothing when he was down more often. */
float GetHealthLeft(const FFightStatistic& Boxer, const FFightStatistic& Other)
{
	return Other.OpponentsKDs > Boxer.OpponentsKDs ? 0.0f : static_cast<float>(Boxer.Hpleft) / 100.0f;
}

/** " +14.5" or " -1.7" */
FString GetSummand(float Number)
{
	return (Number < 0.0f ? TEXT(" ") : TEXT(" +")) + FString::SanitizeFloat(Number);
}

const TCHAR* GetResultWord(EFightResult Result)
{
	if (IsWonInRing(Result))
		return TEXT("Win");
	return Result == EFightResult::EFR_Draw ? TEXT("Draw") : TEXT("Lose");
}

/** The player's with what his clothes add to them. */
void AddStats(FPG2EventParameters& Parameters, const TCHAR* Name, const UPG2PlayerProfile* Profile, bool bWithItems)
{
	const UPG2FighterProfile* Fighter = Profile ? Profile->GetCurrentFighter() : nullptr;
	if (!Fighter)
		return;
	TArray<FString> Stats;
	for (const EFighterStat Stat :
		{EFighterStat::EFS_Health, EFighterStat::EFS_Strength, EFighterStat::EFS_Stamina, EFighterStat::EFS_Speed})
		Stats.Add(FString::FromInt(bWithItems ? Fighter->GetStatValue(Stat) : Fighter->GetScaledStat(Stat)));
	Parameters.Texts.Add(Name, FString::Join(Stats, TEXT(", ")));
}
}

float FGameDifficultyConfig::GetRoundScore(
	const FFightStatistic& Player, const FFightStatistic& Opponent, float RoundLength) const
{
	const float Lead = HPScoreWeight * (GetHealthLeft(Player, Opponent) - GetHealthLeft(Opponent, Player));
	// A round that was decided early counts more.
	const float Early = RoundLength > 0.0f ? static_cast<float>(Player.Timeleft) / RoundLength : 0.0f;
	const float Score = MaxScorePerFight * (Lead + FMath::Sign(Lead) * TimeScoreWeight * Early);
	const float Low = MaxScorePerFight * ScoringCurveMinFactor;
	const float High = MaxScorePerFight * ScoringCurveMaxFactor;
	constexpr float QuarterTurn = PI * 0.5f;

	if (Score < Low)
	{
		const float Way = (MaxScorePerFight + Score) / (MaxScorePerFight + Low);
		return MaxScorePerFight * ((LinearScoringDistribution ? Way : FMath::Sin(Way * QuarterTurn)) - 1.0f);
	}
	if (Score < High || High >= MaxScorePerFight)
		return 0.0f;
	const float Way = (Score - High) / (MaxScorePerFight - High);
	return MaxScorePerFight * (LinearScoringDistribution ? Way : 1.0f - FMath::Cos(Way * QuarterTurn));
}

float FGameDifficultyConfig::GetModificator(const TArray<float>& Modificators, float Score) const
{
	const int32 Count = FMath::Min(Modificators.Num(), ScoreThresholds.Num());
	for (int32 Index = 1; Index < Count; ++Index)
	{
		if (ScoreThresholds[Index] < Score)
			continue;
		const float Step = ScoreThresholds[Index] - ScoreThresholds[Index - 1];
		const float Missing = Step == 0.0f ? 0.0f : (ScoreThresholds[Index] - Score) / Step;
		return FMath::Lerp(Modificators[Index], Modificators[Index - 1], Missing);
	}
	return Modificators.IsEmpty() ? 0.0f : Modificators.Last();
}

float FGameDifficultyConfig::GetRowBonus(const TArray<float>& Bonuses, int32 RowBefore)
{
	const int32 Index = FMath::Min(RowBefore, Bonuses.Num()) - 1;
	return Index >= 0 ? Bonuses[Index] : 0.0f;
}

void UPG2ControllerGameDifficulty::ReadConfig(const UPG2ControllerOnlineSettings&)
{
	for (const FString& Mode : SplitList(ReadText(TEXT("GameModes"), FString())))
	{
		int32 Kind = 1;
		for (const TCHAR* ModeName : ModeNames)
		{
			if (Mode == ModeName)
				Configs.Add(static_cast<EDifficultyFightKind>(Kind)).ModeName = ModeName;
			++Kind;
		}
	}
	for (auto& [Kind, Config] : Configs)
		ReadModeConfig(Config);
}

/** Each kind of fight may have its own settings; otherwise those for all kinds hold. */
void UPG2ControllerGameDifficulty::ReadModeConfig(FGameDifficultyConfig& Config) const
{
	for (const FListSetting& Setting : ListSettings)
	{
		TArray<float>& List = Config.*Setting.List;
		List.Empty();
		for (const FString& Piece :
			SplitList(ReadText(Config.ModeName + Setting.Key, ReadText(Setting.Key, Setting.Default))))
			if (Piece.IsNumeric())
				List.Add(FCString::Atof(*Piece));
	}
	for (const FNumberSetting& Setting : NumberSettings)
		Config.*Setting.Number =
			FCString::Atof(*ReadText(Config.ModeName + Setting.Key, ReadText(Setting.Key, Setting.Default)));

	// The one for all kinds is a word, and that of a single kind a number.
	const FString Linear = TEXT("LinearScoringDistribution");
	const bool bUsually = ReadText(Linear, FString()) == TEXT("true");
	Config.LinearScoringDistribution =
		FCString::Atoi(*ReadText(Config.ModeName + Linear, bUsually ? TEXT("1") : TEXT("0"))) != 0;
}

FString UPG2ControllerGameDifficulty::ReadText(const FString& Key, const FString& Default) const
{
	const FString Section = TEXT("GameDifficulty");
	const UPG2ControllerSegmentation* Segmentation = GetGameInstance()->GetControllerSegmentation();
	FString Text = Segmentation ? Segmentation->GetParamString(Key, FString(), Section) : FString();
	if (Text.IsEmpty())
		Text = GetGameInstance()->GetControllerOnlineSettings()->GetString(Key, Section);
	return Text.IsEmpty() ? Default : Text;
}

EDifficultyFightKind UPG2ControllerGameDifficulty::GetFightKind() const
{
	const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	if (!Career)
		return EDifficultyFightKind::None;
	const UPG2NewCareer* Table = Career->GetNewCareerManager();
	const FFightMode& Mode = FFightMode::Chosen(*GetGameInstance());
	const bool bGym = Mode.Type == ECareerEventType::CareerEventType_Gym;
	if (!bGym && Table && Table->IsRegularStageFight())
	{
		const bool bLegendary =
			Career->GetCurrentTierIndex() == 1 && Configs.Contains(EDifficultyFightKind::CareerLegendary);
		return bLegendary ? EDifficultyFightKind::CareerLegendary : EDifficultyFightKind::Career;
	}
	return Mode.Difficulty;
}

float UPG2ControllerGameDifficulty::GetModificator(
	EDifficultyFightKind Kind, TArray<float> FGameDifficultyConfig::*Modificators) const
{
	const FGameDifficultyConfig* Config = Configs.Find(Kind);
	return Config ? Config->GetModificator(Config->*Modificators, GetPlayerSkillScore(Kind)) : 1.0f;
}

float UPG2ControllerGameDifficulty::GetStatsModificator(EDifficultyFightKind Kind) const
{
	return GetModificator(Kind, &FGameDifficultyConfig::StatsModificators);
}

float UPG2ControllerGameDifficulty::GetAILevelModificator(EDifficultyFightKind Kind) const
{
	return GetModificator(Kind, &FGameDifficultyConfig::AILevelModificators);
}

float UPG2ControllerGameDifficulty::GetAITickModificator(EDifficultyFightKind Kind) const
{
	return GetModificator(Kind, &FGameDifficultyConfig::AITickModificators);
}

float UPG2ControllerGameDifficulty::GetPlayerSkillScore(EDifficultyFightKind Kind) const
{
	const FGameDifficultyConfig* Config = Configs.Find(Kind);
	if (!Config)
		return 0.0f;
	return GetGameInstance()->GetPlayerProfile()->GetGameDifficultyData().GetFloat(
		Config->ModeName + TEXT("Score"), Config->StartingPlayerScore);
}

int32 UPG2ControllerGameDifficulty::GetRow(EDifficultyFightKind Kind, const TCHAR* Row) const
{
	const FGameDifficultyConfig* Config = Configs.Find(Kind);
	return Config ? GetGameInstance()->GetPlayerProfile()->GetGameDifficultyData().GetInt(Config->ModeName + Row) : 0;
}

void UPG2ControllerGameDifficulty::ComputePlayerSkillScore(EDifficultyFightKind Kind)
{
	const FGameDifficultyConfig* Config = Configs.Find(Kind);
	const UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get();
	if (!Config || !Fight)
		return;

	const int32 Rounds = FMath::Min(Fight->GetCurrentRound() + 1,
		FMath::Min(Fight->PlayerRoundStatistics.Num(), Fight->OpponentRoundStatistics.Num()));
	float Delta = 0.0f;
	FString Sum = TEXT("(");
	for (int32 Round = 0; Round < Rounds; ++Round)
	{
		const FFightStatistic& Player = Fight->PlayerRoundStatistics[Round];
		const FFightStatistic& Opponent = Fight->OpponentRoundStatistics[Round];
		const int32 Length = Fight->ServerFightConfig.RoundLength;
		const float Score = Config->GetRoundScore(Player, Opponent, static_cast<float>(Length));
		Delta += Score / static_cast<float>(Rounds);
		Sum += GetSummand(Score);
		PG_LOG(LogDifficulty, Log, TEXT("Round:%d PlayerHP=%f (KD=%d) OpponentHP=%f (KD=%d) Time=%f Score=%f"),
			Round + 1, GetHealthLeft(Player, Opponent), Opponent.OpponentsKDs, GetHealthLeft(Opponent, Player),
			Player.OpponentsKDs, static_cast<float>(Length - Player.Timeleft), Score);
	}
	Sum += FString::Printf(TEXT(" )/%d"), Rounds);
	if (const float Bonus = CountRow(*Config); Bonus != 0.0f)
	{
		Sum += GetSummand(Bonus);
		Delta += Bonus;
	}
	SendEndFightAnalytics(Kind, Delta);
	ApplyScoreDelta(Kind, Delta);
	PG_LOG(LogDifficulty, Log, TEXT("PlayerSkillScore=%f ( FightScore = %s =%s )"), GetPlayerSkillScore(Kind), *Sum,
		*GetSummand(Delta));
}

void UPG2ControllerGameDifficulty::LogDebugMessage(const FString& Text) const
{
	PG_LOG(LogDifficulty, Log, TEXT("%s"), *Text);
}

void UPG2ControllerGameDifficulty::SendEndFightAnalytics(EDifficultyFightKind Kind, float Delta) const
{
	UPG2ControllerAnalytics* Analytics = GetGameInstance()->GetControllerAnalytics();
	const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	if (!Analytics || !Career)
		return;

	const bool bCareer = Kind == EDifficultyFightKind::Career || Kind == EDifficultyFightKind::CareerLegendary;
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("results"), GetResultWord(Career->GetLastFightResult()));
	Parameters.Texts.Add(TEXT("gameType"), ModeNames[bCareer ? 0 : static_cast<int32>(Kind) - 1]);
	if (bCareer)
	{
		CareerFightReport::AddPlace(*Career, Parameters);
		CareerFightReport::AddType(*Career, Parameters);
		// A win has moved on to the next opponent.
		const FPostFightSummaryData& Fight = GetGameInstance()->GetControllerPostFight()->GetSummaryData();
		Parameters.Integers.Add(TEXT("currentFight"), Fight.StageLevel + 1);
	}
	Parameters.Floats.Add(TEXT("playerScore"), GetPlayerSkillScore(Kind));
	Parameters.Floats.Add(TEXT("deltaScore"), Delta);
	Parameters.Integers.Add(TEXT("winsRow"), GetWinsInRow(Kind));
	Parameters.Integers.Add(TEXT("lossesRow"), GetLossesInRow(Kind));
	Parameters.Floats.Add(TEXT("aiStatsModificator"), GetStatsModificator(Kind));
	Parameters.Floats.Add(TEXT("aiLevelModificator"), GetAILevelModificator(Kind));
	Parameters.Floats.Add(TEXT("aiTickModificator"), GetAITickModificator(Kind));
	AddStats(Parameters, TEXT("Player_Health_Strength_Stamina_Speed"), GetGameInstance()->GetPlayerProfile(), true);
	AddStats(
		Parameters, TEXT("Opponent_Health_Strength_Stamina_Speed"), GetGameInstance()->GetOpponentProfile(), false);
	Analytics->LogEvent(TEXT("gameDifficulty_endFight"), Parameters);
}

/** One more win or loss. Returns what the row adds to the score. */
float UPG2ControllerGameDifficulty::CountRow(const FGameDifficultyConfig& Config)
{
	const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	const EFightResult Result = Career ? Career->GetLastFightResult() : EFightResult::EFR_None;
	const bool bWon = Result == EFightResult::EFR_Win || Result == EFightResult::EFR_WinByKD;
	if (!bWon && Result != EFightResult::EFR_Lose && Result != EFightResult::EFR_LoseByKD)
		return 0.0f;

	FKeyedRecord& Data = GetGameInstance()->GetPlayerProfile()->GetGameDifficultyData();
	const FString Row = Config.ModeName + (bWon ? TEXT("WinsRow") : TEXT("LossesRow"));
	const int32 RowBefore = Data.GetInt(Row);
	Data.SetInt(Row, RowBefore + 1);
	Data.SetInt(Config.ModeName + (bWon ? TEXT("LossesRow") : TEXT("WinsRow")), 0);
	const float Bonus =
		FGameDifficultyConfig::GetRowBonus(bWon ? Config.WinsRowBonusScores : Config.LossesRowBonusScores, RowBefore);
	if (Bonus != 0.0f)
		PG_LOG(LogDifficulty, Log, TEXT("%d %s in a row score bonus: %f"), RowBefore + 1,
			bWon ? TEXT("wins") : TEXT("losses"), Bonus);
	return Bonus;
}

void UPG2ControllerGameDifficulty::ApplyScoreDelta(EDifficultyFightKind Kind, float Delta)
{
	const FGameDifficultyConfig* Config = Configs.Find(Kind);
	if (!Config)
		return;
	const float Highest =
		Config->ScoreThresholds.IsEmpty() ? Config->StartingPlayerScore : Config->ScoreThresholds.Last();
	const float Score = FMath::Clamp(GetPlayerSkillScore(Kind) + Delta, 0.0f, Highest);
	UPG2PlayerProfile* Profile = GetGameInstance()->GetPlayerProfile();
	Profile->GetGameDifficultyData().SetFloat(Config->ModeName + TEXT("Score"), Score);
	Profile->Save();
}
