#include "Server/PG2ServerErrorHandler.h"

#include "Server/PG2ServerConnection.h"

namespace
{
const TCHAR* const MaintenanceLock = TEXT("Maintenance");
}

void FServerErrorHandler::Handle(int32 Status, const FJsonObject& Body)
{
	const int32 Code = Body.GetIntegerField(TEXT("ec"));
	if (Status == 400 && Code == 20)
		return Connection.GetSession().OnCredentialsInvalid();
	if (Status == 403 && HandleForbidden(Code, Body))
		return;
	if (Status == 510 || Status == 4510)
		return StartMaintenance(Body);
	Connection.GetTimeLocks().LockGlobal();
	OnError.ExecuteIfBound(Status, Body.GetStringField(TEXT("error")));
}

bool FServerErrorHandler::HandleForbidden(int32 Code, const FJsonObject& Body)
{
	switch (Code)
	{
	case 51:
		Connection.GetSession().OnConflict(Body.GetArrayField(TEXT("cnfl")));
		return true;
	case 52:
		Connection.GetSession().OnNetworkTaken(static_cast<uint8>(Body.GetIntegerField(TEXT("nt"))));
		return true;
	case 110:
		Block(EServerBlock::VersionTooOld, Body.GetStringField(TEXT("v")));
		return true;
	default:
		return false;
	}
}

void FServerErrorHandler::StartMaintenance(const FJsonObject& Body)
{
	if (Body.HasField(TEXT("st")))
		Connection.SetServerTime(Body.TryGetField(TEXT("st")));
	FTimeLockManager& Clock = Connection.GetTimeLocks();
	FTimeLock& Lock = Clock.GetOrCreateLock(MaintenanceLock);
	Lock.LockUntil(Clock.ParseServerTime(Body.TryGetField(TEXT("sst"))));
	// Some don't say when it ends, and some take longer than they said.
	if (!Lock.IsLocked())
		Lock.Lock(static_cast<int64>(Connection.GetSettings().LongReconnectPeriod));
	Block(EServerBlock::Maintenance, Body.GetStringField(TEXT("m")));
}

void FServerErrorHandler::Block(EServerBlock Reason, const FString& Text)
{
	BlockState = Reason;
	Connection.GetSocket().Disconnect();
	if (std::exchange(ToldBlock, Reason) != Reason)
		OnBlocked.ExecuteIfBound(Reason, Text);
}

bool FServerErrorHandler::IsMaintenanceOver() const
{
	return BlockState == EServerBlock::Maintenance
		&& !Connection.GetTimeLocks().GetOrCreateLock(MaintenanceLock).IsLocked();
}
