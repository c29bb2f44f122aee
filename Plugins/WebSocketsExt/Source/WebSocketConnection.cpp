#include "WebSocketConnection.h"

#include "CertificateFile.h"

#include <libwebsockets.h>
#include <pthread.h>

namespace
{
constexpr float UnreachablePatience = 1.0f;
constexpr size_t ReceiveBuffer = 65536;
constexpr int32 SwitchingProtocols = 101;
// A server beyond these isn't listened to any longer.
constexpr size_t MostMessageBytes = 4 << 20;
constexpr size_t MostWaitingBytes = 8 << 20;
constexpr size_t MostWaitingMessages = 4096;
/** Every handshake offers it, and servers ignore it. */
constexpr const char* ProtocolName = "NULL";

const lws_extension Extensions[] = {
	{"permessage-deflate", lws_extension_callback_pm_deflate, "permessage-deflate; client_max_window_bits"},
	{nullptr, nullptr, nullptr}};

size_t GetSize(const FWebSocketEvent& Event)
{
	return static_cast<size_t>(Event.Text.Len() + Event.Data.Num());
}

std::string_view View(const void* Data, size_t Length)
{
	return Data ? std::string_view(static_cast<const char*>(Data), Length) : std::string_view();
}
}

FWebSocketConnection::FWebSocketConnection(
	const FWebSocketConnectionSettings& InSettings, const FWebSocketPingSettings& InPing)
	: Settings(InSettings), CertificateFile(Settings.bUseTls ? PrepareCertificateFile().ToUtf8() : std::string()),
	  Ping(InPing)
{
}

void FWebSocketConnection::Run()
{
	pthread_setname_np(pthread_self(), "WebSockets");
	lws_context* const Opened = Open();
	SetContext(Opened);
	if (Opened && Connect(Opened))
	{
		while (Prepare())
			lws_service(Opened, 0);
	}
	SetContext(nullptr);
	if (Opened)
		lws_context_destroy(Opened);

	std::lock_guard Guard(Lock);
	Finish(EWebSocketEvent::Error); // Unless something better is known.
}

lws_context* FWebSocketConnection::Open()
{
	static const bool bQuiet = (lws_set_log_level(0, nullptr), true); // What matters comes as an event.
	static_cast<void>(bQuiet);
	static const lws_protocols Protocols[] = {
		{ProtocolName,
			[](lws* From, lws_callback_reasons Reason, void*, void* Data, size_t Length)
			{
				auto* Connection = static_cast<FWebSocketConnection*>(lws_context_user(lws_get_context(From)));
				return Connection->HandleEvent(From, Reason, View(Data, Length)) ? 0 : -1;
			},
			0, ReceiveBuffer, 0, nullptr, 0},
		{nullptr, nullptr, 0, 0, 0, nullptr, 0}};

	lws_context_creation_info Info = {};
	Info.port = CONTEXT_PORT_NO_LISTEN;
	Info.protocols = Protocols;
	Info.extensions = Settings.bUseExtensions ? Extensions : nullptr;
	Info.gid = static_cast<gid_t>(-1);
	Info.uid = static_cast<uid_t>(-1);
	Info.user = this;
	if (Settings.bUseTls)
	{
		// What else the machine trusts doesn't count.
		Info.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT | LWS_SERVER_OPTION_DISABLE_OS_CA_CERTS;
		Info.client_ssl_ca_filepath = CertificateFile.c_str();
	}
	return lws_create_context(&Info);
}

bool FWebSocketConnection::Connect(lws_context* Opened)
{
	const std::string Host = Settings.Host.ToUtf8();
	const std::string Origin = Host + ":" + std::to_string(Settings.Port);
	const std::string Path = Settings.Path.ToUtf8();
	lws_client_connect_info Info = {};
	Info.context = Opened;
	Info.address = Host.c_str();
	Info.port = Settings.Port;
	Info.ssl_connection = Settings.bUseTls ? LCCSCF_USE_SSL : 0;
	Info.path = Path.c_str();
	Info.host = Info.origin = Origin.c_str();
	Info.protocol = ProtocolName;
	Info.ietf_version_or_minus_one = -1;
	return lws_client_connect_via_info(&Info) != nullptr;
}

