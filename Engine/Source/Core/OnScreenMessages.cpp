#include "Core/OnScreenMessages.h"

#include "Core/Clock.h"
#include "Core/Log.h"

DEFINE_LOG_CATEGORY_STATIC(LogOnScreen, Log, All);

FOnScreenMessages& FOnScreenMessages::Get()
{
	static FOnScreenMessages Messages;
	return Messages;
}

void FOnScreenMessages::Add(uint64 Key, float Seconds, const FColor& Color, const FString& Text)
{
	PG_LOG(LogOnScreen, Log, TEXT("%s"), *Text);
	if (Key != NoKey)
		Messages.RemoveAll([Key](const FMessage& Message) { return Message.Key == Key; });
	Messages.Insert({Text, Color, Key, FPlatformTime::Seconds() + Seconds}, 0);
	if (Messages.Num() > MaxMessages)
		Messages.Pop();
}

const TArray<FOnScreenMessages::FMessage>& FOnScreenMessages::GetShown()
{
	const double Now = FPlatformTime::Seconds();
	Messages.RemoveAll([Now](const FMessage& Message) { return Message.EndTime <= Now; });
	return Messages;
}
