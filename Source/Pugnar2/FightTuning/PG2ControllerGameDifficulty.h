#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerGameDifficulty.generated.h"

struct FFightStatistic;

/** Fights whose difficulty follows the player; each kind has a score of its own. */
enum class EDifficultyFightKind : int32
{
	None,
	Career,
	CareerLegendary,
	Tournament,
	OnlineFight,
	BoxingNight,
	Challenges
};

/** How one kind of fight gets harder or easier. */
struct FGameDifficultyConfig
{
	/** Begins the keys of its settings, and those under which the player's profile keeps the score. */
	FString ModeName;
	/** Ascending scores, and what each of them makes of the opponent. */
	TArray<float> ScoreThresholds;
	TArray<float> StatsModificators;
	TArray<float> AILevelModificators;
	TArray<float> AITickModificators;
	/** From the second fight of a row on; the last one counts for all that follow. */
	TArray<float> WinsRowBonusScores;
	TArray<float> LossesRowBonusScores;
	float StartingPlayerScore = 500.0f;
	/** A round counts up to this much, for or against the player. */
	float MaxScorePerFight = 50.0f;
	float HPScoreWeight = 0.5f;
	float TimeScoreWeight = 0.5f;
	bool LinearScoringDistribution = false;
	/** Between these parts of the greatest score a round doesn't count. */
	float ScoringCurveMinFactor = 0.0f;
	float ScoringCurveMaxFactor = 0.0f;

	float GetRoundScore(const FFightStatistic& Player, const FFightStatistic& Opponent, float RoundLength) const;
	float GetModificator(const TArray<float>& Modificators, float Score) const;
	static float GetRowBonus(const TArray<float>& Bonuses, int32 RowBefore);
};

/**
 * Keeps a score of how well the player fights, and makes the coming opponents stronger and quicker in mind for a good
 * player, weaker and slower for one who keeps losing.
 */
UCLASS()
class UPG2ControllerGameDifficulty : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Each group of players may have opponents of its own. */
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	/** Of the fight that is chosen, or was just fought. */
	EDifficultyFightKind GetFightKind() const;

	// For kinds that aren't managed these are 1, and scores and rows 0.
	float GetStatsModificator(EDifficultyFightKind Kind) const;
	float GetAILevelModificator(EDifficultyFightKind Kind) const;
	float GetAITickModificator(EDifficultyFightKind Kind) const;

	float GetPlayerSkillScore(EDifficultyFightKind Kind) const;
	int32 GetWinsInRow(EDifficultyFightKind Kind) const { return GetRow(Kind, TEXT("WinsRow")); }
	int32 GetLossesInRow(EDifficultyFightKind Kind) const { return GetRow(Kind, TEXT("LossesRow")); }

	/** After a fight, or when the player surrenders. */
	void ComputePlayerSkillScore(EDifficultyFightKind Kind);
	void ApplyScoreDelta(EDifficultyFightKind Kind, float Delta);
	/** What became of an opponent. */
	void LogDebugMessage(const FString& Text) const;

private:
	TMap<EDifficultyFightKind, FGameDifficultyConfig> Configs;

	void ReadModeConfig(FGameDifficultyConfig& Config) const;
	FString ReadText(const FString& Key, const FString& Default) const;
	float GetModificator(EDifficultyFightKind Kind, TArray<float> FGameDifficultyConfig::*Modificators) const;
	int32 GetRow(EDifficultyFightKind Kind, const TCHAR* Row) const;
	float CountRow(const FGameDifficultyConfig& Config);
	/** Before the score changes. */
	void SendEndFightAnalytics(EDifficultyFightKind Kind, float Delta) const;
};
