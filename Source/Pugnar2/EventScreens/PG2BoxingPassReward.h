#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BoxingPassReward.generated.h"

class UPG2BoxingPassFrame;
class UPG2Image;
class UPG2LiveOpsRewardSummary;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** A level of the boxing pass: its place on the way, the reward for everybody, and the one for owners of the pass. */
UCLASS()
class UPG2BoxingPassReward : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2BoxingPassFrame* FrameParentRef;
	UPROPERTY() UPG2TextBlock* LevelTextBlockRef;
	/** The level's badge on the way, and the part of the way that is behind the player. */
	UPROPERTY() UPG2Image* ProgressBadge;
	UPROPERTY() UWidget* EmptyFillSpacer;
	UPROPERTY() UWidget* LevelBarMiddleFill;
	UPROPERTY() UWidget* ProgressBarEndSpacer;
	UPROPERTY() UWidget* FreeRewardSizeBox;
	UPROPERTY() UWidget* PremiumRewardGridPanel;
	UPROPERTY() UPG2LiveOpsRewardSummary* RewardFreeRef;
	UPROPERTY() UPG2LiveOpsRewardSummary* RewardPremiumRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ClaimFreeButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ClaimPremiumButtonRef;
	/** A tap anywhere on a reward takes it, too. */
	UPROPERTY() UPG2Button* FreeWhholeButton;
	UPROPERTY() UPG2Button* PremiumWholeButton;
	UPROPERTY() UWidget* FreeRewardFinishImage;
	UPROPERTY() UWidget* PremiumRewardFinishImage;
	UPROPERTY() UPG2Button* LockImageButtonRef;
	UPROPERTY() UWidgetAnimation* ClaimFreeAnimationRef;
	UPROPERTY() UWidgetAnimation* ClaimPremiumAnimationRef;
	UPROPERTY(EditAnywhere) FLinearColor FilledColor = FLinearColor::Black;
	UPROPERTY(EditAnywhere) FLinearColor EmptyColor = FLinearColor::White;
	// clang-format on

	/** Such as "Coins 100,Diamonds 5". Levels count from 1. */
	void SetupReward(const FString& Rewards, int32 InLevel);
	/** Shows how far he has come, and what he can take. */
	void FollowPlayer() const;

	// clang-format off
	UFUNCTION() void OnClaimFreeButtonReleased() { Claim(false); }
	UFUNCTION() void OnClaimPremiumButtonReleased() { Claim(true); }
	UFUNCTION() void OnLockImageButtonReleased();
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;

private:
	int32 Level = 0;

	void ShowTrack() const;
	void ShowClaims() const;
	void Claim(bool bPremium);
};
