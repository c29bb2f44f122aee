#include "Shared/ServerTime.h"

#include "Core/Clock.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "World/Engine.h"

/** The clocks of device and server never quite agree, and either may be put right in between. */
static constexpr int64 Tolerance = 300;

int64 ServerTime::GetNow()
{
	const UPG2GameInstance* Game = GEngine ? Cast<UPG2GameInstance>(GEngine->GameInstance) : nullptr;
	const UPG2ControllerServer* Server = Game ? Game->GetControllerServer() : nullptr;
	return Server ? Server->GetServerTimestamp() : FClock::GetUtc().ToUnixTimestamp();
}

int64 ServerTime::GetLocalNow()
{
	const int64 Now = GetNow();
	const UPG2GameInstance* Game = GEngine ? Cast<UPG2GameInstance>(GEngine->GameInstance) : nullptr;
	UPG2PlayerProfile* Profile = Game ? Game->GetPlayerProfile() : nullptr;
	return Now < 0 || !Profile ? Now : Now + Profile->GetUtcOffsetSeconds();
}

int64 ServerTime::GetPast(int64 Moment, int64 Now)
{
	return Moment > Now + Tolerance ? 0 : Moment;
}

bool ServerTime::IsAhead(int64 Moment, int64 Period, int64 Now)
{
	// Nothing is due before anybody knows the time.
	return Now < 0 || (Moment > Now && Moment - Now <= Period + Tolerance);
}
