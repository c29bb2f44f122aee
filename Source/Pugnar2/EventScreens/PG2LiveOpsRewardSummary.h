#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2LiveOpsRewardSummary.generated.h"

class UImage;
class UPG2Image;
class UPG2TextBlock;

/** A reward of an event: its picture, and what or how much it is. */
UCLASS()
class UPG2LiveOpsRewardSummary : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* RewardImageRef;
	UPROPERTY() UPG2TextBlock* RewardNameTextRef;
	UPROPERTY() UImage* BackgroundRef;
	UPROPERTY() UImage* GlowImageRef;
	// clang-format on

	void SetReward(const FString& Reward);
};
