#pragma once

#include "Core/Modules/ModuleManager.h"
#include "WebSocketClient.h"

/** Holds the one socket that all of the game shares. */
class FWebSocketsExtModule : public IModuleInterface
{
public:
	static FWebSocketClient& Get();

private:
	FWebSocketClient Client;
};
