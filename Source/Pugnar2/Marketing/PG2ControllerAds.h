#pragma once

#include "Controllers/PG2Controller.h"
#include "Marketing/GameEvents.h"
#include "Marketing/PG2AdsConfig.h"
#include "TWSaveRecord.h"
#include "PG2ControllerAds.generated.h"

class UPG2PlayerProfile;
struct FAdImpression;

DECLARE_DELEGATE_TwoParams(FOnRewardedVideoFinished, ERVPlacement, bool bSuccess);
DECLARE_DELEGATE(FOnRewardedVideoOpened);
DECLARE_MULTICAST_DELEGATE(FPG2OnInterstitialFinished);
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnRewardedVideoWatched, ERVPlacement);

/**
 * Shows adverts: videos that the player watches for a reward, adverts between two screens, and the wall of offers. It
 * knows how often each may come. Whoever asks for a video gives its reward.
 */
UCLASS()
class UPG2ControllerAds : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	FPG2OnInterstitialFinished OnInterstitialFinished;
	/** Only those that were seen to their end. */
	FPG2OnRewardedVideoWatched OnRewardedVideoWatched;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings&) override { ReadAdsConfig(); }
	virtual void Tick(float DeltaTime) override;

	// Videos

	/** Buttons ask before they offer one. */
	bool CanShowAd(ERVPlacement Placement, bool bIgnoreInterval = false, bool bIgnoreDailyCap = false);
	/** What is left of the pause after the last one. */
	int64 GetSecondsUntilAd(ERVPlacement Placement);
	/** The answer comes in a later frame. The name belongs to an offer, where there is one. */
	void ShowRewardedVideo(
		ERVPlacement Placement, const FOnRewardedVideoFinished& OnFinished, const FString& OfferName = {});
	/** Or is about to begin. What asked for it must still be there when it has been watched. */
	bool IsVideoRunning() const { return SecondsToAnswer > 0.0f; }
	void ShowRewardedVideo(ERVPlacement Placement, const FOnRewardedVideoFinished& OnFinished,
		const FOnRewardedVideoOpened& OnOpened, const FString& OfferName = {});
	void RequestRewardedVideo(ERVPlacement Placement, const FString& OfferName = {});
	/** "50%", "200c", "5d" or "100xp", for the next video after a fight. */
	void SetPostFightReward(const FString& Reward) { PostFightReward = Reward; }
	FString GetRVPlacementName(ERVPlacement Placement) const;

	// Between screens

	bool IsInterstitialAllowed(EInterstisialPlacement Placement);
	void TryShowInterstitial(EInterstisialPlacement Placement);
	static FString GetInterstitialPlacementName(EInterstisialPlacement Placement);

	// The wall of offers pays diamonds or coins

	void ShowOfferwall(bool bDiamonds);
	bool IsDiamondOfferwallWorldMapVisible() const { return IsDiamondOfferwall(TEXT("WorldMapVisible")); }
	bool IsDiamondOfferwallDoubleVariant() const { return IsDiamondOfferwall(TEXT("DoubleVariant")); }

	// Settings

	const FAdsConfigVideo& GetVideoConfig() const { return VideoConfig; }
	const FAdsConfigPostFight& GetPostFightConfig() const { return PostFightConfig; }
	/** All of them anew: what no longer applies to the player is as it was at first. */
	void ReadAdsConfig();

