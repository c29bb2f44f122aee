#pragma once

#include "Core/Http/HttpRequest.h"

#include <mutex>
#include <thread>

class FHttpTransfer;

/** Carries out all exchanges with web servers, so that the game never waits for one. */
class FHttpThread : FNoncopyable
{
public:
	/** Runs on the game's thread, in a later frame. The response is null when none came. */
	using FOnDone = TFunction<void(const FHttpResponsePtr&)>;

	FHttpThread();
	~FHttpThread();

	void Start(const IHttpRequest& Request, const TSharedPtr<std::atomic<bool>>& CancelFlag, FOnDone OnDone);
	/** To look at the cancel flags at once. */
	void Wake();

private:
	using FTransfers = TArray<TUniquePtr<FHttpTransfer>>;

	void* Multi;
	std::mutex Lock;
	FTransfers Waiting;
	bool bStopping = false;
	FTransfers Running;
	std::thread Thread;

	void Run();
	bool TakeWaiting();
	void FinishDone();
	void FinishCancelled();
	void Finish(int32 Index, bool bAnswered);
};
