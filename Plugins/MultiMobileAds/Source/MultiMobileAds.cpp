#include "MultiMobileAds.h"

#include "Core/Console.h"
#include "Core/Log.h"
#include "Core/Modules/ModuleManager.h"
#include "Object/StrongObjectPtr.h"
#include "World/Ticker.h"

DEFINE_LOG_CATEGORY_STATIC(LogMultiMobileAds, Log, All);

namespace
{
TAutoConsoleVariable<int32> CVarAvailable(
	TEXT("ads.Available"), 0, TEXT("1: every advert can be had, 2: and fails when it is shown, 0: none"));
TAutoConsoleVariable<float> CVarSeconds(
	TEXT("ads.Seconds"), 0.0f, TEXT("How long a video takes. The game goes on below it"));

bool CanShow()
{
	constexpr int32 FailsWhenShown = 2;
	return CVarAvailable.GetValueOnGameThread() != 0 && CVarAvailable.GetValueOnGameThread() != FailsWhenShown;
}

FAdImpression MakeImpression(const TCHAR* AdUnit, const FString& Placement)
{
	return {.AdNetwork = TEXT("Local"), .AdUnit = AdUnit, .Placement = Placement, .InstanceName = Placement};
}

/** What somebody earns who looks at the wall of offers. */
constexpr int32 OfferwallCredits = 5;

/** The code that networks give when they have no advert at the moment. */
constexpr int32 NothingToShow = 509;

class FMultiMobileAdsModule : public IModuleInterface
{
public:
	const TStrongObjectPtr<UMultiMobileAds> Ads = NewObject<UMultiMobileAds>();

	virtual void ShutdownModule() override { Ads->MarkPendingKill(); }
};
}

IMPLEMENT_MODULE(FMultiMobileAdsModule, MultiMobileAds);

UMultiMobileAds* UMultiMobileAds::Get()
{
	const auto* Module =
		static_cast<const FMultiMobileAdsModule*>(FModuleManager::Get().GetModule(TEXT("MultiMobileAds")));
	return Module ? Module->Ads.Get() : nullptr;
}

void UMultiMobileAds::Init()
{
	if (bInitialized)
		return;
	bInitialized = true;
	if (!HasRewardedVideo())
		return;
	FTicker::GetCoreTicker().ExecuteNextTick(
		[]
		{
			if (UMultiMobileAds* Ads = Get())
			{
				Ads->RewardedVideoAvailabilityChangedDelegate.Broadcast(true);
				Ads->OfferwallAvailableDelegate.Broadcast(true);
			}
		});
}

bool UMultiMobileAds::HasRewardedVideo() const
{
	return bInitialized && CVarAvailable.GetValueOnGameThread() != 0;
}

void UMultiMobileAds::ShowRewardedVideo(const FString& Placement)
{
	Answer(
		CanShow(),
		[this, Placement]
		{
			RewardedVideoAdOpenedDelegate.Broadcast();
			RewardedVideoAdStartedDelegate.Broadcast();
			ReportImpression(MakeImpression(TEXT("rewarded_video"), Placement));
			RewardedVideoAdClickedDelegate.Broadcast();
			const auto End = [this, Placement](float)
			{
				RewardedVideoAdEndedDelegate.Broadcast();
				RewardedVideoAdRewardedDelegate.Broadcast(Placement, 1);
				RewardedVideoAdClosedDelegate.Broadcast();
				return false;
			};
			if (const float Seconds = CVarSeconds.GetValueOnGameThread(); Seconds > 0.0f)
				FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateWeakLambda(this, End), Seconds);
			else
				End(0.0f);
		},
		RewardedVideoAdShowFailedDelegate);
}

void UMultiMobileAds::LoadInterstitial()
{
	Answer(
		HasRewardedVideo(), [this] { InterstitialAdReadyDelegate.Broadcast(); }, InterstitialAdLoadFailedDelegate);
}

void UMultiMobileAds::ShowInterstitial(const FString& Placement)
{
	Answer(
		CanShow(),
		[this, Placement]
		{
			InterstitialAdOpenedDelegate.Broadcast();
			InterstitialAdShowSucceededDelegate.Broadcast();
			ReportImpression(MakeImpression(TEXT("interstitial"), Placement));
			InterstitialAdClickedDelegate.Broadcast();
			InterstitialAdClosedDelegate.Broadcast();
		},
		InterstitialAdShowFailedDelegate);
}

void UMultiMobileAds::ShowOfferwall(const FString& Placement)
{
	Answer(
		CanShow(),
		[this]
		{
			OfferwallOpenedDelegate.Broadcast();
			PG_LOG(LogMultiMobileAds, Log, TEXT("OfferwallAdCredited credits=%d, totalCredits=%d, totalCreditsFlag=%d"),
				OfferwallCredits, OfferwallCredits, false);
			OfferwallAdCreditedDelegate.Broadcast(OfferwallCredits, OfferwallCredits, false);
			OfferwallClosedDelegate.Broadcast();
		},
		OfferwallShowFailedDelegate);
}

void UMultiMobileAds::Answer(bool bGoesWell, TFunction<void()> Success, const FMultiMobileAdsErrorEvent& Failure)
{
	const TWeakObjectPtr<UMultiMobileAds> This = this;
	FTicker::GetCoreTicker().ExecuteNextTick(
		[=, &Failure]
		{
			if (!This.IsValid())
				return;
			if (bInitialized && bGoesWell)
				Success();
			else
				Failure.Broadcast(NothingToShow);
		});
}

void UMultiMobileAds::ReportImpression(const FAdImpression& Impression)
{
	PG_LOG(LogMultiMobileAds, Log,
		TEXT("ad_impression ad_platform=ironSource ad_source=%s ad_format=%s ad_unit_name=%s currency=USD value=%f"),
		*Impression.AdNetwork, *Impression.AdUnit, *Impression.InstanceName, Impression.Revenue);
	OnImpression.Broadcast(Impression);
	AdRevenueMeasurementDelegate.Broadcast(
		static_cast<float>(Impression.Revenue), Impression.AdNetwork, Impression.AdUnit, Impression.Data);
}
