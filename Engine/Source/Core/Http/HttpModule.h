#pragma once

#include "Core/Http/HttpRequest.h"

class FHttpThread;

/** Makes requests to web servers:
 *
 *	const FHttpRequestPtr Request = FHttpModule::Get().CreateRequest();
 *	Request->SetURL(TEXT("https://..."));
 *	Request->OnProcessRequestComplete().BindUObject(this, &UThing::OnAnswer);
 *	Request->ProcessRequest();
 */
class FHttpModule : FNoncopyable
{
public:
	static FHttpModule& Get();
	~FHttpModule();

	TSharedRef<IHttpRequest> CreateRequest() const { return MakeShared<IHttpRequest>(); }
	/** Drops all that is under way; nobody is called any more. The next request starts anew. */
	void Shutdown();

	FHttpThread& GetThread();

private:
	FHttpModule();

	TUniquePtr<FHttpThread> Thread;
};
