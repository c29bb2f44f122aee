#pragma once

#include "Core/Http/HttpResponse.h"
#include "Object/DelegateMacros.h"

#include <atomic>

class IHttpRequest;
using FHttpRequestPtr = TSharedPtr<IHttpRequest>;

/** The last argument is false when no answer came; the response is null then. */
DECLARE_DELEGATE_ThreeParams(FHttpRequestCompleteDelegate, FHttpRequestPtr, FHttpResponsePtr, bool);

namespace EHttpRequestStatus
{
enum Type
{
	NotStarted,
	Processing,
	Failed,
	Failed_ConnectionError,
	Succeeded
};
}

/** One question to a server. Its answer, or its failure, always comes in a later frame. */
class IHttpRequest : public std::enable_shared_from_this<IHttpRequest>
{
public:
	void SetVerb(const FString& InVerb) { Verb = InVerb; }
	void SetURL(const FString& InUrl) { Url = InUrl; }
	void SetHeader(const FString& Name, const FString& Value) { Headers.Add(Name, Value); }
	void SetContent(const TArray<uint8>& InContent) { Content = InContent; }
	/** As UTF-8. */
	void SetContentAsString(const FString& Text);
	/** For the whole exchange, in seconds. */
	void SetTimeout(float Seconds) { Timeout = Seconds; }

	const FString& GetVerb() const { return Verb; }
	const FString& GetURL() const { return Url; }
	FString GetHeader(const FString& Name) const { return Headers.FindRef(Name); }
	const TMap<FString, FString>& GetHeaders() const { return Headers; }
	const TArray<uint8>& GetContent() const { return Content; }
	float GetTimeout() const { return Timeout; }

	FHttpRequestCompleteDelegate& OnProcessRequestComplete() { return CompleteDelegate; }
	/** False while it is under way already. */
	bool ProcessRequest();
	/** It fails in a later frame. */
	void CancelRequest();

	EHttpRequestStatus::Type GetStatus() const { return Status; }
	const FHttpResponsePtr& GetResponse() const { return Response; }

private:
	FString Verb = TEXT("GET");
	FString Url;
	TMap<FString, FString> Headers;
	TArray<uint8> Content;
	float Timeout = 180.0f;
	FHttpRequestCompleteDelegate CompleteDelegate;
	EHttpRequestStatus::Type Status = EHttpRequestStatus::NotStarted;
	FHttpResponsePtr Response;
	TSharedPtr<std::atomic<bool>> CancelFlag;

	void Complete(const FHttpResponsePtr& InResponse);
};
