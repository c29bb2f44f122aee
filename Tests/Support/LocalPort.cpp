#include "Support/LocalPort.h"

#include <random>

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

uint16 FLocalPort::FindFree()
{
	// Whoever wants it may need seconds to start. Meanwhile neither the system gives it away, whose own ports are
	// higher, nor do other tests find it, which begin elsewhere.
	constexpr int32 First = 10000, Count = 20000, EachProcess = 16;
	static int32 Next = getpid() * EachProcess;
	sockaddr_in Address{};
	Address.sin_family = AF_INET;
	for (int32 Tried = 0; Tried < Count; ++Tried)
	{
		const auto Port = static_cast<uint16>(First + Next++ % Count);
		Address.sin_port = htons(Port);
		const int Socket = socket(AF_INET, SOCK_DGRAM, 0);
		const bool bFree = bind(Socket, reinterpret_cast<sockaddr*>(&Address), sizeof(Address)) == 0;
		close(Socket);
		if (bFree)
			return Port;
	}
	return 0;
}

void FLocalPort::SendRandomBytes(uint16 Port, int32 Count)
{
	const int Socket = socket(AF_INET, SOCK_DGRAM, 0);
	sockaddr_in Address{};
	Address.sin_family = AF_INET;
	Address.sin_port = htons(Port);
	Address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
	std::mt19937 Random(7);
	for (; Count > 0; --Count)
	{
		uint8 Bytes[300];
		for (uint8& Byte : Bytes)
			Byte = static_cast<uint8>(Random());
		sendto(Socket, Bytes, 1 + Random() % sizeof(Bytes), 0, reinterpret_cast<sockaddr*>(&Address), sizeof(Address));
	}
	close(Socket);
}
