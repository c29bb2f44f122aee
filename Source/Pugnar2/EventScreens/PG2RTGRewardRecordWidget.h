#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2RTGRewardRecordWidget.generated.h"

class UPG2Image;
class UPG2TextBlock;

/** One reward of a step on the road to glory: a picture and how much of it, or a cheaper boxer. */
UCLASS()
class UPG2RTGRewardRecordWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* RewardImageRef;
	UPROPERTY() UPG2TextBlock* PromoValue;
	UPROPERTY() UPG2Image* GroundRef;
	UPROPERTY() UWidget* PremiumRef;
	/** As long as the player has no premium pass. */
	UPROPERTY() UWidget* PremiumLockRef;
	// clang-format on

	void SetupRecord(const FString& Reward);
	/** Two colors take turns; the third one, 2, is for what is worth most. */
	void SetupVisuals(bool bIsBoxingPassReward, int32 InColorIndex);
};
