/*
 * Sends one course of analytics calls through the provider, first switched off and then on, and
 * compares the lines it logs. Off, it must log nothing at all.
 */
#include "AnalyticsAppsFlyer.h"
#include "Core/Log.h"

#include "Core/Config/ConfigCache.h"
#include "Platform/CoreDelegates.h"
#include "Support/Test.h"

TEST(AppsFlyer, SpeaksOnlyWhenSwitchedOn)
{
	TArray<FString> Lines;
	// The listener writes into a local array, so it has to be removed before the test returns.
	FLog::AddListener([](void* To, const FLogCategory&, ELogVerbosity::Type, const FString& Line)
		{ static_cast<TArray<FString>*>(To)->Add(Line); },
		&Lines);
	FAnalyticsAppsFlyer& Provider = FAnalyticsAppsFlyer::Get();
	const auto Use = [&]
	{
		Provider.RecordEvent(TEXT("Early"));
		Provider.StartSession(TEXT("Ali"), 0);
		Provider.RecordEvent(TEXT("Fight"), {{TEXT("Result"), TEXT("Won")}});
		FCoreDelegates::ApplicationHasReactivatedDelegate.Broadcast();
		Provider.StopSession();
		FCoreDelegates::ApplicationHasReactivatedDelegate.Broadcast();
	};
	const auto SwitchOn = [](bool bOn)
	{
		GConfig->SetBool(TEXT("/Script/AnalyticsAppsFlyer.AnalyticsAppsFlyerSettings"),
			TEXT("AnalyticsAppsFlyerEnable"), bOn, GEngineIni);
	};
	SwitchOn(false);
	Use();
	EXPECT_TRUE(Lines.IsEmpty());
	SwitchOn(true);
	Use();
	// Early comes before the session and leaves no line. Reactivation starts the session again,
	// but not after Stop.
	EXPECT_TEXT(FString::Join(Lines, TEXT("|")), TEXT("Start as 'Ali'|Event Fight, Result = Won|Start as 'Ali'|Stop"));
	FLog::RemoveListener(&Lines);
	FModuleManager::Get().ShutdownModules();
}
