#pragma once

#include "Controllers/PG2Controller.h"
#include "PostFight/PG2PostFightSummary.h"
#include "Profile/PG2EconomyEvent.h"
#include "PG2ControllerPostFight.generated.h"

class UPG2ControllerCareer;
class UPG2ControllerGameEvents;
class UPG2FighterProfile;
class UPG2PlayerProfile;
class UPG2PlayerProfileManager;
struct FFightStatistic;
struct FKeyedRecord;

/**
 * The end of every fight. As soon as the referee has decided, the player has all that it brings: coins, experience,
 * prizes, progress, and a place in his statistics. Screens only show the summary, so nothing is lost with the program.
 */
UCLASS()
class UPG2ControllerPostFight : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;

	/** The result stands. Nothing happens unless a fight is open, so that each ends once. */
	void EndFight();
	/** The player gives up: the fight is lost, and brings nothing. */
	void GiveUpFight();
	/** An exercise of the career is over, and its score known. */
	void EndExercise() { Settle(); }
	const FPostFightSummaryData& GetSummaryData() const { return SummaryData; }
	/** From the screen after the fight to the menu in which the fight was chosen. */
	void OnPostFightNext();
	/** The player has watched a video for it. Once a fight. */
	void MultiplyCoins();
	/** Once the player has seen how he lost: he may want to keep his series of wins. */
	void OfferLostStreak();

	// For the kind of fight, while it pays

	FPostFightSummaryData& GetSummary() { return SummaryData; }
	void GiveReward(const FString& Prize, const TCHAR* Source);
	/** What was promised before the fight. */
	void GiveStake(const TCHAR* Source);
	/** It waits for the player to take it. */
	void KeepReward(const FString& Reward, const TCHAR* Source);
	/** Coins and experience, as in the career. */
	void GiveFightPay(const TCHAR* Source);
	void AddCareerParameters(FPG2EventParameters& Parameters) const;

private:
	UPROPERTY()
	UPG2ControllerCareer* ControllerCareer;
	FPostFightSummaryData SummaryData;
	/** Before the fight. */
	TArray<FString> Stake;

	UPG2PlayerProfile& GetProfile() const;
	FFightStatistic GetFightTotal() const;
	void ResetSummary();
	/** Its points decide. */
	void JudgeExercise();
	void Settle();
	/** Lessons and exercises count for nothing else. */
	bool CountsAsFight() const;

	/** Everybody below, in this order. Who gives up has done nothing for the day, and his rows of wins are over. */
	void TellOthers(bool bGivenUp);
	void TellRecord() const;
	void TellTasks(bool bGivenUp) const;
	void TellStreak(bool bGivenUp);
	void TellDifficulty() const;
	/** What the boxer had for this fight only. Everybody else has seen him with it. */
	void TakeBackLoans() const;

	/** Among the game's events. */
	void CountFight();
	/** Some are due after every few fights whose results are seen in the menu. */
	void CountForAdverts(UPG2ControllerGameEvents& Controller) const;
	void CountOutcome(UPG2ControllerGameEvents& Controller, const UPG2FighterProfile& Fighter);
	void TellRating() const;

	// What it brings
	void PayCareerFight();
	void PayStreakBonus();
	/** What he has got: another one instead of what he had already. Empty for nothing. */
	FString Grant(const FString& Prize, const TCHAR* Source);
	void OpenNextMenu() const;
	const TCHAR* GetNextMenu() const;
	/** On the way back into the career. False when there is nothing to fetch. */
	bool ShowChampionshipRewards(const TCHAR* NextMenu) const;
	/** The boxer in the middle can be fought, or is beaten. */
	void TellOfMainFight() const;
	int32 ComputeFightExperience() const;
	void GiveCoins(int32 Amount, const TCHAR* Source);
	void GiveExperience(int32 Amount, const TCHAR* Source);
	/** What the configuration and the fighter's perks add. */
	void GrantPostFightRewards();
	void GrantSubscriptionBonus();
	/** Both groups together; without any, what one has as a rule. */
	int32 GetSubscriptionRewardBonusPercent() const;

	// Statistics
	void BuildStatistics();
	void BuildFightStatistics();
	void BuildMinigameStatistics();
	void UpdateLifetimeStatistics();
	void AddStatistic(const TCHAR* Label, const FString& Value);
	void AddStatistic(const TCHAR* Label, int32 Value) { AddStatistic(Label, FString::FromInt(Value)); }

	// Report
	void ReportFight();
	FPG2EventParameters GetReportParameters() const;
	void AddRingParameters(FPG2EventParameters& Parameters) const;
	/** What the jury gave both boxers: "10-9;9-10". */
	FString DescribeRounds() const;
};
