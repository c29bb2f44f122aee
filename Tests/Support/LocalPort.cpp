#include "Support/LocalPort.h"

#include <random>

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

uint16 FLocalPort::FindFree()
{
	const int Socket = socket(AF_INET, SOCK_DGRAM, 0);
	sockaddr_in Address{};
	Address.sin_family = AF_INET;
	socklen_t Length = sizeof(Address);
	bind(Socket, reinterpret_cast<sockaddr*>(&Address), Length);
	getsockname(Socket, reinterpret_cast<sockaddr*>(&Address), &Length);
	close(Socket);
	return ntohs(Address.sin_port);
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
