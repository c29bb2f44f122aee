#include "LocalServices.h"

#include "Core/Console.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Core/Log.h"
#include "World/Ticker.h"

DEFINE_LOG_CATEGORY_STATIC(LogAnalytics, Log, All);
DEFINE_LOG_CATEGORY_STATIC(LogTestLab, Log, All);

namespace
{
FOnRemoteMessage MessageHandler;

const FAutoConsoleCommand ReceiveCommand(TEXT("push.Receive"),
	TEXT("A message from the makers of the game: KEY=VALUE for each piece of its data"),
	[](const TArray<FString>& Words)
	{
		FRemoteMessage Message{.Id = TEXT("local"), .From = TEXT("console"), .bOpened = true};
		for (const FString& Word : Words)
		{
			FString Key, Value;
			if (Word.Split(TEXT("="), &Key, &Value))
				Message.Data.Add(Key, Value);
		}
		if (MessageHandler)
			MessageHandler(Message);
	});

/** Each event with its values, and how often it was told. */
TMap<FString, int32> ToldEvents;

const FAutoConsoleCommand TableCommand(TEXT("analytics.Table"), TEXT("Writes all events so far to Saved/Events.txt"),
	[](const TArray<FString>&)
	{
		TArray<FString> Lines;
		for (const auto& [Event, Count] : ToldEvents)
			Lines.Add(FString::Printf(TEXT("%s\t%d"), *Event, Count));
		Lines.Sort();
		FFileHelper::SaveStringToFile(
			FString::Join(Lines, TEXT("\n")), *(FPaths::ProjectSavedDir() + TEXT("Events.txt")));
	});

void AnswerSoon(const FOnMobileServiceReady& OnReady)
{
	FTicker::GetCoreTicker().ExecuteNextTick([OnReady] { OnReady.ExecuteIfBound(true); });
}

template <typename T>
void AppendValues(FString& Line, const TMap<FString, T>& Values)
{
	for (const auto& [Name, Value] : Values)
		Line += TEXT(" ") + Name + TEXT("=") + LexToString(Value);
}
}

void FLocalAnalytics::Init(const FOnMobileServiceReady& OnReady)
{
	AnswerSoon(OnReady);
}

void FLocalAnalytics::SetUserId(const FString& UserId)
{
	PG_LOG(LogAnalytics, Verbose, TEXT("User %s"), *UserId);
}

void FLocalAnalytics::SetUserProperty(const FString& Name, const FString& Value)
{
	PG_LOG(LogAnalytics, Verbose, TEXT("%s = %s"), *Name, *Value);
}

void FLocalAnalytics::LogEvent(const FString& Name, const FAnalyticsEventValues& Values)
{
	if (!bCollects)
		return;
	FString Line = Name;
	AppendValues(Line, Values.Texts);
	AppendValues(Line, Values.Integers);
	AppendValues(Line, Values.Floats);
	PG_LOG(LogAnalytics, Log, TEXT("%s"), *Line);
	++ToldEvents.FindOrAdd(Line);
}

void FLocalMessaging::Init(const FOnMobileServiceReady& OnReady)
{
	AnswerSoon(OnReady);
}

void FLocalMessaging::SetMessageHandler(const FOnRemoteMessage& Handler)
{
	MessageHandler = Handler;
}

// --- The laboratory

static TAutoConsoleVariable<int32> CVarScenario(
	TEXT("testlab.Scenario"), 0, TEXT("What the game tries by itself when it starts; 0 for nothing"));

int32 FLocalTestLab::GetScenario() const
{
	return CVarScenario.GetValueOnGameThread();
}

void FLocalTestLab::FinishTest()
{
	PG_LOG(LogTestLab, Log, TEXT("Scenario %d is over"), GetScenario());
}
