#pragma once

#include "Core/Http/HttpThread.h"

#include <curl/curl.h>

/** One exchange on its way, with copies of all that the request holds. */
class FHttpTransfer : FNoncopyable
{
public:
	CURL* const Handle;
	const TSharedPtr<std::atomic<bool>> CancelFlag;

	FHttpTransfer(
		const IHttpRequest& Request, const TSharedPtr<std::atomic<bool>>& InCancelFlag, FHttpThread::FOnDone InOnDone);
	~FHttpTransfer();

	/** Hands the answer over to the game's thread. */
	void Finish(bool bAnswered);

private:
	static constexpr size_t MaxContent = 256 << 20;

	FHttpThread::FOnDone OnDone;
	TArray<uint8> Content;
	curl_slist* HeaderLines = nullptr;
	TSharedRef<IHttpResponse> Response = MakeShared<IHttpResponse>();

	static size_t TakeContent(char* Data, size_t Size, size_t Count, FHttpTransfer* Transfer);
	static size_t TakeHeader(char* Data, size_t Size, size_t Count, FHttpTransfer* Transfer);
};
