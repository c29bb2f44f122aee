#pragma once

#include "World/TimerManager.h"
#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupDoubleRewardWidget.generated.h"

class APG2HUD;
class UPG2Button;
class UPG2ControlRewardWidget;
class UPG2RhomboidButtonWidget;

/** The reward as it has become. */
DECLARE_DELEGATE_OneParam(FPG2OnRewardClaimed, const FString&);

/** A reward that the player takes as it is, or doubles by watching a video. */
UCLASS()
class UPG2PopupDoubleRewardWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2ControlRewardWidget* ControlRewardWidgetRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ClaimButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* DoubleRewardButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ClaimDoubleRewardButtonRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	/** Keeps touches from the moment the video starts until the doubled reward is taken. */
	UPROPERTY() UPG2Button* InputBlockerRef;
	UPROPERTY() UWidgetAnimation* AnimateRewardRef;
	UPROPERTY() UWidgetAnimation* AnimateDoubleRewardRef;
	// clang-format on

	/** "Coins 50" can be doubled, a pair of gloves can't. */
	static bool CanDouble(const FString& Reward);
	/** Nothing is claimed if the player closes it. */
	static void Open(APG2HUD& HUD, const FString& Reward, const FPG2OnRewardClaimed& OnClaimed);
	virtual void OnCloseRequested() override;

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	FString Reward;
	FPG2OnRewardClaimed OnClaimed;
	FTimerHandle DoubledTimer;

	void SetBlocked(bool bBlocked);
	void OnVideoFinished(bool bWatched);
	void ShowDoubledReward();
	// clang-format off
	UFUNCTION() void OnButtonClaimReleased();
	UFUNCTION() void OnButtonDoubleRewardReleased();
	UFUNCTION() void OnButtonCloseReleased() { OnCloseRequested(); }
	// clang-format on
};
