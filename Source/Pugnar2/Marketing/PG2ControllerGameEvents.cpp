#include "Marketing/PG2ControllerGameEvents.h"

#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2GameEventsList.h"

DEFINE_LOG_CATEGORY_STATIC(LogGameEvents, Log, All);

namespace
{
const TCHAR* const SaveFile = TEXT("Saved/GameEvents.sav");
constexpr uint8 SaveVersion = 2;
/** These begin at 0 whenever the game starts. */
constexpr uint8 CountersOfOneRun[] = {72, 73, 139, 140, 76};
}

void UPG2ControllerGameEvents::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (LoadRecordFile(Saved, SaveFile, SaveVersion) != ERecordLoadResult::Loaded)
		Saved.Occurrences.Empty();
	Definitions = BuildGameEventDefinitions();
	GameEventsList = NewObject<UPG2GameEventsList>();
	GameEventsList->Init(this);
	for (const uint8 EventId : CountersOfOneRun)
		RemoveOccurrencesOfType(EventId);
}

void UPG2ControllerGameEvents::Save()
{
	SaveRecordFile(Saved, SaveFile, true, true, SaveVersion);
}

void UPG2ControllerGameEvents::RegisterEventOccurrence(uint8 EventId, const TArray<FGameEventParam>& Params)
{
	const FGameEventDefinition* Definition =
		Definitions.FindByPredicate([EventId](const FGameEventDefinition& Each) { return Each.EventId == EventId; });
	if (!Definition)
	{
		PG_LOG(LogGameEvents, Log, TEXT("Cannot register event occurrence: definition not found"));
		return;
	}
	for (const FName& Required : Definition->RequiredParams)
	{
		if (!Params.ContainsByPredicate([&Required](const FGameEventParam& Param) { return Param.Name == Required; }))
		{
			PG_LOG(LogGameEvents, Log, TEXT("Cannot register event occurrence: Required parameter not found"));
			return;
		}
	}

	const FGameEventOccurrence New{.EventId = EventId, .Count = 1, .Params = Params};
	FGameEventOccurrence* Same =
		Saved.Occurrences.FindByPredicate([&New](const FGameEventOccurrence& Each) { return Each.IsSameAs(New); });
	if (Same && Definition->bCountRepeats)
		++Same->Count;
	else
		Saved.Occurrences.Add(New);
	Save();

	if (UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics())
		Analytics->OnGameEventOccurred(EventId, New.Params);
	OnGameEventRegistered.Broadcast(EventId, New.Params);
}

int32 UPG2ControllerGameEvents::GetOccurrenceCount(uint8 EventId, const TArray<FGameEventParam>& Params) const
{
	const FGameEventOccurrence Wanted{.EventId = EventId, .Params = Params};
	const FGameEventOccurrence* Found = Saved.Occurrences.FindByPredicate(
		[&Wanted](const FGameEventOccurrence& Each) { return Each.IsSameAs(Wanted); });
	return Found ? Found->Count : 0;
}

int32 UPG2ControllerGameEvents::SumCountsOfType(uint8 EventId) const
{
	int32 Sum = 0;
	for (const FGameEventOccurrence& Occurrence : Saved.Occurrences)
		Sum += Occurrence.EventId == EventId ? Occurrence.Count : 0;
	return Sum;
}

void UPG2ControllerGameEvents::RemoveOccurrencesOfType(uint8 EventId)
{
	Saved.Occurrences.RemoveAll(
		[EventId](const FGameEventOccurrence& Occurrence) { return Occurrence.EventId == EventId; });
}

void UPG2ControllerGameEvents::ClearOccurrences()
{
	Saved.Occurrences.Empty();
	Save();
}
