#pragma once

#include "Core/CoreTypes.h"

class FString;
struct FKeyedRecord;
class UPG2ControllerOnlineSettings;

/** When an event runs. Number counts the configuration's entries from 1; 0 is no event. */
struct FEventWindow
{
	int32 Number = 0;
	int64 Start = 0;
	int64 End = 0;
};

/**
 * Events without dates of their own take turns, each for the section's "RepeatDays", from the day "RepeatFrom" on. So
 * there is always something going on, also when nobody has planned for it.
 */
FEventWindow FindRepeatedEvent(
	const UPG2ControllerOnlineSettings& Settings, const FString& Section, int32 EventCount, int64 Now);

/**
 * A wrong clock begins the next event early, or brings the last one back. What the player has done in either stays his:
 * when the time of his event isn't now, its record goes aside, and the one that lay there comes back if its time is.
 * Records tell their time as "EndTimestamp" and under the key of the start.
 */
void ReturnToEventOfNow(FKeyedRecord& Record, FKeyedRecord& Aside, const TCHAR* StartKey, int64 Now);
