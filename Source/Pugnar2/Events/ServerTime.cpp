#include "Events/ServerTime.h"

#include "Core/Clock.h"

int64 ServerTime::GetNow()
{
	return FClock::GetUtc().ToUnixTimestamp();
}
