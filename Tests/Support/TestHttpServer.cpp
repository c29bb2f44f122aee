/*
 * Answers HTTP requests on the loopback address from a thread of its own. Run takes one connection
 * at a time, and Serve reads one request and sends back what the handler makes of it. The handler
 * runs on that thread, so what it shares with the test needs a lock.
 */
#include "Support/TestHttpServer.h"

#include <sys/socket.h>
#include <unistd.h>

FTestHttpServer::FTestHttpServer(FHandler InHandler) : Handler(MoveTemp(InHandler))
{
	setenv("no_proxy", "127.0.0.1", true);
	Thread = std::thread([this] { Run(); });
}

FTestHttpServer::~FTestHttpServer()
{
	// Run ends only when Accept gives a negative number, so stopping has to come before the join.
	Listener.Stop();
	Thread.join();
}

std::string FTestHttpServer::MakeAnswer(const char* Status, std::string_view Body, std::string_view Headers)
{
	return "HTTP/1.1 " + std::string(Status) + "\r\nConnection: close\r\nContent-Length: " + std::to_string(Body.size())
		+ "\r\n" + std::string(Headers) + "\r\n" + std::string(Body);
}

void FTestHttpServer::Run()
{
	for (int Connection; (Connection = Listener.Accept()) >= 0; close(Connection))
		Serve(Connection);
}

void FTestHttpServer::Serve(int Connection)
{
	std::string Received;
	const auto Receive = [&]
	{
		char Piece[4096];
		const ssize_t Got = recv(Connection, Piece, sizeof(Piece), 0);
		Received.append(Piece, static_cast<size_t>(std::max<ssize_t>(Got, 0)));
		return Got > 0;
	};
	size_t HeadEnd;
	while ((HeadEnd = Received.find("\r\n\r\n")) == std::string::npos)
	{
		if (!Receive())
			return;
	}
	const FString Head = FString::FromUtf8(std::string_view(Received).substr(0, HeadEnd));
	FString Length;
	Head.Split(TEXT("Content-Length: "), nullptr, &Length);
	// The 4 is for the blank line: a head of 100 bytes with "Content-Length: 12" gives 116.
	// Without that header no more is awaited.
	const size_t End = HeadEnd + 4 + static_cast<size_t>(FCString::Atoi(*Length));
	while (Received.size() < End && Receive())
		;

	const std::string Answer = Handler({Head, FString::FromUtf8(std::string_view(Received).substr(HeadEnd + 4))});
	send(Connection, Answer.data(), Answer.size(), MSG_NOSIGNAL);
	if (Answer.find("\r\n\r\n") == std::string::npos)
	{
		while (Receive()) // Until the client gives up.
			;
	}
}
