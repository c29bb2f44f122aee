#include "WebSocketsExtModule.h"

IMPLEMENT_MODULE(FWebSocketsExtModule, WebSocketsExt);

FWebSocketClient& FWebSocketsExtModule::Get()
{
	return FModuleManager::Get().LoadModuleChecked<FWebSocketsExtModule>(TEXT("WebSocketsExt")).Client;
}
