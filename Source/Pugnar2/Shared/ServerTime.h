#pragma once

#include "Core/CoreTypes.h"

/** The clock that all events go by. */
namespace ServerTime
{
/** Seconds since 1970, or -1 while nobody knows them. Without a server, the device's clock counts. */
int64 GetNow();
}
