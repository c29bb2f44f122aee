#pragma once

#include "Core/Color.h"

/** Lines for developers at the edge of the screen. They go to the log, too; whether they are drawn is the host's
 * choice. */
class FOnScreenMessages : FNoncopyable
{
public:
	struct FMessage
	{
		FString Text;
		FColor Color;
		uint64 Key;
		double EndTime;
	};

	static FOnScreenMessages& Get();

	void Add(float Seconds, const FColor& Color, const FString& Text) { Add(NoKey, Seconds, Color, Text); }
	/** In place of the last one with this key. The key -1 adds a line. */
	void Add(uint64 Key, float Seconds, const FColor& Color, const FString& Text);
	/** Those whose time isn't up, the newest last. */
	const TArray<FMessage>& GetShown();
	void Clear() { Messages.Empty(); }

private:
	static constexpr uint64 NoKey = static_cast<uint64>(-1);
	static constexpr int32 MaxMessages = 50;

	TArray<FMessage> Messages;
};
