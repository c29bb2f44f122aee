#pragma once

#include "Core/CoreTypes.h"

inline constexpr int64 SecondsPerDay = 86400;

/** The clock that all events go by. */
namespace ServerTime
{
/** Seconds since 1970, or -1 while nobody knows them. Without a server, the device's clock counts. */
int64 GetNow();
/** The same where the player is at home, whose days begin at midnight. -1, too, while nobody knows. */
int64 GetLocalNow();

/**
 * When something happened last, by the same clock as "Now". What lies ahead was written by a wrong clock and counts as
 * never: 0. Nothing is forgotten, so that the present clock may be the wrong one, too.
 */
int64 GetPast(int64 Moment, int64 Now);
/**
 * Whether something that comes after each "Period" is still to come at this moment. One that is further away was set by
 * a wrong clock.
 */
bool IsAhead(int64 Moment, int64 Period, int64 Now);
}
