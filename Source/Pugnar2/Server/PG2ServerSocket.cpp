#include "Server/PG2ServerSocket.h"

#include "Core/Json/JsonObject.h"
#include "Core/Log.h"
#include "Server/PG2ServerConnection.h"
#include "TWIOSPlatformMisc.h"
#include "WebSocketsExtModule.h"

DEFINE_LOG_CATEGORY_STATIC(LogServer, Log, All);

using enum EServerConnectionState;

namespace
{
constexpr float ConnectTimeOut = 20.0f;
/** Only a line that holds for a while makes up for those that broke. */
constexpr int64 StableSeconds = 10;
}

FServerSocket::FServerSocket(FServerConnection& InConnection)
	: Connection(InConnection), Transport(FWebSocketsExtModule::Get()),
	  ReconnectTimer(Connection.GetTimeLocks().GetOrCreateLock(TEXT("Rec"))),
	  QuickReconnectTimer(Connection.GetTimeLocks().GetOrCreateLock(TEXT("QRec")))
{
	Transport.OnConnected.BindRaw(this, &FServerSocket::OnConnected);
	Transport.OnTextMessage.BindRaw(this, &FServerSocket::OnTextMessage);
	Transport.OnBinaryMessage.BindRaw(this, &FServerSocket::OnBinaryMessage);
	Transport.OnError.BindRaw(this, &FServerSocket::OnError);
	Transport.OnClosed.BindRaw(this, &FServerSocket::OnClosed);
}

FServerSocket::~FServerSocket()
{
	Transport.OnConnected.Unbind();
	Transport.OnTextMessage.Unbind();
	Transport.OnBinaryMessage.Unbind();
	Transport.OnError.Unbind();
	Transport.OnClosed.Unbind();
	Transport.Abort();
}

const TCHAR* FServerSocket::StateToString(EServerConnectionState State)
{
	static const TCHAR* const Names[] = {TEXT("Disconnected"), TEXT("Connecting"), TEXT("Connected"),
		TEXT("Reconnecting"), TEXT(""), TEXT("WaitForReconnectingAnswer"), TEXT("Disconnecting"),
		TEXT("WaitingForReconnect"), TEXT("WaitingForQuickReconnect")};
	return Names[static_cast<int32>(State)];
}

bool FServerSocket::IsConnected() const
{
	return State == Connected && FTWIOSPlatformMisc::IsInternetReachable();
}

void FServerSocket::EnterState(EServerConnectionState NewState)
{
	if (State == NewState)
		return;
	State = NewState;
	// A fight may stand still until the line is back.
	Transport.bHeardInPause = State != Connected;
	PG_LOG(LogServer, Verbose, TEXT("%s"), StateToString(State));
	OnStateChanged.ExecuteIfBound(State, QuickReconnectCount);
}

void FServerSocket::Tick(float DeltaTime)
{
	switch (State)
	{
	case Disconnected:
		if (!bManuallyDisconnected)
			TryConnect();
		break;
	case Connecting:
	case Reconnecting:
		TickConnecting(DeltaTime);
		break;
	case Reconnected:
		SendReconnect();
		break;
	case WaitingForReconnect:
		if (Connection.GetSettings().AutomaticReconnection && !ReconnectTimer.IsLocked())
			TryConnect();
		break;
	case WaitingForQuickReconnect:
		if (!QuickReconnectTimer.IsLocked())
			TryConnect();
		break;
	default:
		break;
	}
}

void FServerSocket::TickConnecting(float DeltaTime)
{
	ConnectElapsed += DeltaTime;
	if (ConnectElapsed < ConnectTimeOut)
		return;
	Transport.Abort();
	OnClosed(FString(), 0);
}

void FServerSocket::TryConnect()
{
	bManuallyDisconnected = false;
	const FServerConnectionSettings& Settings = Connection.GetSettings();
	FWebSocketPingSettings Ping = {.bEnabled = false};
	if (Settings.HeartBeatEnabled)
		Ping = {true, Settings.HeartBeatPeriod, static_cast<uint8>(Settings.MaxMissedBeats),
			static_cast<uint8>(Settings.MaxUnsentBeats)};
	switch (Transport.Connect(Settings.Address, Settings.Port, Settings.SSL, false, Ping))
	{
	case EWebSocketConnectResult::Started:
		ConnectElapsed = 0.0f;
		EnterState(State == WaitingForQuickReconnect ? Reconnecting : Connecting);
		break;
	case EWebSocketConnectResult::NotIdle:
		// Without a connection, the transport is about to say how the last one ended.
		if (Transport.IsConnected())
			OnConnected();
		break;
	case EWebSocketConnectResult::NoNetwork:
		OnConnectionLost(false);
		break;
	}
}

void FServerSocket::Reconnect()
{
	if (State == WaitingForReconnect)
		TryConnect();
}

