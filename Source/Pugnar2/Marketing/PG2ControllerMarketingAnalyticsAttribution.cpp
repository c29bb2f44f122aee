#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"

#include "AnalyticsAppsFlyer.h"
#include "Core/Config/ConfigCache.h"
#include "Game/PG2Consent.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MultiMobileAds.h"
#include "SingularSDK.h"

void UPG2ControllerMarketingAnalyticsAttribution::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	USingularSDKBPLibrary::OnSingularLinksResolved().AddUObject(
		this, &UPG2ControllerMarketingAnalyticsAttribution::SingularLinksResolved);
}

bool UPG2ControllerMarketingAnalyticsAttribution::HasConsent() const
{
	return PG2Consent::IsDataUseAllowed(*GameInstance);
}

void UPG2ControllerMarketingAnalyticsAttribution::Initialize(const FString& InCustomUserId)
{
	CustomUserId = InCustomUserId;
	FSingularConfig Config{.CustomUserId = CustomUserId};
	GConfig->GetString(TEXT("SingularSDK"), TEXT("ApiKey"), Config.ApiKey, GEngineIni);
	GConfig->GetString(TEXT("SingularSDK"), TEXT("ApiSecret"), Config.ApiSecret, GEngineIni);
	USingularSDKBPLibrary::Initialize(Config);
	if (PG2Consent::IsConsentAnswered(*GameInstance))
		ApplyTrackingConsent(HasConsent());
}

void UPG2ControllerMarketingAnalyticsAttribution::ApplyTrackingConsent(bool bConsented)
{
	static const FString AttributionVendor = TEXT("1046");
	const bool bAllowed = bConsented && PG2Consent::IsConsentGrantedForVendor(*GameInstance, AttributionVendor);
	USingularSDKBPLibrary::LimitDataSharing(!bAllowed);
	if (!bAllowed)
	{
		FAnalyticsAppsFlyer::Get().StopSession();
		return USingularSDKBPLibrary::StopAllTracking();
	}
	constexpr int32 SecondsToWaitForTracking = 300;
	FAnalyticsAppsFlyer::Get().StartSession(CustomUserId, SecondsToWaitForTracking);
	USingularSDKBPLibrary::TrackingOptIn();
	if (USingularSDKBPLibrary::IsAllTrackingStopped())
		USingularSDKBPLibrary::ResumeAllTracking();
}

void UPG2ControllerMarketingAnalyticsAttribution::SendEvent(const FString& EventName)
{
	SendEventWithArgs(EventName, {});
}

void UPG2ControllerMarketingAnalyticsAttribution::SendEventWithArgs(
	const FString& EventName, const TMap<FString, FString>& Arguments)
{
	if (!HasConsent())
		return;
	SendPendingDeepLink();
	FAnalyticsAppsFlyer::Get().RecordEvent(EventName, Arguments);
	if (Arguments.IsEmpty())
		USingularSDKBPLibrary::SendEvent(EventName);
	else
		USingularSDKBPLibrary::SendEventWithArgs(EventName, Arguments);
}

void UPG2ControllerMarketingAnalyticsAttribution::ReportPurchaseRevenue(
	const FString& ProductId, const FString& CurrencyCode, int32 Quantity, float Price)
{
	constexpr float LowestPrice = 0.01f;
	if (!HasConsent() || Price < LowestPrice || CurrencyCode.IsEmpty())
		return;
	GameInstance->GetControllerAnalytics()->LogEvent(TEXT("iap_singular"),
		{.Texts = {{TEXT("s_currency"), CurrencyCode}, {TEXT("s_content_id"), ProductId}},
			.Integers = {{TEXT("s_quantity"), Quantity}},
			.Floats = {{TEXT("s_price"), Price}}});
	USingularSDKBPLibrary::SendRevenueWithArgs(
		TEXT("Purchase Completed"), CurrencyCode, Price, {{TEXT("ContentId"), ProductId}});
}

void UPG2ControllerMarketingAnalyticsAttribution::ReportAdRevenue(
	const FString& CurrencyCode, const FAdImpression& Impression)
{
	if (!HasConsent())
		return;
	USingularSDKBPLibrary::SendRevenueWithArgs(TEXT("Advert Seen"), CurrencyCode,
		static_cast<float>(Impression.Revenue),
		{{TEXT("ad_platform"), TEXT("IronSource")}, {TEXT("ad_type"), Impression.AdUnit},
			{TEXT("ad_network"), Impression.AdNetwork}, {TEXT("ad_placement"), Impression.Placement},
			{TEXT("ad_unit_id"), Impression.InstanceId}, {TEXT("ad_unit_name"), Impression.InstanceName},
			{TEXT("impression_id"), Impression.AuctionId}});
}

void UPG2ControllerMarketingAnalyticsAttribution::SetUninstallToken(const FString& Token)
{
	USingularSDKBPLibrary::SetUninstallToken(Token);
}

void UPG2ControllerMarketingAnalyticsAttribution::SingularLinksResolved(const TMap<FString, FString>& Params)
{
	constexpr float ReportDelay = 0.2f;
	bLinkPending = true;
	Deeplink = Params.FindRef(TEXT("deeplink"));
	Passthrough = Params.FindRef(TEXT("passthrough"));
	IsDeferred = Params.FindRef(TEXT("isDeferred"));
	GameInstance->GetTimerManager().SetTimer(
		LinkTimer, this, &UPG2ControllerMarketingAnalyticsAttribution::SendPendingDeepLink, ReportDelay);
}

void UPG2ControllerMarketingAnalyticsAttribution::SendPendingDeepLink()
{
	UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics();
	if (!Analytics || !std::exchange(bLinkPending, false))
		return;
	static const FString Event = TEXT("singularDeepLink");
	const TMap<FString, FString> Link = {
		{TEXT("deeplink"), Deeplink}, {TEXT("passthrough"), Passthrough}, {TEXT("isDeferred"), IsDeferred}};
	USingularSDKBPLibrary::SendEventWithArgs(Event, Link);
	Analytics->LogEvent(Event, {.Texts = Link});
}
