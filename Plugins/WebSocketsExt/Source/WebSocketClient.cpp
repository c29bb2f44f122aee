#include "WebSocketClient.h"

#include "TWIOSPlatformMisc.h"

EWebSocketConnectResult FWebSocketClient::Connect(
	const FString& Address, int32 Port, bool bUseTls, bool bUseExtensions, const FWebSocketPingSettings& Ping)
{
	FWebSocketConnectionSettings Settings;
	Settings.Host = Address;
	FString Path;
	if (Address.Split(TEXT("/"), &Settings.Host, &Path))
		Settings.Path = TEXT("/") + Path;
	Settings.Port = Port != 0 ? Port : bUseTls ? 443 : 80;
	Settings.bUseTls = bUseTls;
	Settings.bUseExtensions = bUseExtensions;
	return Connect(Settings, Ping);
}

EWebSocketConnectResult FWebSocketClient::Connect(
	const FWebSocketConnectionSettings& Settings, const FWebSocketPingSettings& Ping)
{
	if (!IsIdle())
		return EWebSocketConnectResult::NotIdle;
	if (!FTWIOSPlatformMisc::IsInternetReachable())
		return EWebSocketConnectResult::NoNetwork;

	Connection = MakeShared<FWebSocketConnection>(Settings, Ping);
	// The last connection may still be saying goodbye. Its thread is waited for where nobody minds.
	std::packaged_task<void()> Work(
		[Last = MoveTemp(Worker), Current = Connection]() mutable
		{
			if (Last.joinable())
				Last.join();
			Current->Run();
		});
	WorkerDone = Work.get_future();
	Worker = std::thread(MoveTemp(Work));
	return EWebSocketConnectResult::Started;
}

bool FWebSocketClient::Close()
{
	if (!IsConnected())
		return false;
	Deliver(Connection->Close());
	return true;
}

void FWebSocketClient::Abort()
{
	if (Connection)
		Connection->Close();
	Connection.Reset();
}

void FWebSocketClient::Shutdown()
{
	constexpr std::chrono::milliseconds Patience(500);
	Abort();
	if (!Worker.joinable())
		return;
	// A name server that doesn't answer can keep it for many seconds. The thread holds all that it needs.
	if (WorkerDone.wait_for(Patience) == std::future_status::ready)
		Worker.join();
	else
		Worker.detach();
}

void FWebSocketClient::SendText(const FString& Text)
{
	if (Connection)
		Connection->SendText(Text.ToUtf8());
}

void FWebSocketClient::SendBinary(const void* Data, uint32 Length)
{
	if (Connection)
		Connection->SendBinary({static_cast<const char*>(Data), Length});
}

void FWebSocketClient::EnablePing(uint8 MaxMissed, uint8 MaxUnsent, float Period)
{
	if (IsConnected())
		Connection->SetPing({true, Period, MaxMissed, MaxUnsent});
}

void FWebSocketClient::DisablePing()
{
	if (Connection)
		Connection->SetPing({false});
}
