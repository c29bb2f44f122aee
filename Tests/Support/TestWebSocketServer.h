#pragma once

#include "Support/LoopbackListener.h"

#include <atomic>
#include <mutex>
#include <string>
#include <thread>

using SSL = struct ssl_st;
using SSL_CTX = struct ssl_ctx_st;

/** A certificate for "localhost" that vouches for itself. */
struct FTestCertificate : FNoncopyable
{
	FTestCertificate();
	~FTestCertificate();

	SSL_CTX* const Context;
	std::string Pem;
};

/** A server that speaks with one client after the other, as badly as a test wants. */
class FTestWebSocketServer : FNoncopyable
{
public:
	enum EOpcode : uint8
	{
		Continuation = 0,
		Text = 1,
		Binary = 2,
		Close = 8,
		Ping = 9,
		Pong = 10
	};

	struct FFrame
	{
		uint8 Opcode = Text;
		std::string Data;
	};

	/** The client at the other end. */
	class FPeer : FNoncopyable
	{
	public:
		/** What the client asked for, from "GET /path HTTP/1.1" on. */
		std::string Head;

		bool ReadHead();
		/** Reads what the client asks for and agrees. Header lines end with "\r\n". */
		bool Accept(const std::string& Headers = "");
		/** False when the client has gone. */
		bool Receive(FFrame& OutFrame);
		void Send(EOpcode Opcode, std::string_view Data, bool bFinal = true);
		void SendBytes(std::string_view Bytes);
		static std::string MakeFrame(EOpcode Opcode, std::string_view Data, bool bFinal = true);

	private:
		friend FTestWebSocketServer;

		int Socket = -1;
		SSL* Tls = nullptr;
		/** The encryption works for one thread at a time, and others send while this one waits. */
		std::mutex Lock;
		std::string Unread;

		bool ReadMore();
		int ReadTls(char* Piece, int Size);
		bool Need(size_t Bytes);
	};
	/** When it returns, the connection is cut. */
	using FHandler = TFunction<void(FPeer&)>;

	explicit FTestWebSocketServer(FHandler InHandler, const FTestCertificate* InCertificate = nullptr);
	~FTestWebSocketServer();

	int32 GetPort() const { return Listener.GetPort(); }
	/** Breaks the line to the current client. */
	void Cut();

private:
	const FHandler Handler;
	const FTestCertificate* const Certificate;
	const FLoopbackListener Listener;
	std::atomic<int> Current = -1;
	std::atomic<bool> bStopping = false;
	std::thread Thread;

	void Run();
};
