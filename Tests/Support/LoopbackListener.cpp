/*
 * Opens a TCP socket on the loopback address as soon as it is made, and hands each client's socket
 * to whoever calls.
 */
#include "Support/LoopbackListener.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

FLoopbackListener::FLoopbackListener() : Socket(socket(AF_INET, SOCK_STREAM, 0))
{
	sockaddr_in Address = {};
	Address.sin_family = AF_INET;
	Address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
	socklen_t Length = sizeof(Address);
	verify(bind(Socket, reinterpret_cast<sockaddr*>(&Address), Length) == 0 && listen(Socket, 16) == 0);
	// The port was left at 0, so the system has chosen one, which is read back here.
	getsockname(Socket, reinterpret_cast<sockaddr*>(&Address), &Length);
	Port = ntohs(Address.sin_port);
}

FLoopbackListener::~FLoopbackListener()
{
	close(Socket);
}

int FLoopbackListener::Accept() const
{
	const int Accepted = accept(Socket, nullptr, nullptr);
	// Answers are short, and somebody waits for each.
	const int bAtOnce = 1;
	setsockopt(Accepted, IPPROTO_TCP, TCP_NODELAY, &bAtOnce, sizeof(bAtOnce));
	return Accepted;
}

void FLoopbackListener::Stop() const
{
	// Wakes a thread that waits in `Accept`; the descriptor stays open until the destructor.
	shutdown(Socket, SHUT_RDWR);
}
