#include "World/TimerManager.h"

namespace
{
/** So that fifty frames of 0.02 seconds make one second, although 0.02 has no exact value. */
constexpr double Tolerance = 1.0e-4;

/** Counts for all managers together: a handle from a level that has gone must not name a timer of the next. */
uint64 LastTimerId = 0;
}

void FTimerManager::SetTimer(
	FTimerHandle& Handle, const FTimerDelegate& Callback, float Rate, bool bLoop, float FirstDelay)
{
	ClearTimer(Handle);
	if (Rate <= 0.0f)
		return;

	Handle.Id = ++LastTimerId;
	Insert({Handle.Id, Now + (FirstDelay >= 0.0f ? FirstDelay : Rate), bLoop ? Rate : 0.0f, Callback});
}

void FTimerManager::SetTimer(
	FTimerHandle& Handle, TFunction<void()> Callback, float Rate, bool bLoop, float FirstDelay)
{
	SetTimer(Handle, FTimerDelegate::CreateLambda(MoveTemp(Callback)), Rate, bLoop, FirstDelay);
}

void FTimerManager::SetTimerForNextTick(TFunction<void()> Callback)
{
	SetTimerForNextTick(FTimerDelegate::CreateLambda(MoveTemp(Callback)));
}

void FTimerManager::SetTimerForNextTick(const FTimerDelegate& Callback)
{
	Insert({++LastTimerId, Now, 0.0f, Callback});
}

void FTimerManager::ClearTimer(FTimerHandle& Handle)
{
	const int32 Index = Find(Handle);
	if (Index != INDEX_NONE)
		Timers.RemoveAt(Index);
	Handle.Invalidate();
}

void FTimerManager::Tick(float DeltaTime)
{
	Now += DeltaTime;

	// What the callbacks start now waits for the next update, however short its time.
	const uint64 LastOldId = LastTimerId;
	const auto IsDue = [this, LastOldId](const FTimer& Timer)
	{ return Timer.DueTime <= Now + Tolerance && Timer.Id <= LastOldId; };

	int32 Index;
	while ((Index = Timers.IndexOfByPredicate(IsDue)) != INDEX_NONE)
		Fire(Index);
}

float FTimerManager::GetTimerRemaining(const FTimerHandle& Handle) const
{
	const int32 Index = Find(Handle);
	return Index == INDEX_NONE ? -1.0f : static_cast<float>(Timers[Index].DueTime - Now);
}

int32 FTimerManager::Find(const FTimerHandle& Handle) const
{
	return Timers.IndexOfByPredicate([&Handle](const FTimer& Timer) { return Timer.Id == Handle.Id; });
}

void FTimerManager::Insert(FTimer Timer)
{
	const int32 Later =
		Timers.IndexOfByPredicate([&Timer](const FTimer& Other) { return Other.DueTime > Timer.DueTime; });
	Timers.Insert(MoveTemp(Timer), Later == INDEX_NONE ? Timers.Num() : Later);
}

void FTimerManager::Fire(int32 Index)
{
	FTimer Timer = MoveTemp(Timers[Index]);
	Timers.RemoveAt(Index);

	// The callback may set or clear its own timer, so that one is back in its place before.
	const FTimerDelegate Callback = Timer.Callback;
	if (Timer.Period > 0.0f && Callback.IsBound())
	{
		Timer.DueTime += Timer.Period;
		Insert(MoveTemp(Timer));
	}
	Callback.ExecuteIfBound();
}
