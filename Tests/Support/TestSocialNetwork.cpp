/*
 * Plays the social network on this machine: the constructor points the settings at its web server
 * and opens a scripted account, and the destructor empties both again. Answer runs on the server's
 * thread, notes each request and picks the reply by its path. A test reads the notes through
 * TakeRequests and GetParameters, under the same lock.
 */
#include "Support/TestSocialNetwork.h"

#include "Core/Http/HttpModule.h"
#include "ExtendedFacebookSettings.h"
#include "Object/NewObject.h"
#include "Online/ScriptedAccounts.h"
#include "Online/SocialNetwork.h"
#include "Platform/Picture.h"

static const TCHAR* const NetworkName = TEXT("ExtendedFacebook");

FTestSocialNetwork::FTestSocialNetwork()
	: Server([this](const FTestHttpServer::FRequest& Request) { return Answer(Request); })
{
	GetMutableDefault<UOnlineSubsystemExtendedFacebookSettings>()->GraphAddress = Server.GetUrl(TEXT("/"));
	// Somebody else may have been logged in.
	FScriptedSocialNetwork::GetScripted().LogOut();
	ScriptedAccounts::Open(NetworkName, TEXT("Rocky"));
	ScriptedAccounts::SetAnswer(EScriptedAnswer::Agree);
}

FTestSocialNetwork::~FTestSocialNetwork()
{
	FHttpModule::Get().Shutdown();
	ScriptedAccounts::SetAnswer(EScriptedAnswer::Agree);
	ScriptedAccounts::Open(NetworkName, FString());
	GetMutableDefault<UOnlineSubsystemExtendedFacebookSettings>()->GraphAddress.Empty();
}

FString FTestSocialNetwork::TakeRequests()
{
	const std::lock_guard Guard(Lock);
	// Each call gives only what has come since the last one.
	return std::exchange(Requests, FString());
}

FString FTestSocialNetwork::GetParameters() const
{
	const std::lock_guard Guard(Lock);
	return Parameters;
}

std::string FTestSocialNetwork::Answer(const FTestHttpServer::FRequest& Request)
{
	TArray<FString> Words;
	Request.Head.ParseIntoArrayWS(Words);
	// A first line "GET /me/friends?limit=5 HTTP/1.1" gives "me/friends" and "limit=5".
	FString Path = Words[1].RightChop(1), Query;
	Path.Split(TEXT("?"), &Path, &Query);
	// Lasts at least five seconds unless bSlow is cleared meanwhile. The lock is taken only
	// afterwards, so a test can read the requests during the wait, but this one isn't among them
	// yet.
	for (int32 Count = 0; Count < 5000 && bSlow && Path == TEXT("me/friends"); ++Count)
		std::this_thread::sleep_for(std::chrono::milliseconds(1));
	const std::lock_guard Guard(Lock);
	Requests += Words[0] + TEXT(" ") + Path + TEXT(";");
	Parameters = Query;
	if (bBroken)
		return FTestHttpServer::MakeAnswer("500 Broken", "{\"error\":{}}");
	std::string Body = "{}";
	if (Path == TEXT("me"))
		Body = R"({"id":"of-Rocky","name":"Rocky B."})";
	else if (Path.EndsWith(TEXT("/picture")))
	{
		const TArray<uint8> Jpeg = FPicture({8, 8}, FColor::Red).ToJpeg();
		// Goes in with its length, because a JPEG can hold zero bytes.
		Body.assign(reinterpret_cast<const char*>(Jpeg.GetData()), static_cast<size_t>(Jpeg.Num()));
	}
	else if (Path == TEXT("me/friends"))
		Body = R"({"data":[{"id":"701","name":"Ann"}]})";
	else if (Path == TEXT("me/invitable_friends"))
	{
		Body = R"({"data":[)";
		for (int32 Id = 1; Id <= 60; ++Id)
			Body += (Id > 1 ? "," : "") + std::string(R"({"id":")") + std::to_string(Id) + R"(","name":"Friend"})";
		Body += "]}";
	}
	return FTestHttpServer::MakeAnswer("200 OK", Body);
}
