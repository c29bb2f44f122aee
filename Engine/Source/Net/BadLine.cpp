/*
 * Makes the packets that reach an ENet host late or loses some, as a poor connection would.
 * Receive keeps them in a queue; Deliver sends a byte to the host's own socket for each that is
 * due, and when ENet calls Intercept for that byte, the kept packet takes its place.
 */
#include "Net/BadLine.h"

#include "Core/Console.h"

namespace
{
TAutoConsoleVariable<int32> CVarDelay(TEXT("net.Delay"), 0, TEXT("Milliseconds that every arriving packet is late."));
TAutoConsoleVariable<int32> CVarLoss(TEXT("net.Loss"), 0, TEXT("Percent of the arriving packets that are lost."));
}

std::map<const ENetHost*, FBadLine*> FBadLine::Lines;

FBadLine::FBadLine(ENetHost& InHost) : Host(InHost), Waker(enet_socket_create(ENET_SOCKET_TYPE_DATAGRAM))
{
	ENetAddress Local{};
	enet_address_set_host_ip(&Local, "127.0.0.1");
	enet_socket_bind(Waker, &Local);
	enet_socket_get_address(Waker, &WakerAddress);
	enet_socket_get_address(Host.socket, &OwnAddress);
	OwnAddress.host = Local.host;
	Lines[&Host] = this;
	Host.intercept = &Intercept;
}

FBadLine::~FBadLine()
{
	Lines.erase(&Host);
	enet_socket_destroy(Waker);
}

void FBadLine::Deliver()
{
	enet_uint8 Call = 0;
	ENetBuffer Buffer{};
	Buffer.data = &Call;
	Buffer.dataLength = sizeof(Call);
	for (const FPacket& Packet : Late)
	{
		if (!Packet.IsDue())
			return;
		enet_socket_send(Waker, &OwnAddress, &Buffer, 1);
	}
}

int FBadLine::Intercept(ENetHost* Host, ENetEvent* Event)
{
	// For ENet, 1 means that the packet is dealt with and 0 that it goes on as usual.
	return Lines[Host]->Receive() ? 0 : 1;
}

bool FBadLine::Receive()
{
	const double Delay = CVarDelay.GetValueOnGameThread() / 1000.0;
	const uint32 Loss = static_cast<uint32>(CVarLoss.GetValueOnGameThread());
	if (!IsWaker(Host.receivedAddress))
	{
		if (Random() % 100 < Loss)
			return false;
		// While others still wait, even an undelayed packet queues behind them, so the order
		// stays.
		if (Delay == 0.0 && Late.empty())
			return true;
		const enet_uint8* Data = Host.receivedData;
		Late.push_back({Host.receivedAddress, {Data, Data + Host.receivedDataLength}, FClock::GetSeconds() + Delay});
		return false;
	}
	if (Late.empty() || !Late.front().IsDue())
		return false;
	// ENet reads the bytes after this returns, so Current keeps them alive.
	Current = std::move(Late.front());
	Late.pop_front();
	Host.receivedAddress = Current.From;
	Host.receivedData = Current.Data.data();
	Host.receivedDataLength = Current.Data.size();
	return true;
}
