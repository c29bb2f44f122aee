#pragma once

#include "Object/DelegateMacros.h"
#include "Object/Object.h"
#include "MultiMobileAds.generated.h"

DECLARE_DYNAMIC_MULTICAST_DELEGATE(FMultiMobileAdsEvent);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FMultiMobileAdsErrorEvent, int32, InErrorCode);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FMultiMobileAdsAvailabilityEvent, bool, bInIsAvailable);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_TwoParams(FMultiMobileAdsRewardEvent, FString, InRewardName, int32, InRewardAmount);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_ThreeParams(
	FMultiMobileAdsCreditsEvent, int32, InCredits, int32, InTotalCredits, bool, bInTotalCreditsFlag);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_FourParams(
	FMultiMobileAdsRevenueEvent, float, InRevenue, FString, InAdNetwork, FString, InAdUnit, FString, InRevenueData);

/** What is known about an advert that somebody paid for. */
struct FAdImpression
{
	FString AdNetwork;
	/** Its kind, such as "interstitial". */
	FString AdUnit;
	/** Where in the game it was seen. */
	FString Placement;
	/** The network's own place for it. */
	FString InstanceId;
	FString InstanceName;
	/** By which the networks agreed on it. */
	FString AuctionId;
	/** In dollars. */
	double Revenue = 0.0;
	/** All there is, as text. */
	FString Data;
};

/**
 * Shows adverts. Requests return at once; what becomes of them is broadcast in a later frame.
 * No network delivers adverts to the machines that this runs on. "ads.Available 1" has them tapped, and end as soon as
 * they begin, or after "ads.Seconds".
 */
UCLASS()
class UMultiMobileAds : public UObject
{
	GENERATED_BODY()

public:
	/** Null unless a game runs. */
	static UMultiMobileAds* Get();

	/** Once. The player's consent and name come first. */
	void Init();
	void SetConsent(bool bInConsent) { bConsent = bInConsent; }
	void SetUserId(const FString& InUserId) { UserId = InUserId; }
	bool HasConsent() const { return bConsent; }
	const FString& GetUserId() const { return UserId; }

	bool HasRewardedVideo() const;
	void ShowRewardedVideo(const FString& Placement);
	void LoadInterstitial();
	void ShowInterstitial(const FString& Placement);
	void ShowOfferwall(const FString& Placement);

	TMulticastDelegate<void(const FAdImpression&)> OnImpression;
	/** Tells everybody who counts money of an advert that was seen. */
	void ReportImpression(const FAdImpression& Impression);

	// clang-format off
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent RewardedVideoAdOpenedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent RewardedVideoAdClosedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsAvailabilityEvent RewardedVideoAvailabilityChangedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsRewardEvent RewardedVideoAdRewardedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsErrorEvent RewardedVideoAdShowFailedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent RewardedVideoAdClickedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent RewardedVideoAdStartedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent RewardedVideoAdEndedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent InterstitialAdClickedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsErrorEvent InterstitialAdShowFailedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent InterstitialAdShowSucceededDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent InterstitialAdClosedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent InterstitialAdOpenedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsErrorEvent InterstitialAdLoadFailedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent InterstitialAdReadyDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent BannerShowSuccessDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsErrorEvent BannerLoadFailedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsAvailabilityEvent OfferwallAvailableDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent OfferwallOpenedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsErrorEvent OfferwallShowFailedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsCreditsEvent OfferwallAdCreditedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsErrorEvent GetOfferwallCreditsFailedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsEvent OfferwallClosedDelegate;
	UPROPERTY(BlueprintAssignable) FMultiMobileAdsRevenueEvent AdRevenueMeasurementDelegate;
	// clang-format on

private:
	FString UserId;
	bool bConsent = false;
	bool bInitialized = false;

	/** In the next frame, one or the other. */
	void Answer(bool bGoesWell, TFunction<void()> Success, const FMultiMobileAdsErrorEvent& Failure);
};
