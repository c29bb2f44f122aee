#pragma once

#include "Core/CoreTypes.h"

class FString;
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
