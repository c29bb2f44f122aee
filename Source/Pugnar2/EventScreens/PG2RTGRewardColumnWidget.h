#pragma once

#include "EventScreens/PG2RTGHeaderRecordWidget.h"
#include "PG2RTGRewardColumnWidget.generated.h"

class UPG2ControllerRoadToGlory;
class UPG2RTGRewardProgressBarWidget;
class UPG2RTGRewardRecordWidget;

/** A step on the road to glory, with its rewards. A tap on it takes them. */
UCLASS()
class UPG2RTGRewardColumnWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2RTGRewardRecordWidget* Reward1;
	UPROPERTY() UPG2RTGRewardRecordWidget* Reward2;
	UPROPERTY() UPG2RTGRewardRecordWidget* Reward3;
	UPROPERTY() UPG2RTGRewardProgressBarWidget* ProgressBar;
	UPROPERTY() UPG2Button* ClaimButton;
	UPROPERTY() UPG2RTGHeaderRecordWidget* HeaderWidget;
	UPROPERTY() UWidget* GlowRef;
	UPROPERTY() UWidgetAnimation* GlowAnimationRef;
	// clang-format on

	/** From 1. */
	void SetupColumn(int32 InTier);
	UFUNCTION()
	void OnClaimButtonReleased();

private:
	int32 Tier = 0;

	UPG2ControllerRoadToGlory& GetRoad() const;
	ERoadToGloryRewardStatus GetStatus() const;
	void SetStateAnimation(ERoadToGloryRewardStatus RewardStatus);
};