void FServerSocket::Disconnect()
{
	Connection.GetSession().ResetCheckIn();
	bManuallyDisconnected = true;
	// Nobody has lost this line.
	QuickReconnectCount = 0;
	EnterState(Disconnecting);
	if (Transport.Close())
		return;
	Transport.Abort();
	DropConnection();
}

void FServerSocket::ApplyHeartbeat()
{
	const FServerConnectionSettings& Settings = Connection.GetSettings();
	if (Settings.HeartBeatEnabled)
		Transport.EnablePing(static_cast<uint8>(Settings.MaxMissedBeats), static_cast<uint8>(Settings.MaxUnsentBeats),
			Settings.HeartBeatPeriod);
	else
		Transport.DisablePing();
}

void FServerSocket::SendText(const FString& Text)
{
	Transport.SendText(Text);
}

void FServerSocket::SendBinary(const TArray<uint8>& Data)
{
	Transport.SendBinary(Data.GetData(), static_cast<uint32>(Data.Num()));
}

void FServerSocket::OnConnected()
{
	ConnectedSince = Connection.GetTimeLocks().GetLocalTime();
	// A known player goes on where the last connection ended.
	EnterState(Connection.GetSession().BeginRenewal() ? Reconnected : Connected);
}

void FServerSocket::SendReconnect()
{
	EnterState(WaitForReconnectingAnswer);
	const auto OnAnswer = [this](const FString&, bool bSuccess) { OnReconnectResponse(bSuccess); };
	if (!Connection.GetApi().Reconnect(TEXT("Rec"), FOnServerRequestDone::CreateLambda(OnAnswer)))
		OnReconnectResponse(false);
}

void FServerSocket::OnReconnectResponse(bool bSuccess)
{
	// The end of the connection fails the request, too, and then has been dealt with.
	if (State != WaitForReconnectingAnswer)
		return;
	if (Connection.GetSession().EndRenewal(bSuccess))
		EnterState(Connected);
	else
		OnConnectionLost(false);
}

bool FServerSocket::IsListening() const
{
	return State == Connected || State == WaitForReconnectingAnswer;
}

void FServerSocket::OnTextMessage(const FString& Text)
{
	if (IsListening() && !Connection.GetQueue().Receive(Text))
		HangUp();
}

void FServerSocket::OnBinaryMessage(const TArray<uint8>& Data)
{
	if (IsListening() && !Connection.GetQueue().ReceivePacked(Data))
		HangUp();
}

void FServerSocket::HangUp()
{
	Transport.Abort();
	OnError(TEXT("Too much to read"), 0);
}

void FServerSocket::OnError(const FString& Text, int32 Code)
{
	PG_LOG(LogServer, Log, TEXT("WS Error: %i %s"), Code, *Text);
	OnEnd(Text, Code, false);
}

void FServerSocket::OnClosed(const FString& Text, int32 Code)
{
	PG_LOG(LogServer, Log, TEXT("WS Close: %i %s"), Code, *Text);
	if (State == Disconnecting)
		return DropConnection();
	OnEnd(Text, Code, true);
}

void FServerSocket::OnEnd(const FString& Text, int32 Code, bool bAfterClose)
{
	DropConnection();
	constexpr int32 NormalClosure = 1000;
	if (Code != 0 && Code != NormalClosure)
	{
		const TSharedPtr<FJsonObject> Body = ParseJsonObjectText(Text);
		Connection.GetErrorHandler().Handle(Code, Body ? *Body : FJsonObject());
	}
	OnConnectionLost(bAfterClose);
}

void FServerSocket::DropConnection()
{
	EnterState(Disconnected);
	Connection.GetQueue().FailAll();
}

void FServerSocket::OnConnectionLost(bool bAfterClose)
{
	if (Connection.GetErrorHandler().IsBlocked() || bManuallyDisconnected)
		return;
	const FServerConnectionSettings& Settings = Connection.GetSettings();
	const int64 Since = std::exchange(ConnectedSince, 0);
	const bool bWasStable = Since > 0 && Connection.GetTimeLocks().GetLocalTime() - Since >= StableSeconds;
	if (bWasStable)
		QuickReconnectCount = 0;
	if (Connection.GetSession().GetAccountId() != 0 && QuickReconnectCount < Settings.MaxQuickReconnections)
	{
		EnterState(WaitingForQuickReconnect);
		++QuickReconnectCount;
		QuickReconnectTimer.Lock(bAfterClose && bWasStable ? 0 : static_cast<int64>(Settings.QuickReconnectPeriod));
		return;
	}
	ReconnectTimer.Lock(static_cast<int64>(Settings.LongReconnectPeriod));
	Connection.GetSession().BeginRenewal();
	// A try that ends before it has begun changes no state, but whoever asked for it waits for an answer.
	if (State == WaitingForReconnect)
		OnStateChanged.ExecuteIfBound(State, QuickReconnectCount);
	EnterState(WaitingForReconnect);
}
