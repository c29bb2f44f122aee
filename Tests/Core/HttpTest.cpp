#include "Core/Async.h"
#include "Core/Http/HttpModule.h"
#include "Support/Test.h"
#include "Support/TestHttpServer.h"

namespace
{
FHttpRequestPtr MakeRequest(const FString& Url)
{
	const FHttpRequestPtr Request = FHttpModule::Get().CreateRequest();
	Request->SetURL(Url);
	return Request;
}

/** Sends it and lets frames pass until it is over. */
FHttpResponsePtr Ask(const FHttpRequestPtr& Request)
{
	bool bDone = false;
	Request->OnProcessRequestComplete().BindLambda(
		[&bDone](FHttpRequestPtr, FHttpResponsePtr Response, bool bAnswered)
		{
			EXPECT_EQ(Response.IsValid(), bAnswered);
			bDone = true;
		});
	EXPECT_TRUE(Request->ProcessRequest());
	EXPECT_FALSE(Request->ProcessRequest());
	EXPECT_FALSE(bDone);
	for (int32 Frame = 0; Frame < 5000 && !bDone; ++Frame)
	{
		std::this_thread::sleep_for(std::chrono::milliseconds(2));
		ProcessGameThreadTasks();
	}
	EXPECT_TRUE(bDone);
	return Request->GetResponse();
}
}

TEST(Http, SendsAndReceives)
{
	FString Seen;
	FTestHttpServer Server(
		[&Seen](const FTestHttpServer::FRequest& Request)
		{
			if (Request.Head.Contains(TEXT("/old ")))
				return FTestHttpServer::MakeAnswer("302 Found", "", "Location: /new\r\nOld: 1\r\n");
			Seen = Request.Head + TEXT("|") + Request.Body;
			return FTestHttpServer::MakeAnswer("404 Not Found",
				"Gr\xC3\xB6\xC3\x9F"
				"e",
				"X-Time: 12\r\nContent-Type: text/plain\r\n");
		});
	const FHttpRequestPtr Request = MakeRequest(Server.GetUrl(TEXT("/profile?id=7")));
	Request->SetVerb(TEXT("PUT"));
	Request->SetHeader(TEXT("X-Version"), TEXT("1.2\r\nX-Other: 3"));
	Request->SetContentAsString(TEXT("caf\u00e9"));
	const FHttpResponsePtr Response = Ask(Request);
	ASSERT_TRUE(Response);
	EXPECT_EQ(Response->GetResponseCode(), 404);
	EXPECT_TEXT(Response->GetContentAsString(), TEXT("Gr\u00f6\u00dfe"));
	EXPECT_TEXT(Response->GetHeader(TEXT("x-time")), TEXT("12"));
	EXPECT_TRUE(Seen.StartsWith(TEXT("PUT /profile?id=7 HTTP/1.1"))) << Seen.ToUtf8();
	EXPECT_TRUE(Seen.Contains(TEXT("X-Version: 1.2  X-Other: 3")) && Seen.EndsWith(TEXT("|caf\u00e9"))) << Seen.ToUtf8();

	const FHttpResponsePtr Moved = Ask(MakeRequest(Server.GetUrl(TEXT("/old"))));
	ASSERT_TRUE(Moved);
	EXPECT_TEXT(Moved->GetURL(), Server.GetUrl(TEXT("/new")));
	EXPECT_TEXT(Moved->GetHeader(TEXT("Old")), TEXT(""));

	const TCHAR* const Verbs[][2] = {{TEXT("POST"), TEXT("GET /new ")}, {TEXT("PUT"), TEXT("PUT /new ")}};
	for (const auto& [Verb, Expected] : Verbs)
	{
		const FHttpRequestPtr Sent = MakeRequest(Server.GetUrl(TEXT("/old")));
		Sent->SetVerb(Verb);
		Sent->SetContentAsString(TEXT("data"));
		Ask(Sent);
		EXPECT_TRUE(Seen.StartsWith(Expected)) << Seen.ToUtf8();
		EXPECT_EQ(Seen.EndsWith(TEXT("|data")), Seen.StartsWith(TEXT("PUT"))) << Seen.ToUtf8();
	}
}

TEST(Http, FailsInALaterFrame)
{
	FTestHttpServer Silent([](const FTestHttpServer::FRequest&) { return std::string("HTTP/1.1 200 OK\r\n"); });
	const FHttpRequestPtr Slow = MakeRequest(Silent.GetUrl(TEXT("/")));
	Slow->SetTimeout(0.1f);
	EXPECT_FALSE(Ask(Slow));
	EXPECT_FALSE(Ask(MakeRequest(TEXT("http://127.0.0.1:1/"))));
	EXPECT_FALSE(Ask(MakeRequest(TEXT("file:///etc/passwd"))));
	EXPECT_FALSE(Ask(MakeRequest(TEXT(""))));

	const FHttpRequestPtr Cancelled = MakeRequest(Silent.GetUrl(TEXT("/")));
	AsyncTask(ENamedThreads::GameThread, [&Cancelled] { Cancelled->CancelRequest(); });
	EXPECT_FALSE(Ask(Cancelled));
	EXPECT_EQ(Cancelled->GetStatus(), EHttpRequestStatus::Failed_ConnectionError);
}

TEST(Http, ShutsDownInTheMiddle)
{
	FTestHttpServer Silent([](const FTestHttpServer::FRequest&) { return std::string("HTTP/1.1 200 OK\r\n"); });
	const FHttpRequestPtr Request = MakeRequest(Silent.GetUrl(TEXT("/")));
	Request->OnProcessRequestComplete().BindLambda([](FHttpRequestPtr, FHttpResponsePtr, bool) { FAIL(); });
	Request->ProcessRequest();
	std::this_thread::sleep_for(std::chrono::milliseconds(20));
	FHttpModule::Get().Shutdown();
	ProcessGameThreadTasks();
}
