#pragma once

#include "Controllers/PG2Controller.h"
#include "Fight/PG2FightStatistic.h"
#include "World/TimerManager.h"
#include "PG2ControllerCurrentFight.generated.h"

/**
 * Carries a fight from the menu into the ring and back: what is fought, what both boxers did in each round, and what
 * the player earned.
 */
UCLASS()
class UPG2CurrentFightController : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2CurrentFightController();

	/** That of the running game, or null. */
	static UPG2CurrentFightController* Get();
	/** The level of an arena as the settings call it: "Level01/Level01China". */
	static FName GetArenaLevel(const FString& Arena);
	/** Another one where a developer, a weak device or this version's content wants it. */
	FName ChooseArena(const FName& Arena) const;

	/** The fight that is being opened, fought, or was fought last. */
	UPROPERTY()
	FFightConfig ServerFightConfig;
	/** One record a round. */
	UPROPERTY()
	TArray<FFightStatistic> PlayerRoundStatistics;
	UPROPERTY()
	TArray<FFightStatistic> OpponentRoundStatistics;

	/** Opens a fight behind the loading screen. Length is that of a round in seconds; with Travel others may join. */
	UFUNCTION(BlueprintCallable)
	void OpenLevelFight(const FName& Arena, EFightMode Mode, int32 Rounds, int32 Length, bool Entrance,
		bool Travel = false, int32 TutNumber = 0);
	UFUNCTION(BlueprintCallable)
	void BackToMenuLevel();
	/** Nobody takes his swollen eyes out of a ring, or into one. */
	void HealBoxers() const;

	/** What is fought next, with an empty record for each round. */
	void SetConfig(const FFightConfig& Config);
	/** One empty record for each round of the fight. */
	void ResetRoundStatistics();
	/** Ignored past the last round. */
	void SetRoundStatistics(int32 Round, const FFightStatistic& Player, const FFightStatistic& Opponent);
	/** Sums up the fight and its experience, and tells the career how it ended. */
	void ComputeFightTotals();
	/** The player's. */
	FFightStatistic GetFightStatisticTotal() const { return TotalStatistic; }
	int32 GetTotalExperience() const { return TotalExperience; }

	/** From 0; at most the last round. */
	void SetCurrentRound(int32 Round);
	int32 GetCurrentRound() const { return CurrentRound; }
	void SetRoundLabel(const FString& Text);
	/** One for each round, "None" where nobody gave one. */
	TArray<FString> RoundLabels;

	/** The player didn't want to see the boxers come in. */
	bool WasEntranceSkipped() const { return bEntranceSkipped; }
	void SetEntranceSkipped(bool bSkipped) { bEntranceSkipped = bSkipped; }

private:
	FFightStatistic TotalStatistic;
	int32 TotalExperience = 0;
	int32 CurrentRound = 0;
	/** The way back to the menu is taken once. */
	TWeakObjectPtr<UWorld> LeftRing;
	bool bEntranceSkipped = false;
	/** Somebody else may come into the ring. */
	bool bOpenToOthers = false;
	FTimerHandle TravelTimer;

	void ShowLoadingScreen(float SoundFadeTime) const;
	/** Takes the place of a step that still waits. */
	void RunAfter(float Seconds, void (UPG2CurrentFightController::*Step)());
	void OpenStep();
	void ReturnStep();

	void AddLandedPercent();
	void AddTimeLeft();
	int32 FindLastFoughtRound() const;
	void ComputeFightOutcome();
};