private:
	/** Things for which videos are counted together, a day at a time. */
	enum class EWindow : uint8
	{
		Recovery,
		Card,
		MainMapCurrency,
		IngameBoost,
		InstantStandUp,
		GymStrength,
		GymStamina,
		GymSpeed,
		GymHealth,
		Count
	};
	struct FWindow
	{
		/** Both are seconds of the server's clock. */
		int32 WindowStart = 0;
		int32 LastShown = 0;
	};
	struct FAdsTimestampSaveData : FTWSaveRecord
	{
		FWindow Windows[static_cast<int32>(EWindow::Count)];

		virtual void SerializeRecord(FArchive& Archive) override;
		FWindow& Get(EWindow Window) { return Windows[static_cast<int32>(Window)]; }
	};
	struct FPlacementRule
	{
		ERVPlacement Placement;
		EWindow Window;
		/** Counts the videos of the day. */
		EGameEvent GameEvent;
		FVideoRule FAdsConfigVideo::*Rule;
		/** Nobody may look away from the daily cap. */
		bool bCapAlways;
	};
	static const FPlacementRule Rules[11];
	static const FPlacementRule* FindRule(ERVPlacement Placement);

	FAdsConfigInterstitials InterstitialsConfig;
	FAdsConfigVideo VideoConfig;
	FAdsConfigPostFight PostFightConfig;
	FAdsTimestampSaveData SaveData;

	FOnRewardedVideoFinished OnRewardedVideoFinished;
	FOnRewardedVideoOpened OnRewardedVideoOpened;
	ERVPlacement CurrentRVPlacement = ERVPlacement::ERV_PostFight;
	FString OfferAdName;
	FString PostFightReward;
	bool bRewardReceived = false;
	bool bVideoClosed = false;
	/** Until the video counts as over, whatever the network says. */
	float SecondsToAnswer = 0.0f;
	int32 VideosOfThisRun = 0;
	static constexpr int64 BlockAfterFailure = 600;
	int64 AdsBlockedUntil = 0;
	int64 WaitingSince = 0;

	EInterstisialPlacement CurrentInterstitialPlacement = EInterstisialPlacement::EI_OnFirsMenuLaunch;
	bool bShowInterstitialWhenLoaded = true;
	bool bInterstitialLoaded = false;

	float OfferwallCreditDelay = 0.0f;

	void ReadSegmentationOverrides();
	void ReadInterstitialOverride();
	UPG2PlayerProfile& GetProfile() const;
	bool GetNow(int64& OutSeconds) const;
	void Save();
	/** A new day begins for all that is counted there. */
	void RollWindow(EWindow Window);
	int32 CountEvents(EGameEvent GameEvent) const;
	static bool IsVideoReady();
	bool IsDiamondOfferwall(const TCHAR* Key) const;

	void OpenWaitingPopup();
	void CloseWaitingPopup();
	void RewardedVideoSucceeded();
	void OnDeactivated();
	void TellWhoAsked(bool bWatched);
	void GrantPostFightReward();
	void GiveOfferwallCredits();
	void LogAdWatched(const TCHAR* Type, const FString& Placement, bool bSuccess);
	/** Somebody has paid for an advert that was seen. */
	void ReportImpression(const FAdImpression& Impression);

	/** For developers. */
	void TellInterstitialCheck(EInterstisialPlacement Placement) const;
	bool IsTimeForInterstitials() const;
	bool IsDueAfterFight(bool bTimePassed) const;
	bool CanShowInterstitialNow() const;
	void ShowInterstitial();
	void LoadInterstitialAgain();

	// What the network of adverts tells
	// clang-format off
	UFUNCTION() void RewardedVideoDismissed(FString RewardName, int32 RewardAmount);
	UFUNCTION() void RewardedVideoShown();
	UFUNCTION() void RewardedVideoError(int32 ErrorCode);
	UFUNCTION() void RewardedVideoOpened();
	UFUNCTION() void OnInterstitialLoad();
	UFUNCTION() void OnInterstitialShown();
	UFUNCTION() void OnInterstitialLoadError(int32 ErrorCode);
	UFUNCTION() void OnInterstitialShowError(int32 ErrorCode);
	UFUNCTION() void AddOfferwallCurrency(int32 EarnedNum, int32 TotalEarnedNum, bool bTotalEarnedNumFlag);
	UFUNCTION() void OfferwallShown() { CloseWaitingPopup(); }
	UFUNCTION() void OfferwallError(int32 ErrorCode) { CloseWaitingPopup(); }
	// clang-format on
};
