#include "Net/NetSocket.h"

#include "Core/Clock.h"
#include "Net/BadLine.h"

namespace
{
/** Enough to tell some strangers that there is no room. */
constexpr size_t MostPeers = 8;
/** One machine alone can't take all places. */
constexpr size_t MostFromOneMachine = 4;
constexpr size_t LargestMessage = 256 << 10;
enum EChannel : enet_uint8
{
	InOrder,
	AtOnce,
	ChannelCount
};
/** Whoever leaves says so; a line that breaks says nothing. */
constexpr enet_uint32 Goodbye = 1;

/** What is late or lost is judged by the game's clock, which may stand still or run faster than the machine's. */
void KeepTime()
{
	enet_time_set(static_cast<enet_uint32>(static_cast<uint64>(FClock::GetSeconds() * 1000.0)));
}

void AllowSilence(ENetPeer& Peer, double Seconds)
{
	const auto Longest = static_cast<enet_uint32>(Seconds * 1000.0);
	// However often something was sent in vain by then: on a quick line that is soon.
	enet_peer_timeout(&Peer, ENET_PEER_TIMEOUT_LIMIT, Longest, Longest);
}

void PreparePeer(ENetPeer& Peer)
{
	AllowSilence(Peer, FNetSocket::LongestSilence);
	// Old packets are worth nothing, so none is held back when the line gets slow.
	enet_peer_throttle_configure(&Peer, ENET_PEER_PACKET_THROTTLE_INTERVAL, ENET_PEER_PACKET_THROTTLE_SCALE, 0);
}

ENetHost* CreateHost(uint16 Port, size_t PeerCount)
{
	static const int Started = enet_initialize();
	const ENetAddress Address{ENET_HOST_ANY, Port};
	ENetHost* Host = Started == 0 ? enet_host_create(&Address, PeerCount, ChannelCount, 0, 0) : nullptr;
	if (!Host)
		return nullptr;
	// Whatever else finds its way here is no packet then.
	Host->checksum = enet_crc32;
	Host->duplicatePeers = MostFromOneMachine;
	Host->maximumPacketSize = LargestMessage;
	Host->maximumWaitingData = 4 * LargestMessage;
	return Host;
}
}

FNetSocket::FNetSocket(ENetHost* InHost) : Host(InHost), Line(MakeUnique<FBadLine>(*InHost)) {}

FNetSocket::~FNetSocket()
{
	enet_host_flush(Host);
	// Nobody stays to see whether everything arrives, so the others are told now.
	for (ENetPeer* Peer = Host->peers; Peer < Host->peers + Host->peerCount; ++Peer)
		enet_peer_disconnect_now(Peer, Goodbye);
	Line.Reset();
	enet_host_destroy(Host);
}

TUniquePtr<FNetSocket> FNetSocket::Listen(uint16 Port)
{
	ENetHost* Host = CreateHost(Port, MostPeers);
	return TUniquePtr<FNetSocket>(Host ? new FNetSocket(Host) : nullptr);
}

TUniquePtr<FNetSocket> FNetSocket::Connect(const FString& Address)
{
	FString Name = Address, Port;
	Address.Split(TEXT(":"), &Name, &Port);
	ENetAddress Target{};
	Target.port = Port.IsEmpty() ? UsualPort : static_cast<enet_uint16>(FCString::Atoi(*Port));
	ENetHost* Host = CreateHost(ENET_PORT_ANY, 1);
	if (!Host)
		return nullptr;
	TUniquePtr<FNetSocket> Socket(new FNetSocket(Host));
	const bool bFound = enet_address_set_host(&Target, Name.ToUtf8().c_str()) == 0;
	ENetPeer* Peer = bFound ? enet_host_connect(Host, &Target, ChannelCount, 0) : nullptr;
	if (!Peer)
		return nullptr;
	AllowSilence(*Peer, LongestSilence);
	return Socket;
}

bool FNetSocket::Poll(FNetEvent& OutEvent)
{
	KeepTime();
	Line->Deliver();
	ENetEvent Event;
	if (enet_host_service(Host, &Event, 0) <= 0)
		return false;
	OutEvent.Peer = static_cast<int32>(Event.peer - Host->peers);
	OutEvent.Bytes.Empty();
	switch (Event.type)
	{
	case ENET_EVENT_TYPE_CONNECT:
		PreparePeer(*Event.peer);
		OutEvent.Kind = FNetEvent::Connected;
		return true;
	case ENET_EVENT_TYPE_RECEIVE:
		OutEvent.Kind = FNetEvent::Message;
		OutEvent.Bytes = TArray<uint8>(Event.packet->data, static_cast<int32>(Event.packet->dataLength));
		enet_packet_destroy(Event.packet);
		return true;
	default:
		OutEvent.Kind = FNetEvent::Lost;
		OutEvent.bGoodbye = Event.data == Goodbye;
		return true;
	}
}

void FNetSocket::Send(int32 Peer, const TArray<uint8>& Bytes, bool bReliable)
{
	const enet_uint32 Flags = bReliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT;
	ENetPacket* Packet = enet_packet_create(Bytes.GetData(), static_cast<size_t>(Bytes.Num()), Flags);
	if (enet_peer_send(&Host->peers[Peer], bReliable ? InOrder : AtOnce, Packet) < 0)
		enet_packet_destroy(Packet);
}

void FNetSocket::Flush()
{
	KeepTime();
	enet_host_flush(Host);
}

void FNetSocket::Keep(int32 Peer)
{
	constexpr double Hour = 3600.0;
	AllowSilence(Host->peers[Peer], Hour);
}

void FNetSocket::Disconnect(int32 Peer)
{
	enet_peer_disconnect_later(&Host->peers[Peer], Goodbye);
}

void FNetSocket::Drop(int32 Peer)
{
	enet_peer_disconnect_now(&Host->peers[Peer], 0);
}

float FNetSocket::GetRoundTrip(int32 Peer) const
{
	return static_cast<float>(Host->peers[Peer].roundTripTime) / 1000.0f;
}
