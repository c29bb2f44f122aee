#include "Events/EventSchedule.h"

#include "Profile/KeyedRecord.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"

FEventWindow FindRepeatedEvent(
	const UPG2ControllerOnlineSettings& Settings, const FString& Section, int32 EventCount, int64 Now)
{
	const int64 First = PG2Utils::ParseDateToUnixTime(Settings.GetString(TEXT("RepeatFrom"), Section));
	const int64 Length = Settings.GetInt(TEXT("RepeatDays"), Section) * SecondsPerDay;
	if (First <= 0 || Length <= 0 || EventCount <= 0 || Now < First)
		return {};
	const int64 Turn = (Now - First) / Length;
	return {static_cast<int32>(Turn % EventCount) + 1, First + Turn * Length, First + (Turn + 1) * Length};
}

void ReturnToEventOfNow(FKeyedRecord& Record, FKeyedRecord& Aside, const TCHAR* StartKey, int64 Now)
{
	const auto GetEnd = [](const FKeyedRecord& Event) { return FCString::Atoi64(*Event.Get(TEXT("EndTimestamp"))); };
	const auto IsOfNow = [&](const FKeyedRecord& Event)
	{ return FCString::Atoi64(*Event.Get(StartKey)) <= Now && Now < GetEnd(Event); };
	const bool bReturns = IsOfNow(Aside);
	if (IsOfNow(Record) || (!bReturns && GetEnd(Record) == 0))
		return;
	std::swap(Record, Aside);
	if (!bReturns)
		Record.Clear();
}
