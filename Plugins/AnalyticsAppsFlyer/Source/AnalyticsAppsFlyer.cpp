#include "AnalyticsAppsFlyer.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Console.h"
#include "Core/Log.h"
#include "Platform/CoreDelegates.h"

DEFINE_LOG_CATEGORY_STATIC(LogAppsFlyer, Log, All);
IMPLEMENT_MODULE(FAnalyticsAppsFlyer, AnalyticsAppsFlyer);

static const FAutoConsoleCommand SandboxCommand(TEXT("appsflyer.Sandbox"),
	TEXT("What the game tells from now on is a test"),
	[](const TArray<FString>&) { FAnalyticsAppsFlyer::Get().SetSandbox(); });

FAnalyticsAppsFlyer& FAnalyticsAppsFlyer::Get()
{
	return FModuleManager::Get().LoadModuleChecked<FAnalyticsAppsFlyer>(TEXT("AnalyticsAppsFlyer"));
}

void FAnalyticsAppsFlyer::ShutdownModule()
{
	FCoreDelegates::ApplicationHasReactivatedDelegate.Remove(ReactivatedHandle);
}

void FAnalyticsAppsFlyer::StartSession(const FString& InCustomerUserId, int32 TrackingWaitSeconds)
{
	GConfig->GetBool(TEXT("/Script/AnalyticsAppsFlyer.AnalyticsAppsFlyerSettings"), TEXT("AnalyticsAppsFlyerEnable"),
		bEnabled, GEngineIni);
	if (!bEnabled)
		return;
	CustomerUserId = InCustomerUserId;
	if (TrackingWaitSeconds > 0)
		PG_LOG(LogAppsFlyer, Log, TEXT("Wait %d s for the player's leave"), TrackingWaitSeconds);
	AppBecomeActive();
	if (!ReactivatedHandle.IsValid())
		ReactivatedHandle =
			FCoreDelegates::ApplicationHasReactivatedDelegate.AddRaw(this, &FAnalyticsAppsFlyer::AppBecomeActive);
}

void FAnalyticsAppsFlyer::StopSession()
{
	if (std::exchange(bEnabled, false))
		PG_LOG(LogAppsFlyer, Log, TEXT("Stop"));
}

void FAnalyticsAppsFlyer::RecordEvent(const FString& EventName, const TMap<FString, FString>& Values) const
{
	if (!bEnabled)
		return;
	FString Line = EventName;
	for (const auto& [Key, Value] : Values)
		Line += FString::Printf(TEXT(", %s = %s"), *Key, *Value);
	PG_LOG(LogAppsFlyer, Log, TEXT("Event %s"), *Line);
}

void FAnalyticsAppsFlyer::SetSandbox() const
{
	if (bEnabled)
		PG_LOG(LogAppsFlyer, Log, TEXT("Sandbox"));
}

void FAnalyticsAppsFlyer::AppBecomeActive() const
{
	if (bEnabled)
		PG_LOG(LogAppsFlyer, Log, TEXT("Start as '%s'"), *CustomerUserId);
}
