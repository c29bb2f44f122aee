#include "Events/PG2ControllerTimedEvents.h"

#include "Core/DateTime.h"
#include "Shared/ServerTime.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"

namespace
{
const TCHAR* const SaveFile = TEXT("Saved/TimedEvents.sav");
constexpr uint8 SaveVersion = 2;
}

const FGameEventParam* FTimedEvent::FindParam(const FName& Name) const
{
	return Params.FindByPredicate([&Name](const FGameEventParam& Param) { return Param.Name == Name; });
}

int64 FTimedEvent::GetSecondsLeft(int64 Now) const
{
	return ServerTime::GetPast(StartTime, Now) == StartTime ? FMath::Max<int64>(EndTime - Now, 0) : 0;
}

void UPG2ControllerTimedEvents::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (LoadRecordFile(Saved, SaveFile, SaveVersion) != ERecordLoadResult::Loaded)
		Saved.Events.Empty();
}

void UPG2ControllerTimedEvents::Save()
{
	// The profile has what came of them, so both are written or neither.
	if (!GameInstance->GetPlayerProfile()->IsSavingBlocked())
		SaveRecordFile(Saved, SaveFile, true, true, SaveVersion);
}

void UPG2ControllerTimedEvents::AddTimedEvent(const FTimedEvent& Event)
{
	Saved.Events.AddUnique(Event);
	Save();
}

int32 UPG2ControllerTimedEvents::FindEvent(ETimedEvent Type, int32 Index) const
{
	for (int32 Place = 0; Place < Saved.Events.Num(); ++Place)
	{
		if (Saved.Events[Place].Type == Type && Index-- == 0)
			return Place;
	}
	return INDEX_NONE;
}

const FTimedEvent* UPG2ControllerTimedEvents::GetEventOfType(ETimedEvent Type, int32 Index) const
{
	const int32 Place = FindEvent(Type, Index);
	return Place == INDEX_NONE ? nullptr : &Saved.Events[Place];
}

bool UPG2ControllerTimedEvents::RemoveTimedEvents(ETimedEvent Type, int32 Index)
{
	int32 Removed = 0;
	if (Index == INDEX_NONE)
		Removed = Saved.Events.RemoveAll([Type](const FTimedEvent& Event) { return Event.Type == Type; });
	else if (const int32 Place = FindEvent(Type, Index); Place != INDEX_NONE)
	{
		Saved.Events.RemoveAt(Place);
		Removed = 1;
	}
	if (Removed > 0)
		Save();
	return Removed > 0;
}

void UPG2ControllerTimedEvents::ClearTimedEvents()
{
	Saved.Events.Empty();
	Save();
}

bool UPG2ControllerTimedEvents::GetServerTime(int64& OutSeconds) const
{
	const int64 Now = ServerTime::GetNow();
	if (Now <= 0)
		return false;
	OutSeconds = Now + GameInstance->GetPlayerProfile()->GetUtcOffsetSeconds();
	return true;
}

int64 UPG2ControllerTimedEvents::GetTimeOfDeeds() const
{
	const int64 Now = ServerTime::GetNow();
	const FTimedEvent* Fight = GetEventOfType(ETimedEvent::Fight);
	return Fight ? FMath::Min(Now, Fight->StartTime - GameInstance->GetPlayerProfile()->GetUtcOffsetSeconds()) : Now;
}

FString UPG2ControllerTimedEvents::TimestampToString(int64 Seconds)
{
	const FDateTime Time = FDateTime::FromUnixTimestamp(Seconds);
	return FString::Printf(TEXT("%d-%d-%d %d:%d:%d"), Time.GetDay(), Time.GetMonth(), Time.GetYear(), Time.GetHour(),
		Time.GetMinute(), Time.GetSecond());
}
