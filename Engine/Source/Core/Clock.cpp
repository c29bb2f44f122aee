/*
 * Answers every question about time from one state under one lock. While the clock runs, `Steady`
 * and `DateShift` are added to the machine's steady and system clocks. Once stopped, `Steady` is
 * itself the time, and the date is derived from it, so `Advance` moves both.
 */
#include "Core/Clock.h"

#include "Core/Forever.h"
#include "Core/Optional.h"

#include <chrono>
#include <ctime>
#include <mutex>

namespace
{
struct FClockState
{
	std::mutex Lock;
	bool bStopped = false;
	FTimespan Steady;	 // Where the stopped clock stands; otherwise what it is ahead of the machine.
	FTimespan DateShift; // The date less the steady time, or less the machine's date.
	TOptional<FTimespan> UtcOffset;
};

FClockState& GetState()
{
	static auto& State = MakeForever<FClockState>(); // Objects made before `main` ask for the time, too.
	return State;
}

template <typename Clock>
FTimespan SinceEpoch()
{
	using FTicks = std::chrono::duration<int64, std::ratio<1, ETimespan::TicksPerSecond>>;
	return FTimespan(std::chrono::duration_cast<FTicks>(Clock::now().time_since_epoch()).count());
}

FTimespan SteadyTime(const FClockState& State)
{
	return State.bStopped ? State.Steady : SinceEpoch<std::chrono::steady_clock>() + State.Steady;
}

FDateTime UndisturbedDate(const FClockState& State)
{
	return FDateTime::FromUnixTimestamp(0) + (State.bStopped ? State.Steady : SinceEpoch<std::chrono::system_clock>());
}
}

FDateTime FClock::GetUtc()
{
	FClockState& State = GetState();
	std::lock_guard Guard(State.Lock);
	return UndisturbedDate(State) + State.DateShift;
}

FTimespan FClock::GetUtcOffset()
{
	// Asked before the lock is taken, because `GetUtc` takes the same one and it can't be taken
	// twice.
	const time_t Seconds = GetUtc().ToUnixTimestamp();
	FClockState& State = GetState();
	std::lock_guard Guard(State.Lock);
	if (State.UtcOffset)
		return *State.UtcOffset;
	tm Local = {};
	localtime_r(&Seconds, &Local);
	return FTimespan(Local.tm_gmtoff * ETimespan::TicksPerSecond);
}

double FClock::GetSeconds()
{
	FClockState& State = GetState();
	std::lock_guard Guard(State.Lock);
	return SteadyTime(State).GetTotalSeconds();
}

double FClock::GetSecondsWithSleep()
{
	FClockState& State = GetState();
	std::lock_guard Guard(State.Lock);
	if (State.bStopped)
		return State.Steady.GetTotalSeconds();
	timespec Now = {};
	clock_gettime(CLOCK_BOOTTIME, &Now);
	return static_cast<double>(Now.tv_sec) + static_cast<double>(Now.tv_nsec) * 1e-9;
}

void FClock::Stop(FDateTime Utc)
{
	FClockState& State = GetState();
	{
		std::lock_guard Guard(State.Lock);
		// Read before the flag is set, since the flag changes what `Steady` means.
		State.Steady = SteadyTime(State);
		State.bStopped = true;
	}
	// Outside the block above, as it locks again, and after the stop, so that the shift is
	// measured from the standing time.
	SetUtc(Utc);
}

void FClock::Advance(FTimespan Span)
{
	FClockState& State = GetState();
	std::lock_guard Guard(State.Lock);
	// A negative span goes to `DateShift`, so the seconds never run back.
	check(State.bStopped);
	(Span < FTimespan() ? State.DateShift : State.Steady) += Span;
}

bool FClock::IsStopped()
{
	std::lock_guard Guard(GetState().Lock);
	return GetState().bStopped;
}

void FClock::SetUtc(FDateTime Utc)
{
	FClockState& State = GetState();
	std::lock_guard Guard(State.Lock);
	State.DateShift = Utc - UndisturbedDate(State);
}

void FClock::SetUtcOffset(FTimespan Offset)
{
	std::lock_guard Guard(GetState().Lock);
	GetState().UtcOffset = Offset;
}

void FClock::Restart()
{
	FClockState& State = GetState();
	std::lock_guard Guard(State.Lock);
	// Keeps the lead over the machine: stopped at 500 s with the machine at 480, it is 20 and the
	// seconds go on from 500. With the machine at 600 it is zero, and they jump ahead.
	if (State.bStopped)
		State.Steady = FMath::Max(State.Steady - SinceEpoch<std::chrono::steady_clock>(), FTimespan());
	State.bStopped = false;
	State.DateShift = FTimespan();
	State.UtcOffset.Reset();
}
