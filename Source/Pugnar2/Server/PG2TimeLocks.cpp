#include "Server/PG2TimeLocks.h"

#include "Core/Clock.h"
#include "Core/Json/JsonValue.h"

namespace
{
constexpr uint8 LockFileVersion = 1;
/** Answers take a moment, and it is never the same. */
constexpr int64 ClockTolerance = 2;
constexpr int64 LongestLock = 10LL * 366 * 86400;
/** Whoever tells of a later moment means something else. */
constexpr int64 LatestTime = 4102444800;

FString GetLockFileName(const FString& Name)
{
	return FString::Printf(TEXT("%s_tlock.sav"), *Name);
}
}

FTimeLock::FTimeLock(const FTimeLockManager& InOwner, const FString& InName, bool bInPersistent)
	: Owner(InOwner), Name(InName), bPersistent(bInPersistent)
{
	if (bPersistent)
		LoadRecordFile(*this, GetLockFileName(Name), LockFileVersion);
}

void FTimeLock::Lock(int64 Seconds)
{
	Duration = FMath::Clamp<int64>(Seconds, 0, LongestLock);
	UnlockTime = Owner.Now() + Duration;
	Save();
}

void FTimeLock::LockUntil(int64 ServerSeconds)
{
	Lock(FMath::Max<int64>(ServerSeconds - Owner.Now(), 0));
}

bool FTimeLock::IsLocked()
{
	if (UnlockTime - Owner.Now() > Duration)
		Lock(Duration);
	return UnlockTime > Owner.Now();
}

int64 FTimeLock::GetSecondsLeft() const
{
	return FMath::Max<int64>(UnlockTime - Owner.Now(), 0);
}

void FTimeLock::Save()
{
	if (bPersistent)
		SaveRecordFile(*this, GetLockFileName(Name), false, true, LockFileVersion);
}

FTimeLockManager::FTimeLockManager(const FServerConnectionSettings& InSettings)
	: Settings(InSettings), GlobalLock(GetOrCreateLock(TEXT("Global")))
{
}

bool FTimeLockManager::UpdateLocalTime()
{
	const int64 Before = std::exchange(LocalTime, FClock::GetUtc().ToUnixTimestamp());
	const double SecondsBefore = std::exchange(LocalSeconds, FClock::GetSecondsWithSleep());
	const int64 Jump = LocalTime - Before - static_cast<int64>(LocalSeconds - SecondsBefore);
	if (Before == 0 || FMath::Abs(Jump) <= ClockTolerance)
		return false;
	ServerTimeOffset -= Jump;
	return true;
}

int64 FTimeLockManager::Now() const
{
	// Whoever hears that the device has woken up asks before the next frame.
	const int64 SinceFrame = static_cast<int64>(FClock::GetSecondsWithSleep() - LocalSeconds);
	return LocalTime == 0 ? 0 : FMath::Max<int64>(LocalTime + SinceFrame + ServerTimeOffset, 0);
}

int64 FTimeLockManager::ParseServerTime(const TSharedPtr<FJsonValue>& Value) const
{
	const int64 Time = Value && Value->GetType() == EJson::Number ? Value->AsNumber<int64>() : 0;
	return FMath::Clamp(Settings.TimestampsInMiliseconds ? Time / 1000 : Time, -LatestTime, LatestTime);
}

int64 FTimeLockManager::ToServerTime(int64 Seconds) const
{
	return Settings.TimestampsInMiliseconds ? Seconds * 1000 : Seconds;
}

bool FTimeLockManager::SetServerTime(int64 ServerTime)
{
	const int64 Offset = FMath::Clamp<int64>(ServerTime, 0, LatestTime) - LocalTime;
	const bool bChanged = FMath::Abs(Offset - ServerTimeOffset) > ClockTolerance;
	if (bChanged || !bSynchronised)
		ServerTimeOffset = Offset;
	bSynchronised = true;
	return bChanged;
}

void FTimeLockManager::SetServerTimeOffset(int64 Offset)
{
	ServerTimeOffset = FMath::IsWithinInclusive(Offset, -LatestTime, LatestTime) ? Offset : 0;
}

FTimeLock& FTimeLockManager::GetOrCreateLock(const FString& Name, bool bPersistent)
{
	TSharedPtr<FTimeLock>& Lock = Locks.FindOrAdd(Name);
	if (!Lock)
		Lock = MakeShared<FTimeLock>(*this, Name, bPersistent);
	return *Lock;
}

void FTimeLockManager::LockGlobal(int32 Seconds)
{
	GlobalLock.Lock(Seconds < 0 ? Settings.DefaultGlobalTimeLockValue : Seconds);
}
