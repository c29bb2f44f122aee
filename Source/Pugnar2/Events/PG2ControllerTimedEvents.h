#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/Archive/Archive.h"
#include "Shared/PG2GameEventParam.h"
#include "TWSaveRecord.h"
#include "PG2ControllerTimedEvents.generated.h"

/** Each feature has its own, and leaves those of others alone. Saved games know them by their numbers. */
enum class ETimedEvent : uint8
{
	/** Begins when the boxer would have had no condition left, had he rested ever since; ends with the last update. */
	Rest = 116,
	/** A fight that has begun and isn't paid yet. It outlives the game, so that nobody saves its price by quitting. */
	Fight = 118,
	SpecialMoveTraining = 119,
	StatisticTraining = 121,
	/** Until the player is told again that he could train a special move. */
	SpecialMoveReminder = 174
};

/** Something that goes on from one moment to another, also while the game doesn't run. */
struct FTimedEvent
{
	ETimedEvent Type{};
	int64 StartTime = 0;
	int64 EndTime = 0;
	bool bActive = true;
	TArray<FGameEventParam> Params;

	bool operator==(const FTimedEvent&) const = default;
	/** Null when nobody wrote it. */
	const FGameEventParam* FindParam(const FName& Name) const;
	/** 0 when it is over, or can't have begun yet. */
	int64 GetSecondsLeft(int64 Now) const;

	friend FArchive& operator<<(FArchive& Archive, FTimedEvent& Event)
	{
		return Archive << Event.Type << Event.StartTime << Event.EndTime << Event.bActive << Event.Params;
	}
};

/**
 * Remembers what takes its time, across launches: waits after training, refills, offers. Events stay until whoever
 * wrote them takes them out. Every change is saved at once, or as soon as the profile may be saved again.
 */
UCLASS()
class UPG2ControllerTimedEvents : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** What has ended while the player was in the ring ends now. */
	FSimpleMulticastDelegate OnBackFromFight;

	virtual void Init(UPG2GameInstance* InGameInstance) override;

	/** One that is there already isn't added again. */
	void AddTimedEvent(const FTimedEvent& Event);
	/** Counts from 0 among those of its type; null for one too many. Holds until the next change. */
	const FTimedEvent* GetEventOfType(ETimedEvent Type, int32 Index = 0) const;
	/** All of the type, or one of them. False when there was nothing to remove. */
	bool RemoveTimedEvents(ETimedEvent Type, int32 Index = INDEX_NONE);
	/** Another player takes over. */
	void ClearTimedEvents();
	void Save();

	/** The clock of timed events: the server's seconds, shifted to the player's zone. False while nobody knows them. */
	bool GetServerTime(int64& OutSeconds) const;
	/**
	 * The server's seconds, for whatever a fight counts in: they stand still until the player is back from it. So who
	 * boxes when an event ends has boxed in it. Not above 0 while nobody knows them.
	 */
	int64 GetTimeOfDeeds() const;
	/** "5-3-2021 7:4:9" */
	static FString TimestampToString(int64 Seconds);

private:
	struct FTimedEventsSave : FTWSaveRecord
	{
		TArray<FTimedEvent> Events;

		virtual void SerializeRecord(FArchive& Archive) override { Archive << Events; }
	};
	FTimedEventsSave Saved;

	int32 FindEvent(ETimedEvent Type, int32 Index) const;
};
