#include "SingularSDK.h"

#include "Core/Console.h"
#include "Core/Log.h"

DEFINE_LOG_CATEGORY_STATIC(LogSingular, Log, All);

namespace
{
bool bStopped = false;

const FAutoConsoleCommand LinkCommand(TEXT("singular.Link"), TEXT("A link that led to the game: KEY=VALUE..."),
	[](const TArray<FString>& Words)
	{
		TMap<FString, FString> Values;
		for (const FString& Word : Words)
		{
			FString Key, Value;
			if (Word.Split(TEXT("="), &Key, &Value))
				Values.Add(Key, Value);
		}
		USingularSDKBPLibrary::OnSingularLinksResolved().Broadcast(Values);
	});
}

FOnSingularLinksResolved& USingularSDKBPLibrary::OnSingularLinksResolved()
{
	static FOnSingularLinksResolved Event;
	return Event;
}

void USingularSDKBPLibrary::Initialize(const FSingularConfig& Config)
{
	PG_LOG(LogSingular, Log, TEXT("Start%s"), Config.ApiKey.IsEmpty() ? TEXT(" without a key") : TEXT(""));
}

void USingularSDKBPLibrary::SendEvent(const FString& EventName)
{
	SendEventWithArgs(EventName, {});
}

void USingularSDKBPLibrary::SendEventWithArgs(const FString& EventName, const TMap<FString, FString>& Arguments)
{
	if (bStopped)
		return;
	FString Line = EventName;
	for (const auto& [Name, Value] : Arguments)
		Line += TEXT(" ") + Name + TEXT("=") + Value;
	PG_LOG(LogSingular, Log, TEXT("%s"), *Line);
}

void USingularSDKBPLibrary::SendRevenueWithArgs(
	const FString& EventName, const FString& Currency, float Amount, const TMap<FString, FString>& Arguments)
{
	TMap<FString, FString> All = Arguments;
	All.Add(TEXT("revenue"), FString::SanitizeFloat(Amount) + TEXT(" ") + Currency);
	SendEventWithArgs(EventName, All);
}

void USingularSDKBPLibrary::SetUninstallToken(const FString&)
{
	PG_LOG(LogSingular, Verbose, TEXT("Uninstall token"));
}

void USingularSDKBPLibrary::TrackingOptIn()
{
	PG_LOG(LogSingular, Verbose, TEXT("Tracking allowed"));
}

void USingularSDKBPLibrary::LimitDataSharing(bool bLimit)
{
	PG_LOG(LogSingular, Verbose, TEXT("Data sharing %s"), bLimit ? TEXT("limited") : TEXT("allowed"));
}

void USingularSDKBPLibrary::StopAllTracking()
{
	bStopped = true;
}

void USingularSDKBPLibrary::ResumeAllTracking()
{
	bStopped = false;
}

bool USingularSDKBPLibrary::IsAllTrackingStopped()
{
	return bStopped;
}