void FWebSocketConnection::SetContext(lws_context* NewContext)
{
	std::lock_guard Guard(Lock);
	Context = NewContext;
}

bool FWebSocketConnection::Prepare()
{
	std::lock_guard Guard(Lock);
	if (Socket && !Outgoing.empty())
		lws_callback_on_writable(Socket);
	return State != EState::Closed;
}

bool FWebSocketConnection::HandleEvent(lws* From, int Reason, std::string_view Data)
{
	switch (Reason)
	{
	case LWS_CALLBACK_CLIENT_ESTABLISHED:
		Socket = From;
		OnEstablished();
		break;
	case LWS_CALLBACK_CLIENT_CONNECTION_ERROR:
	{
		const auto Code = static_cast<int32>(lws_http_client_http_response(From));
		std::lock_guard Guard(Lock);
		Finish(EWebSocketEvent::Error, FString::FromUtf8(Data), Code == SwitchingProtocols ? 0 : Code);
		break;
	}
	case LWS_CALLBACK_CLIENT_RECEIVE:
		OnSignOfLife();
		if (!TakePiece(Data))
			return false;
		if (lws_is_final_fragment(From) && lws_remaining_packet_payload(From) == 0)
			OnMessage(lws_frame_is_binary(From) != 0);
		break;
	case LWS_CALLBACK_CLIENT_RECEIVE_PONG:
		OnSignOfLife();
		break;
	case LWS_CALLBACK_CLIENT_WRITEABLE:
		return Write();
	case LWS_CALLBACK_WS_PEER_INITIATED_CLOSE:
		if (Data.size() >= 2)
		{
			CloseCode = static_cast<uint8>(Data[0]) << 8 | static_cast<uint8>(Data[1]);
			CloseReason = FString::FromUtf8(Data.substr(2));
		}
		break;
	case LWS_CALLBACK_CLIENT_CLOSED:
	{
		Socket = nullptr;
		std::lock_guard Guard(Lock);
		Finish(EWebSocketEvent::Closed, CloseReason, CloseCode);
		break;
	}
	case LWS_CALLBACK_WSI_DESTROY:
	{
		// A connection that breaks while it is being made may end without any of the above.
		std::lock_guard Guard(Lock);
		Finish(EWebSocketEvent::Error);
		break;
	}
	default:
		break;
	}
	return true;
}

void FWebSocketConnection::OnEstablished()
{
	std::lock_guard Guard(Lock);
	if (State != EState::Connecting)
		return;
	State = EState::Connected;
	Events.push_back({EWebSocketEvent::Connected});
}

bool FWebSocketConnection::TakePiece(std::string_view Data)
{
	Received += Data;
	if (Received.size() <= MostMessageBytes)
		return true;
	std::lock_guard Guard(Lock);
	Finish(EWebSocketEvent::Error, TEXT("A message without end"));
	return false;
}

void FWebSocketConnection::OnMessage(bool bBinary)
{
	FWebSocketEvent Event{bBinary ? EWebSocketEvent::BinaryMessage : EWebSocketEvent::TextMessage};
	if (bBinary)
		Event.Data =
			TArray<uint8>(reinterpret_cast<const uint8*>(Received.data()), static_cast<int32>(Received.size()));
	else
		Event.Text = FString::FromUtf8(Received);
	Received.clear();

	std::lock_guard Guard(Lock);
	if (State != EState::Connected)
		return;
	WaitingBytes += GetSize(Event);
	Events.push_back(MoveTemp(Event));
	if (WaitingBytes <= MostWaitingBytes && Events.size() <= MostWaitingMessages)
		return;
	Events.clear();
	Finish(EWebSocketEvent::Error, TEXT("Too many messages"));
}

