#include "Marketing/PG2ControllerGameEvents.h"

#include "Core/Log.h"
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
	for (const FGameEventDefinition& Definition : Definitions)
		SumUpOldOnes(Definition.EventId);
	GameInstance->OnApplicationWillDeactivate.AddUObject(this, &UPG2ControllerGameEvents::Save);
}

void UPG2ControllerGameEvents::BeginDestroy()
{
	if (GameInstance.IsValid() && GameInstance->GetTimerManager().IsTimerActive(SaveTimer))
		Save();
	Super::BeginDestroy();
}

void UPG2ControllerGameEvents::RequestSave()
{
	constexpr float Delay = 1.0f;
	if (!GameInstance->GetTimerManager().IsTimerActive(SaveTimer))
		GameInstance->GetTimerManager().SetTimer(SaveTimer, this, &UPG2ControllerGameEvents::Save, Delay);
}

void UPG2ControllerGameEvents::SumUpOldOnes(uint8 EventId)
{
	constexpr int32 MostKept = 20;
	const auto IsOfKind = [EventId](const FGameEventOccurrence& Each) { return Each.EventId == EventId; };
	TArray<FGameEventOccurrence>& All = Saved.Occurrences;
	int32 Surplus = static_cast<int32>(std::count_if(All.begin(), All.end(), IsOfKind)) - MostKept;
	if (Surplus <= 0)
		return;
	FGameEventOccurrence Sum{.EventId = EventId};
	// The sum itself takes a place as well.
	++Surplus;
	All.RemoveAll(
		[&](const FGameEventOccurrence& Each)
		{
			if (!IsOfKind(Each) || Surplus == 0)
				return false;
			--Surplus;
			Sum.Count += Each.Count;
			return true;
		});
	All.Insert(Sum, 0);
}

void UPG2ControllerGameEvents::Save()
{
	GameInstance->GetTimerManager().ClearTimer(SaveTimer);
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
	SumUpOldOnes(EventId);
	RequestSave();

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
