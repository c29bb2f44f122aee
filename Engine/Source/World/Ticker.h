#pragma once

#include "Core/Function.h"
#include "Object/DelegateMacros.h"

/** Gets the seconds since its last call. False ends it. */
DECLARE_DELEGATE_RetVal_OneParam(bool, FTickerDelegate, float);

/** What runs every frame, also while the game is paused or a level loads. */
class FTicker : FNoncopyable
{
public:
	static FTicker& GetCoreTicker();

	/** Begins with the next frame. A delay leaves out the frames in between. */
	FDelegateHandle AddTicker(const FTickerDelegate& Callback, float Delay = 0.0f);
	void RemoveTicker(const FDelegateHandle& Handle);
	/** Once, in the next frame: how stand-ins for services answer. */
	void ExecuteNextTick(TFunction<void()> Callback);

	void Tick(float DeltaTime);

private:
	struct FEntry
	{
		FTickerDelegate Callback;
		float Delay;
		/** Not valid for one that has ended. */
		FDelegateHandle Handle;
		float Waited = 0.0f;
	};

	TArray<FEntry> Entries;
};
