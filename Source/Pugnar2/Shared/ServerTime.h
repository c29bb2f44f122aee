#pragma once

#include "Core/CoreTypes.h"

/** The clock that all events go by. */
namespace ServerTime
{
/** Seconds since 1970, or -1 while nobody knows them. Without a server, the device's clock counts. */
int64 GetNow();
/** The same where the player is at home, whose days begin at midnight. -1, too, while nobody knows. */
int64 GetLocalNow();
}
