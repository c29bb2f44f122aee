#pragma once

#include "Core/Array.h"
#include "Core/Function.h"
#include "Object/DelegateMacros.h"

DECLARE_DELEGATE(FTimerDelegate)

/** Names a timer, and nothing once that timer has ended. */
class FTimerHandle
{
public:
	bool IsValid() const { return Id != 0; }
	void Invalidate() { Id = 0; }
	bool operator==(const FTimerHandle&) const = default;

private:
	friend class FTimerManager;

	uint64 Id = 0;
};

/** Calls back once or again and again. Timers that are due in the same update run in the order of their times. */
class FTimerManager : FNoncopyable
{
public:
	/**
	 * Starts a timer in place of the one that the handle names. A rate of 0 or less starts nothing.
	 * The first delay is the rate, unless it is at least 0; with 0 the timer runs at the next update.
	 */
	void SetTimer(
		FTimerHandle& Handle, const FTimerDelegate& Callback, float Rate, bool bLoop = false, float FirstDelay = -1.0f);
	void SetTimer(
		FTimerHandle& Handle, TFunction<void()> Callback, float Rate, bool bLoop = false, float FirstDelay = -1.0f);
	template <typename T, typename Method>
		requires std::is_member_function_pointer_v<Method>
	void SetTimer(
		FTimerHandle& Handle, T* Object, Method Callback, float Rate, bool bLoop = false, float FirstDelay = -1.0f)
	{
		SetTimer(Handle, FTimerDelegate::CreateUObject(Object, Callback), Rate, bLoop, FirstDelay);
	}

	void SetTimerForNextTick(const FTimerDelegate& Callback);
	void SetTimerForNextTick(TFunction<void()> Callback);
	template <typename T, typename Method>
		requires std::is_member_function_pointer_v<Method>
	void SetTimerForNextTick(T* Object, Method Callback)
	{
		SetTimerForNextTick(FTimerDelegate::CreateUObject(Object, Callback));
	}

	void ClearTimer(FTimerHandle& Handle);
	/** A timer that runs once is no longer active when it calls back. */
	bool IsTimerActive(const FTimerHandle& Handle) const { return Find(Handle) != INDEX_NONE; }
	/** Seconds until it calls back; -1 when it isn't active. */
	float GetTimerRemaining(const FTimerHandle& Handle) const;

	void Tick(float DeltaTime);

private:
	struct FTimer
	{
		uint64 Id;
		double DueTime;
		/** 0 for a timer that runs once. */
		float Period;
		FTimerDelegate Callback;
	};

	/** The next one due comes first. */
	TArray<FTimer> Timers;
	double Now = 0.0;

	int32 Find(const FTimerHandle& Handle) const;
	void Insert(FTimer Timer);
	void Fire(int32 Index);
};
