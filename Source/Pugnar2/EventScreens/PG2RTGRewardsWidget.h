#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2RTGRewardsWidget.generated.h"

class UHorizontalBox;
class UPG2RTGRewardColumnWidget;
class UPG2TextBlock;

/** The road to glory as a bar, with a column of rewards for each step. An arrow shows where the player is. */
UCLASS()
class UPG2RTGRewardsWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() TArray<UPG2RTGRewardColumnWidget*> RewardsColumnsArray;
	UPROPERTY() UHorizontalBox* RewardsHorizontalBox;
	UPROPERTY() UPG2TextBlock* PtsTextRef;
	UPROPERTY() UWidget* ArrowLeftSpacer;
	UPROPERTY() UWidget* ArrowRightSpacer;
	// clang-format on

	void RefreshRewards();

private:
	void MakeColumns(int32 Count);
	/** From 0 to 1. */
	void PlaceArrow(float Place);
};
