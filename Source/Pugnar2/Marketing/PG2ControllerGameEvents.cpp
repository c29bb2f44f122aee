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
constexpr EGameEvent CountersOfOneRun[] = {
	EGameEvent::WinsInRow, EGameEvent::LossesInRow, EGameEvent::FightOfThisRun, EGameEvent::FirstMenu};

/** The numbers are those that reports know. The game sends others, too, which nobody counts. */
bool IsCounted(EGameEvent Event)
{
	constexpr uint8 Last = 200;
	constexpr uint8 Unknown[] = {3, 13, 14, 15, 75, 88, 94, 95, 116, 117, 118, 119, 120, 121, 124, 174, 197};
	const uint8 Number = static_cast<uint8>(Event);
	return Number <= Last && std::ranges::find(Unknown, Number) == std::end(Unknown);
}
}

void UPG2ControllerGameEvents::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (LoadRecordFile(Saved, SaveFile, SaveVersion) != ERecordLoadResult::Loaded)
		Saved.Occurrences.Empty();
	GameEventsList = NewObject<UPG2GameEventsList>();
	GameEventsList->Init(this);
	for (const EGameEvent Event : CountersOfOneRun)
		RemoveOccurrencesOfType(Event);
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

void UPG2ControllerGameEvents::SumUpOldOnes(EGameEvent Event)
{
	constexpr int32 MostKept = 20;
	const auto IsOfKind = [Event](const FGameEventOccurrence& Each) { return Each.EventId == Event; };
	TArray<FGameEventOccurrence>& All = Saved.Occurrences;
	int32 Surplus = static_cast<int32>(std::count_if(All.begin(), All.end(), IsOfKind)) - MostKept;
	if (Surplus <= 0)
		return;
	FGameEventOccurrence Sum{.EventId = Event};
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

void UPG2ControllerGameEvents::RegisterEventOccurrence(EGameEvent Event, const TArray<FGameEventParam>& Params)
{
	if (Event == EGameEvent::None)
		return;
	if (!IsCounted(Event))
	{
		PG_LOG(LogGameEvents, Warning, TEXT("Cannot register event occurrence: definition not found"));
		return;
	}
	const FGameEventOccurrence New{.EventId = Event, .Count = 1, .Params = Params};
	FGameEventOccurrence* Same =
		Saved.Occurrences.FindByPredicate([&New](const FGameEventOccurrence& Each) { return Each.IsSameAs(New); });
	if (Same)
		++Same->Count;
	else
		Saved.Occurrences.Add(New);
	SumUpOldOnes(Event);
	RequestSave();

	if (UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics())
		Analytics->OnGameEventOccurred(Event, New.Params);
	OnGameEventRegistered.Broadcast(Event, New.Params);
}

int32 UPG2ControllerGameEvents::GetOccurrenceCount(EGameEvent Event, const TArray<FGameEventParam>& Params) const
{
	const FGameEventOccurrence Wanted{.EventId = Event, .Params = Params};
	const FGameEventOccurrence* Found = Saved.Occurrences.FindByPredicate(
		[&Wanted](const FGameEventOccurrence& Each) { return Each.IsSameAs(Wanted); });
	return Found ? Found->Count : 0;
}

int32 UPG2ControllerGameEvents::SumCountsOfType(EGameEvent Event) const
{
	int32 Sum = 0;
	for (const FGameEventOccurrence& Occurrence : Saved.Occurrences)
		Sum += Occurrence.EventId == Event ? Occurrence.Count : 0;
	return Sum;
}

void UPG2ControllerGameEvents::RemoveOccurrencesOfType(EGameEvent Event)
{
	Saved.Occurrences.RemoveAll(
		[Event](const FGameEventOccurrence& Occurrence) { return Occurrence.EventId == Event; });
}

void UPG2ControllerGameEvents::ClearOccurrences()
{
	Saved.Occurrences.Empty();
	Save();
}
