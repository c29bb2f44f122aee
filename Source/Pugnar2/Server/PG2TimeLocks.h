#pragma once

#include "Core/Archive/Archive.h"
#include "Server/PG2ServerSettings.h"
#include "TWSaveRecord.h"

class FJsonValue;
class FTimeLockManager;

DECLARE_DELEGATE_OneParam(FOnTimeUnlocked, const FString& Name);

/** Closed for some seconds of the server's clock. Putting the device's clock back doesn't make them more. */
class FTimeLock final : public FTWSaveRecord, FNoncopyable
{
public:
	FTimeLock(const FTimeLockManager& InOwner, const FString& InName, bool bInPersistent);

	FOnTimeUnlocked OnUnlock;

	void Lock(int64 Seconds);
	void LockUntil(int64 ServerSeconds);
	void Unlock() { Lock(0); }
	bool IsLocked();
	int64 GetSecondsLeft() const;
	/** Whoever watches the lock calls this once it is open. */
	void Fire() const { OnUnlock.ExecuteIfBound(Name); }

	virtual void SerializeRecord(FArchive& Archive) override { Archive << UnlockTime << Duration; }

private:
	const FTimeLockManager& Owner;
	const FString Name;
	/** It has a file of its own. */
	const bool bPersistent;
	int64 UnlockTime = 0;
	int64 Duration = 0;

	void Save();
};

/** Each failure in a row makes the next try wait longer. Times are seconds of the device's clock. */
class FRetryPause
{
public:
	bool IsOver(int64 Now) const { return Now >= NextTry || NextTry - Now > Longest; }
	void OnFailure(int64 Now) { NextTry = Now + FMath::Min<int64>(1LL << FMath::Min(Failures++, 10), Longest); }
	void OnSuccess() { *this = FRetryPause(); }
	/** For whoever waits with a timer. */
	int64 GetSecondsLeft(int64 Now) const { return NextTry - Now; }

private:
	static constexpr int64 Longest = 120;
	int64 NextTry = 0;
	int32 Failures = 0;
};

/** The server's clock, and the locks that go by it. */
class FTimeLockManager : FNoncopyable
{
public:
	explicit FTimeLockManager(const FServerConnectionSettings& InSettings);

	/** Once a frame. True when somebody has set the device's clock, which doesn't move the server's. */
	bool UpdateLocalTime();
	int64 GetLocalTime() const { return LocalTime; }
	/** The server's time, or the best guess at it; 0 before the first frame. */
	int64 Now() const;
	int64 ParseServerTime(const TSharedPtr<FJsonValue>& Value) const;
	/** As the server writes it, who may count milliseconds. */
	int64 ToServerTime(int64 Seconds) const;

	bool IsTimeSynchronised() const { return bSynchronised; }
	void MarkTimeUnknown() { bSynchronised = false; }
	/** True when the clocks differ otherwise than before. */
	bool SetServerTime(int64 ServerTime);
	int64 GetServerTimeOffset() const { return ServerTimeOffset; }
	/** As it was saved; none where it can't be. */
	void SetServerTimeOffset(int64 Offset);

	FTimeLock& GetOrCreateLock(const FString& Name, bool bPersistent = false);

	/** The whole connection pauses; so long as the configuration says, unless told otherwise. */
	void LockGlobal(int32 Seconds = -1);
	bool IsGlobalLocked() { return GlobalLock.IsLocked(); }

private:
	const FServerConnectionSettings& Settings;
	bool bSynchronised = false;
	int64 ServerTimeOffset = 0;
	int64 LocalTime = 0;
	/** Of the device, since it was started. */
	double LocalSeconds = 0.0;
	TMap<FString, TSharedPtr<FTimeLock>> Locks;
	FTimeLock& GlobalLock;
};
