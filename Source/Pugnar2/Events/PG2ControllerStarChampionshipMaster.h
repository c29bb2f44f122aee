#pragma once

#include "Controllers/PG2Controller.h"
#include "Events/PG2StarChampionshipTypes.h"
#include "Profile/PG2EconomyEvent.h"
#include "PG2ControllerStarChampionshipMaster.generated.h"

class UPG2ControllerStarChampionship;

DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnStarChampionship, EStarChampionshipClass, bool);

/** What the three championships have in common. Screens reach them through here. It all takes place on the server. */
UCLASS()
class UPG2ControllerStarChampionshipMaster : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** A round is being worked on, or no longer. */
	FPG2OnStarChampionship RoundProcessedEvent;
	/** Scores have come, or couldn't be had. */
	FPG2OnStarChampionship OnScoresRequestFinished;
	/** Tournaments have come, or something else that a screen shows. */
	FPG2OnStarChampionship ChampionshipDataEvent;
	FPG2OnStarChampionship TournamentEndedEvent;
	/** The player has come through another day. */
	FPG2OnStarChampionship QualifiedEvent;

	/** Null before there is one. */
	static UPG2ControllerStarChampionshipMaster* Get();

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	virtual void BeginDestroy() override;

	UPG2ControllerStarChampionship* GetStarChampionship(EStarChampionshipClass Class) const;
	static const TCHAR* GetClassSection(EStarChampionshipClass Class);
	int32 GetTournamentIdForClass(EStarChampionshipClass Class) const;
	/** "OPEN CLASS" and the like. */
	FString GetWeightClassTitle(EStarChampionshipClass Class) const;

	bool IsEnabled() const { return bEnabled; }
	/** Enabled, far enough in the career, and there is a championship to take part in. */
	bool IsChampionshipAvailable() const;
	int32 GetUnlockStage() const { return UnlocksInStage; }
	bool IsTutorialEnabled() const { return bTutorialEnabled; }
	bool AreNotificationsEnabled() const { return bNotificationEnabled; }
	/** Each statistic has its own count of improvements. */
	bool HasSeparateCounters() const { return bSeparateStatsCounters; }

	/** Who is at least there after so many days goes on. */
	const TArray<int32>& GetQualifyingPlayersForDay() const { return QualifyingPlayersForDay; }
	/** From Sunday on. */
	int32 GetStartDay() const { return StartDay; }
	int32 GetFightsPerRound() const { return FightsPerRound; }
	int32 GetFightSlotSeconds() const;
	static int32 GetSecondsToNextDay(int64 Time);
	int32 GetSecondsToNextFight(int64 Time) const;

	/** Nobody, without a name, when there is no such boxer. */
	FStarChampionshipBoxer FindSCBoxer(const FString& Name) const;
	/** The player's own goes by the name of his fighter. */
	FString GetBoxerTitle(const FStarChampionshipBoxer& Boxer) const;
	/** Whether the player can enter him. */
	bool IsBoxerOwned(const FStarChampionshipBoxer& Boxer) const;
	static EStarChampionshipWeightClass ParseWeightClass(const FString& Text);

	// Developers may live on another day

	/** The clock of the championships, with another time of day if one is set. */
	int64 GetTimeOfDay(int64 Time) const;
	int32 GetToday(int64 Now) const;
	int32 GetDebugTournamentDay() const { return DebugTournamentDay; }
	bool DoesJoinOnStartDay() const { return bDebugJoinOnStartDay; }

private:
	bool bEnabled = false;
	bool bNotificationEnabled = false;
	bool bTutorialEnabled = false;
	bool bSeparateStatsCounters = false;
	int32 UnlocksInStage = 0;
	int32 TournamentIds[3] = {};
	TArray<int32> QualifyingPlayersForDay;
	int32 StartDay = 0;
	int32 FightsPerRound = 1;
	TArray<FStarChampionshipBoxer> Boxers;

	int32 DebugDay = -1;
	int32 DebugTournamentDay = -1;
	bool bDebugJoinOnStartDay = false;
	int32 DebugHour = -1;
	int32 DebugMinute = -1;
	bool bDebugNoRefresh = false;

	void ReadBoxers();
	/** It tells of tournaments when it knows the player, and how he did when one is over. */
	void BindServer();
	void OnReactivated();
	void RequestTournaments() const;
};
