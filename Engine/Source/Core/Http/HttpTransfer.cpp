#include "Core/Http/HttpTransfer.h"

#include "Core/Async.h"

namespace
{
/** A line break in a value would begin another header. */
std::string MakeHeaderLine(const FString& Name, const FString& Value)
{
	std::string Line = (Name + TEXT(": ") + Value).ToUtf8();
	for (char& Char : Line)
	{
		if (Char == '\r' || Char == '\n')
			Char = ' ';
	}
	return Line;
}
}

FHttpTransfer::FHttpTransfer(
	const IHttpRequest& Request, const TSharedPtr<std::atomic<bool>>& InCancelFlag, FHttpThread::FOnDone InOnDone)
	: Handle(curl_easy_init()), CancelFlag(InCancelFlag), OnDone(MoveTemp(InOnDone)), Content(Request.GetContent())
{
	curl_easy_setopt(Handle, CURLOPT_PRIVATE, this);
	curl_easy_setopt(Handle, CURLOPT_URL, Request.GetURL().ToUtf8().c_str());
	curl_easy_setopt(Handle, CURLOPT_PROTOCOLS_STR, "http,https");
	// What was sent encrypted isn't sent on for everybody to read.
	const bool bSecure = Request.GetURL().ToLower().StartsWith(TEXT("https://"));
	curl_easy_setopt(Handle, CURLOPT_REDIR_PROTOCOLS_STR, bSecure ? "https" : "http,https");
	curl_easy_setopt(Handle, CURLOPT_FOLLOWLOCATION, 1L);
	curl_easy_setopt(Handle, CURLOPT_MAXREDIRS, 10L);
	curl_easy_setopt(Handle, CURLOPT_NOSIGNAL, 1L);
	// Whoever ends a request doesn't wait until the name of its server is found.
	curl_easy_setopt(Handle, CURLOPT_QUICK_EXIT, 1L);
	curl_easy_setopt(Handle, CURLOPT_ACCEPT_ENCODING, "");
	curl_easy_setopt(Handle, CURLOPT_USERAGENT, "Pugnar2");
	curl_easy_setopt(Handle, CURLOPT_TIMEOUT_MS, static_cast<long>(Request.GetTimeout() * 1000.0f));

	const FString Verb = Request.GetVerb().ToUpper();
	if (Verb == TEXT("HEAD"))
		curl_easy_setopt(Handle, CURLOPT_NOBODY, 1L);
	else if (Verb != TEXT("GET") || !Content.IsEmpty())
	{
		curl_easy_setopt(Handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(Content.Num()));
		curl_easy_setopt(
			Handle, CURLOPT_POSTFIELDS, Content.IsEmpty() ? "" : reinterpret_cast<const char*>(Content.GetData()));
		// A POST that is sent on becomes a GET, as everywhere; any other verb goes on with what it carries.
		if (Verb != TEXT("POST"))
		{
			curl_easy_setopt(Handle, CURLOPT_CUSTOMREQUEST, Verb.ToUtf8().c_str());
			curl_easy_setopt(Handle, CURLOPT_POSTREDIR, static_cast<long>(CURL_REDIR_POST_ALL));
		}
	}

	HeaderLines = curl_slist_append(nullptr, "Expect:"); // Without it, large contents wait for the server's leave.
	for (const auto& [Name, Value] : Request.GetHeaders())
		HeaderLines = curl_slist_append(HeaderLines, MakeHeaderLine(Name, Value).c_str());
	curl_easy_setopt(Handle, CURLOPT_HTTPHEADER, HeaderLines);

	curl_easy_setopt(Handle, CURLOPT_WRITEFUNCTION, &FHttpTransfer::TakeContent);
	curl_easy_setopt(Handle, CURLOPT_WRITEDATA, this);
	curl_easy_setopt(Handle, CURLOPT_HEADERFUNCTION, &FHttpTransfer::TakeHeader);
	curl_easy_setopt(Handle, CURLOPT_HEADERDATA, this);
}

FHttpTransfer::~FHttpTransfer()
{
	curl_easy_cleanup(Handle);
	curl_slist_free_all(HeaderLines);
}

size_t FHttpTransfer::TakeContent(char* Data, size_t Size, size_t Count, FHttpTransfer* Transfer)
{
	TArray<uint8>& Content = Transfer->Response->Content;
	if (static_cast<size_t>(Content.Num()) + Count > MaxContent)
		return 0; // Ends the exchange.
	const int32 Place = Content.AddDefaulted(static_cast<int32>(Count));
	std::memcpy(Content.GetData() + Place, Data, Count);
	return Count;
}

size_t FHttpTransfer::TakeHeader(char* Data, size_t Size, size_t Count, FHttpTransfer* Transfer)
{
	const FString Line = FString::FromUtf8({Data, Count}).TrimStartAndEnd();
	FString Name, Value;
	if (Line.StartsWith(TEXT("HTTP/")))
		Transfer->Response->Headers.Empty(); // What came before was on the way here.
	else if (Line.Split(TEXT(":"), &Name, &Value))
		Transfer->Response->Headers.Add(Name, Value.TrimStart());
	return Count;
}

void FHttpTransfer::Finish(bool bAnswered)
{
	FHttpResponsePtr Answer;
	if (bAnswered)
	{
		long Code = 0;
		const char* Url = "";
		curl_easy_getinfo(Handle, CURLINFO_RESPONSE_CODE, &Code);
		curl_easy_getinfo(Handle, CURLINFO_EFFECTIVE_URL, &Url);
		Response->Code = static_cast<int32>(Code);
		Response->Url = Url;
		Answer = Response;
	}
	AsyncTask(ENamedThreads::GameThread, [Answer, Call = MoveTemp(OnDone)] { Call(Answer); });
}
