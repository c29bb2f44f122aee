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
class UWorld;
struct FCareerEventSettings;
struct FFightStatistic;
struct FKeyedRecord;

/** A fight that is over, as statistics outside the game want to know it. */
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnFightReport, const FString&, const FPG2EventParameters&);

/**
 * Turns a fight that is over into what the player gets for it: coins, experience, prizes, progress, and a place in his
 * statistics. The screen after the fight shows the summary.
 */
UCLASS()
class UPG2ControllerPostFight : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;

	/** What the screen after the fight does first. A screen that is made anew, for another size, gives nothing twice.
	 */
	void SettleFight();
	/** Gives everything, and saves the profile. Each call gives it again. */
	void ProcessFightResult();
	/** A tournament has its own rewards. */
	void ProcessTournamentFight();
	/** The player gave up in the ring. It counts as a loss and brings nothing. */
	void RecordSurrender();
	const FPostFightSummaryData& GetSummaryData() const { return SummaryData; }
	/** From the screen after the fight to the menu in which the fight was chosen. */
	void OnPostFightNext();

	/** With the name of the event. */
	FPG2OnFightReport OnFightReport;

	// For the kind of fight, while it settles what the fight has brought

	FPostFightSummaryData& GetSummary() { return SummaryData; }
	void GiveReward(const FString& Prize, const TCHAR* Source);
	/** Coins and experience, as in the career. */
	void GiveFightPay(const TCHAR* Source);
	void AddCareerParameters(FPG2EventParameters& Parameters) const;

private:
	UPROPERTY()
	UPG2ControllerCareer* ControllerCareer;
	FPostFightSummaryData SummaryData;
	/** Each fight leads into a new one. */
	TWeakObjectPtr<UWorld> SettledIn;

	UPG2PlayerProfile& GetProfile() const;
	FFightStatistic GetFightTotal() const;
	float GetPreciseLevel() const;
	void ResetSummary();
	/** Among the game's events. */
	void CountFight();
	void CountOutcome(UPG2ControllerGameEvents& Controller, const UPG2FighterProfile& Fighter);

	// What each kind of fight brings
	void ProcessCareerFight();
	void ProcessMinigame(const FCareerEventSettings& Tier);
	/** Any fight may count for something else as well. */
	void TellEvents();
	const TCHAR* GetNextMenu() const;
	/** On the way back into the career. False when there is nothing to fetch. */
	bool ShowChampionshipRewards(const TCHAR* NextMenu) const;
	void GiveStageRewards(const TArray<FString>& OpponentRewards);
	/** The boxer in the middle can be fought, or is beaten. */
	void TellOfMainFight() const;
	int32 ComputeFightExperience() const;
	void GiveCoins(int32 Amount, const TCHAR* Source);
	void GiveExperience(int32 Amount);
	/** What the configuration and the fighter's perks add. */
	void GrantPostFightRewards();
	void GrantSubscriptionBonus();
	/** Both groups together; without any, what one has as a rule. */
	int32 GetSubscriptionRewardBonusPercent() const;
	void RecordFight();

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