void FWebSocketConnection::OnSignOfLife()
{
	std::lock_guard Guard(Lock);
	MissedPings = UnsentPings = 0;
	SilenceSeconds = 0.0f;
}

bool FWebSocketConnection::Write()
{
	FOutgoingMessage Message;
	{
		std::lock_guard Guard(Lock);
		if (Outgoing.empty())
			return true;
		Message = MoveTemp(Outgoing.front());
		Outgoing.pop_front();

		UnsentPings = 0;
		// Whatever is written first after a sign of life asks for the next one.
		const bool bAsks = Message.Protocol == LWS_WRITE_PING || MissedPings == 0;
		MissedPings += bAsks;
		SilenceSeconds = bAsks ? 0.0f : SilenceSeconds;
	}
	const size_t Length = Message.Data.size() - LWS_PRE;
	auto* Payload = reinterpret_cast<unsigned char*>(Message.Data.data()) + LWS_PRE;
	return lws_write(Socket, Payload, Length, static_cast<lws_write_protocol>(Message.Protocol)) >= 0;
}

FWebSocketConnection::EState FWebSocketConnection::GetState() const
{
	std::lock_guard Guard(Lock);
	return State;
}

void FWebSocketConnection::SendText(std::string_view Utf8)
{
	Send(Utf8, LWS_WRITE_TEXT);
}

void FWebSocketConnection::SendBinary(std::string_view Bytes)
{
	Send(Bytes, LWS_WRITE_BINARY);
}

void FWebSocketConnection::Send(std::string_view Data, int Protocol)
{
	std::string Padded(LWS_PRE, '\0');
	Padded += Data;
	std::lock_guard Guard(Lock);
	if (State == EState::Connected && !Data.empty())
		Queue(MoveTemp(Padded), Protocol);
}

void FWebSocketConnection::Queue(std::string Padded, int Protocol)
{
	Outgoing.push_back({MoveTemp(Padded), Protocol});
	if (Outgoing.size() == 1)
		Wake();
}

bool FWebSocketConnection::TakeEvent(FWebSocketEvent& OutEvent)
{
	std::lock_guard Guard(Lock);
	if (Events.empty())
		return false;
	OutEvent = MoveTemp(Events.front());
	Events.pop_front();
	WaitingBytes -= FMath::Min(WaitingBytes, GetSize(OutEvent));
	return true;
}

FWebSocketEvent FWebSocketConnection::Close()
{
	std::lock_guard Guard(Lock);
	Finish(EWebSocketEvent::Closed);
	return Events.back();
}

void FWebSocketConnection::SetPing(const FWebSocketPingSettings& NewPing)
{
	std::lock_guard Guard(Lock);
	Ping = NewPing;
	MissedPings = UnsentPings = 0;
	SilenceSeconds = 0.0f;
}

void FWebSocketConnection::Tick(float DeltaTime, bool bNetworkReachable)
{
	std::lock_guard Guard(Lock);
	UnreachableSeconds = bNetworkReachable ? 0.0f : UnreachableSeconds + DeltaTime;
	if (UnreachableSeconds > UnreachablePatience)
		Finish(EWebSocketEvent::Error);
	if (State != EState::Connected || !Ping.bEnabled)
		return;

	SilenceSeconds += DeltaTime;
	if (SilenceSeconds < Ping.Period)
		return;
	if (MissedPings >= Ping.MaxMissed || UnsentPings >= Ping.MaxUnsent)
	{
		Finish(EWebSocketEvent::Error, TEXT("Ping timeout"));
		return;
	}
	SilenceSeconds = 0.0f;
	++UnsentPings;
	Queue(std::string(LWS_PRE, '\0'), LWS_WRITE_PING);
}

void FWebSocketConnection::Finish(EWebSocketEvent Kind, const FString& Text, int32 Code)
{
	if (State == EState::Closed)
		return;
	State = EState::Closed;
	Outgoing.clear();
	Events.push_back({Kind, Text, {}, Code});
	Wake();
}

void FWebSocketConnection::Wake()
{
	if (Context)
		lws_cancel_service(Context);
}
