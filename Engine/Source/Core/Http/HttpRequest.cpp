#include "Core/Http/HttpRequest.h"

#include "Core/Http/HttpModule.h"
#include "Core/Http/HttpThread.h"

FString IHttpResponse::GetContentAsString() const
{
	return FString::FromUtf8({reinterpret_cast<const char*>(Content.GetData()), static_cast<size_t>(Content.Num())});
}

TArray<FString> IHttpResponse::GetAllHeaders() const
{
	TArray<FString> Lines;
	for (const auto& [Name, Value] : Headers)
		Lines.Add(Name + TEXT(": ") + Value);
	return Lines;
}

void IHttpRequest::SetContentAsString(const FString& Text)
{
	const std::string Utf8 = Text.ToUtf8();
	Content = TArray<uint8>(reinterpret_cast<const uint8*>(Utf8.data()), static_cast<int32>(Utf8.size()));
}

bool IHttpRequest::ProcessRequest()
{
	if (Status == EHttpRequestStatus::Processing)
		return false;
	Status = EHttpRequestStatus::Processing;
	Response.Reset();
	CancelFlag = MakeShared<std::atomic<bool>>(false);
	const FHttpRequestPtr This = shared_from_this();
	FHttpModule::Get().GetThread().Start(
		*this, CancelFlag, [This](const FHttpResponsePtr& Answer) { This->Complete(Answer); });
	return true;
}

void IHttpRequest::CancelRequest()
{
	if (Status != EHttpRequestStatus::Processing)
		return;
	*CancelFlag = true;
	FHttpModule::Get().GetThread().Wake();
}

void IHttpRequest::Complete(const FHttpResponsePtr& InResponse)
{
	Response = InResponse;
	Status = Response ? EHttpRequestStatus::Succeeded : EHttpRequestStatus::Failed_ConnectionError;
	CompleteDelegate.ExecuteIfBound(shared_from_this(), Response, Response.IsValid());
}
