#include "Server/PG2ServerLog.h"

#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"

FString UPG2ServerLog::GetLog() const
{
	FServerConnection* Connection = Server ? Server->GetConnection() : nullptr;
	return Connection ? FString::Join(Connection->GetQueue().GetLog().GetLines(), TEXT("\n")) : FString();
}
