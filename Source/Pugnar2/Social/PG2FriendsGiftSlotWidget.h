#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2FriendsGiftSlotWidget.generated.h"

class UPG2LiveOpsRewardSummary;
class UPG2TextBlock;

/** One of the day's three gifts: to choose, or to see who got it. */
UCLASS()
class UPG2FriendsGiftSlotWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* ButtonRef;
	UPROPERTY() UPG2LiveOpsRewardSummary* RewardRef;
	UPROPERTY() UWidget* GoldFrameRef;
	UPROPERTY() UWidget* GiftSentDimRef;
	UPROPERTY() UPG2TextBlock* GiftSentToTextRef;
	UPROPERTY() UPG2TextBlock* GiftSentFriendNameTextRef;
	// clang-format on

	TDelegate<void(int32)> OnChosen;

	/** Hidden when there is no such gift today. */
	void SetUp(int32 InIndex);
	void SetSelected(bool bSelected);

	UFUNCTION()
	void OnButtonReleased() { OnChosen.ExecuteIfBound(Index); }

protected:
	virtual void NativeOnInitialized() override;

private:
	int32 Index = 0;
};
