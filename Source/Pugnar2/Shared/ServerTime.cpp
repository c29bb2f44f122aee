#include "Shared/ServerTime.h"

#include "Core/Clock.h"
#include "Game/PG2GameInstance.h"
#include "Server/PG2ControllerServer.h"
#include "World/Engine.h"

int64 ServerTime::GetNow()
{
	const UPG2GameInstance* Game = GEngine ? Cast<UPG2GameInstance>(GEngine->GameInstance) : nullptr;
	const UPG2ControllerServer* Server = Game ? Game->GetControllerServer() : nullptr;
	return Server ? Server->GetServerTimestamp() : FClock::GetUtc().ToUnixTimestamp();
}
