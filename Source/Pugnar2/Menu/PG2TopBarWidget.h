#pragma once

#include "Core/Set.h"
#include "Profile/PG2EconomyEvent.h"
#include "UI/Widgets/Margin.h"
#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2TopBarWidget.generated.h"

class UPG2ControlPlayerAvatarWidget;
class UPG2Image;
class UPG2PlayerProfile;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
class UHorizontalBox;
class UProgressBar;

/**
 * The bar at the top of the menus: who the player is and what he can spend. The menu's navigation holds it, and whoever
 * changes what it shows refreshes it.
 */
UCLASS()
class UPG2TopBarWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UHorizontalBox* TopBarButtonsHorizontalBox;
	UPROPERTY() UPG2TextBlock* SoftCurrencyTextBlockRef;
	UPROPERTY() UPG2TextBlock* HardCurrencyTextBlockRef;
	UPROPERTY() UPG2TextBlock* ProfileNameTextBlockRef;
	UPROPERTY() UPG2TextBlock* ProfileScoreTextBlockRef;
	UPROPERTY() UPG2TextBlock* LevelTextBlockRef;
	UPROPERTY() UPG2TextBlock* LevelPreviewTextBlockRef;
	UPROPERTY() UPG2TextBlock* ConditionTextBlockRef;
	/** For which the condition has no limits. */
	UPROPERTY() UPG2TextBlock* UnlimitedTimeTextBlockRef;
	UPROPERTY() UPG2Button* OptionsButtonRef;
	UPROPERTY() UPG2Button* SoftCurrencyButtonRef;
	UPROPERTY() UPG2Button* HardCurrencyButtonRef;
	UPROPERTY() UPG2Button* LevelButtonRef;
	UPROPERTY() UPG2Button* ConditionButtonRef;
	UPROPERTY() UPG2Button* ProfileButtonRef;
	UPROPERTY() UPG2Button* FriendsButtonRef;
	/** A friend has sent something. */
	UPROPERTY() UWidget* FriendsNotificationRef;
	UPROPERTY() UPG2Button* BoxingPassButtonRef;
	UPROPERTY() UPG2Button* SubscriptionButtonRef;
	UPROPERTY() UPG2TextBlock* BoxingPassTextBlockRef;
	UPROPERTY() UPG2Image* BPIcon;
	/** There is a reward to take. */
	UPROPERTY() UWidget* BattlePassNotificationSizeBox;
	UPROPERTY() UPG2RhomboidButtonWidget* BPClaimButton;
	UPROPERTY() UPG2ControlPlayerAvatarWidget* AvatarImageRef;
	/** For members. */
	UPROPERTY() UPG2Image* VipAvatarFrameImageRef;
	UPROPERTY() UWidget* DimImageRef;
	UPROPERTY() UPG2Button* InputBlockButtonRef;
	UPROPERTY() UProgressBar* ExpProgressBarRef;
	/** With the experience that waits to be spent in the gym. */
	UPROPERTY() UProgressBar* AlternativeExpProgressBarRef;
	UPROPERTY() UWidget* WinStraekSizeBox;
	UPROPERTY() UPG2Button* WinStreakButtonRef;
	UPROPERTY() UPG2TextBlock* WinStreakTextBlockRef;
	UPROPERTY() UProgressBar* WinstreakProgressBarRef;
	/** Above the progress, at its end. */
	UPROPERTY() UWidget* WinstreakArrowRef;
	/** A streak that is lost, but can be had back, has none. */
	UPROPERTY() UWidget* WinStrakFlamesRef;
	/** Shows who doesn't know his profile yet where it is. */
	UPROPERTY() UWidget* TutorialFingerSizeBox;
	UPROPERTY() UWidgetAnimation* TutorialFingerAnimationRef;
	/** While the condition has no limits. */
	UPROPERTY() UWidget* InfinityImageRef;
	// clang-format on

	/** Shows what the profile holds now. Currencies count to their new amounts. */
	void Refresh();
	/** Another panel is shown. */
	void RefreshOnShow() { Refresh(); }
	/** In which the player may have got or spent something. */
	void RefreshAfterPopup() { Refresh(); }
	void SetShown(bool bShown);
	/** The way to more condition. */
	void OpenEnergyRefill();
	/** A fight has taken some of it. */
	void FlashCondition();

	/** Without "immediate", the number counts there within a second. */
	void SetCoins(int32 Value, bool bImmediate) { Set(Coins, Value, bImmediate); }
	void SetDiamonds(int32 Value, bool bImmediate) { Set(Diamonds, Value, bImmediate); }

	/** Dark and deaf as long as anybody wants it so. */
	void SetDimRequest(bool bAdd, const FString& Reason);
	/** Nobody wants it any more. */
	void ClearDimRequests();
	UFUNCTION(BlueprintCallable)
	void SetDim(bool bInShouldUseDim);
	UFUNCTION(BlueprintCallable)
	void UpdateAvatar();
	UFUNCTION(BlueprintCallable)
	void UpdateName();

	// clang-format off
	UFUNCTION() void ButtonOptionsPressed();
	UFUNCTION() void ButtonCoinsPressed();
	UFUNCTION() void ButtonDiamondsPressed();
	UFUNCTION() void ButtonStoreHUBPressed();
	UFUNCTION() void ButtonLevelPressed();
	UFUNCTION() void ButtonWinStreakPressed();
	UFUNCTION() void ButtonConditionPressed();
	UFUNCTION() void ButtonProfilePressed();
	UFUNCTION() void ButtonSubscriptionPressed();
	UFUNCTION() void ButtonFriendsPressed();
	UFUNCTION() void ButtonBoxingPassPressed();
	UFUNCTION() void ButtonMainHUBPressed() { Open(TEXT("mainHub")); }
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeConstruct() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	/** An amount that counts to its target, fast at first. */
	struct FCounter
	{
		int32 Shown = 0;
		int32 Target = 0;
		int32 Start = 0;
		float Time = 0.0f;

		/** False when nothing changes. */
		bool Tick(float DeltaTime);
	};
	FCounter Coins;
	FCounter Diamonds;
	FString ShownLevel;
	/** 0 until the bar has shown one. */
	int32 LastLevel = 0;
	TSet<FString> DimReasons;
	/** How far apart the design has the parts of the bar. */
	TArray<FMargin> UsualPaddings;
	float PaddingScale = 1.0f;
	FTimerHandle ConditionTimer;
	int32 TesterTaps = 0;
	double LastTesterTap = 0.0;

	/** Testers tap the options many times, and quickly. */
	void CountTesterTap();
	void Open(const TCHAR* MenuName);
	/** On that page. The source and the name of the place are for statistics. */
	void OpenStore(int32 Section, const TCHAR* Source, const TCHAR* Where, const TCHAR* Click) const;
	/** The profile keeps them, and another one may come from a device with others. */
	void ApplyRules() const;
	void Set(FCounter& Counter, int32 Value, bool bImmediate);
	/** Many features change what the player has; none of them needs to tell the bar. */
	void FollowBalances(const UPG2PlayerProfile& Profile);
	void ShowCounters();
	/** Where the screen is narrow, or the player has much to show, everything moves closer. */
	void FitToWidth();
	void UpdateCondition();
	void UpdateWinStreak();
	/** Members see the way to the club as well: they get something each day. */
	void UpdateSubscription();
	void UpdateBoxingPass();
	void UpdateFriendsNotification();
	void UpdateTutorialFinger();
	void FollowDimRequests();
	void UpdateLevel();
	/** Some levels are of interest to those who brought the player here. */
	void ReportLevel(int32 Level);
	void Report(const TCHAR* EventName, const FPG2EventParameters& Parameters = {}) const;
	/** Without them, the player's picture leads to his friends, who need no button of their own. */
	bool HasProfilePages() const;
	void OnLevelPreview(float Progress);
	/** Whoever has enough experience for the next level shall notice. */
	void BlinkExperience(bool bBlink);
};
