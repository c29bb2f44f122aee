#pragma once

#include "Support/LoopbackListener.h"

#include <thread>

/** A web server on this machine that answers as a test tells it, one request after the other. */
class FTestHttpServer : FNoncopyable
{
public:
	struct FRequest
	{
		/** "POST /path HTTP/1.1" and the header lines. */
		FString Head;
		FString Body;
	};
	/** Gives the whole answer, from "HTTP/1.1 200 OK" on. A text without end of its head leaves the client waiting. */
	using FHandler = TFunction<std::string(const FRequest&)>;

	explicit FTestHttpServer(FHandler InHandler);
	~FTestHttpServer();

	FString GetUrl(const TCHAR* Path) const
	{
		return FString::Printf(TEXT("http://127.0.0.1:%d%s"), Listener.GetPort(), Path);
	}
	static std::string MakeAnswer(const char* Status, std::string_view Body, std::string_view Headers = "");

private:
	FHandler Handler;
	const FLoopbackListener Listener;
	std::thread Thread;

	void Run();
	void Serve(int Connection);
};
