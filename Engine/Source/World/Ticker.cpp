#include "World/Ticker.h"

FTicker& FTicker::GetCoreTicker()
{
	static FTicker Ticker;
	return Ticker;
}

FDelegateHandle FTicker::AddTicker(const FTickerDelegate& Callback, float Delay)
{
	return Entries.Add_GetRef({Callback, Delay, FDelegateHandle::GenerateNewHandle()}).Handle;
}

void FTicker::RemoveTicker(const FDelegateHandle& Handle)
{
	for (FEntry& Entry : Entries)
	{
		// The list may be in use right now, so the entry stays until the next frame has passed.
		if (Handle.IsValid() && Entry.Handle == Handle)
			Entry.Handle.Reset();
	}
}

void FTicker::ExecuteNextTick(TFunction<void()> Callback)
{
	AddTicker(FTickerDelegate::CreateLambda(
		[Callback = MoveTemp(Callback)](float)
		{
			Callback();
			return false;
		}));
}

void FTicker::Tick(float DeltaTime)
{
	const int32 Count = Entries.Num();
	for (int32 Index = 0; Index < Count; ++Index)
	{
		FEntry& Entry = Entries[Index];
		Entry.Waited += DeltaTime;
		if (!Entry.Handle.IsValid() || Entry.Waited < Entry.Delay)
			continue;

		// Callbacks may add others, which moves the entries.
		const FTickerDelegate Callback = Entry.Callback;
		const float Waited = Entry.Waited;
		Entry.Waited = 0.0f;
		if (!Callback.IsBound() || !Callback.Execute(Waited))
			Entries[Index].Handle.Reset();
	}
	Entries.RemoveAll([](const FEntry& Entry) { return !Entry.Handle.IsValid(); });
}
