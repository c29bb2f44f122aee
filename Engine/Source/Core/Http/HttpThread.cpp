#include "Core/Http/HttpThread.h"

#include "Core/Http/HttpTransfer.h"

FHttpThread::FHttpThread()
{
	static const CURLcode Ready = curl_global_init(CURL_GLOBAL_DEFAULT);
	check(Ready == CURLE_OK);
	Multi = curl_multi_init();
	Thread = std::thread([this] { Run(); });
}

FHttpThread::~FHttpThread()
{
	{
		std::lock_guard Guard(Lock);
		bStopping = true;
	}
	Wake();
	Thread.join();
	for (const TUniquePtr<FHttpTransfer>& Transfer : Running)
		curl_multi_remove_handle(Multi, Transfer->Handle);
	Running.Empty();
	curl_multi_cleanup(Multi);
}

void FHttpThread::Start(const IHttpRequest& Request, const TSharedPtr<std::atomic<bool>>& CancelFlag, FOnDone OnDone)
{
	{
		std::lock_guard Guard(Lock);
		Waiting.Add(MakeUnique<FHttpTransfer>(Request, CancelFlag, MoveTemp(OnDone)));
	}
	Wake();
}

void FHttpThread::Wake()
{
	curl_multi_wakeup(Multi);
}

void FHttpThread::Run()
{
	pthread_setname_np(pthread_self(), "Http");
	while (TakeWaiting())
	{
		int StillRunning = 0;
		curl_multi_perform(Multi, &StillRunning);
		FinishDone();
		FinishCancelled();
		curl_multi_poll(Multi, nullptr, 0, 1000, nullptr);
	}
}

/** False once the thread shall end. */
bool FHttpThread::TakeWaiting()
{
	std::lock_guard Guard(Lock);
	for (TUniquePtr<FHttpTransfer>& Transfer : Waiting)
	{
		curl_multi_add_handle(Multi, Transfer->Handle);
		Running.Add(MoveTemp(Transfer));
	}
	Waiting.Empty();
	return !bStopping;
}

void FHttpThread::FinishDone()
{
	int Left = 0;
	while (const CURLMsg* Message = curl_multi_info_read(Multi, &Left))
	{
		const CURLcode Result = Message->data.result;
		const CURL* Handle = Message->easy_handle; // The message doesn't outlive the next call.
		Finish(Running.IndexOfByPredicate([Handle](const auto& Transfer) { return Transfer->Handle == Handle; }),
			Result == CURLE_OK);
	}
}

void FHttpThread::FinishCancelled()
{
	for (int32 Index = Running.Num() - 1; Index >= 0; --Index)
	{
		if (*Running[Index]->CancelFlag)
			Finish(Index, false);
	}
}

void FHttpThread::Finish(int32 Index, bool bAnswered)
{
	curl_multi_remove_handle(Multi, Running[Index]->Handle);
	Running[Index]->Finish(bAnswered);
	Running.RemoveAt(Index);
}
