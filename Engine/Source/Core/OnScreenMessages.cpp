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
	const double Now = FPlatformTime::Seconds();
	const int32 Line =
		Messages.IndexOfByPredicate([Key](const FMessage& Message) { return Key != NoKey && Message.Key == Key; });
	// Some say the same in every frame.
	if (Line == INDEX_NONE || Messages[Line].EndTime <= Now || Messages[Line].Text != Text)
		PG_LOG(LogOnScreen, Log, TEXT("%s"), *Text);
	if (Line != INDEX_NONE)
		Messages.RemoveAt(Line);
	else if (Messages.Num() == MaxMessages)
		Messages.RemoveAt(0);
	Messages.Add({Text, Color, Key, Now + Seconds});
}

const TArray<FOnScreenMessages::FMessage>& FOnScreenMessages::GetShown()
{
	const double Now = FPlatformTime::Seconds();
	Messages.RemoveAll([Now](const FMessage& Message) { return Message.EndTime <= Now; });
	return Messages;
}
