#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/Archive/Archive.h"
#include "Marketing/PG2GameEvent.h"
#include "TWSaveRecord.h"
#include "World/TimerManager.h"
#include "PG2ControllerGameEvents.generated.h"

class UPG2GameEventsList;

DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnGameEvent, EGameEvent, TArray<FGameEventParam>);

/**
 * Counts what the player does: each kind of event has a number, EGameEvent. Analytics hear of every event, and so does
 * whoever else wants to; others ask later how often something happened. Counts last across launches, but for a few.
 */
UCLASS()
class UPG2ControllerGameEvents : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	FPG2OnGameEvent OnGameEventRegistered;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void BeginDestroy() override;

	virtual void RegisterEventOccurrence(EGameEvent Event, const TArray<FGameEventParam>& Params);
	void SendEvent(EGameEvent Event) { RegisterEventOccurrence(Event, {}); }
	UPG2GameEventsList* GetEventsList() const { return GameEventsList; }

	/** With exactly these parameters. */
	int32 GetOccurrenceCount(EGameEvent Event, const TArray<FGameEventParam>& Params = {}) const;
	int32 SumCountsOfType(EGameEvent Event) const;
	/** The file follows with the next event. */
	void RemoveOccurrencesOfType(EGameEvent Event);
	/** Another player takes over. */
	void ClearOccurrences();

private:
	struct FGameEventsSaveData : FTWSaveRecord
	{
		TArray<FGameEventOccurrence> Occurrences;

		virtual void SerializeRecord(FArchive& Archive) override { Archive << Occurrences; }
	};

	FGameEventsSaveData Saved;
	UPROPERTY()
	UPG2GameEventsList* GameEventsList;

	FTimerHandle SaveTimer;

	/** Soon: a fight's end brings a dozen events at once. */
	void RequestSave();
	void Save();
	/** A player's life is long. Of each kind only the last ones are kept one by one, and the number of all others. */
	void SumUpOldOnes(EGameEvent Event);
};
