#pragma once

#include "EventScreens/PG2LiveOpsPopup.h"
#include "PG2LiveOpsCompletedWidget.generated.h"

class UHorizontalBox;

/** The end of a live event: what was done, and what it brought. */
UCLASS()
class UPG2LiveOpsCompletedWidget : public UPG2LiveOpsPopup
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* CompletedTextRef;
	UPROPERTY() UPG2TextBlock* OwnedTextRef;
	UPROPERTY() UHorizontalBox* RewardsLine1HorizontalBoxRef;
	UPROPERTY() UHorizontalBox* RewardsLine2HorizontalBoxRef;
	// clang-format on

	/** Also gives what nobody has claimed, and makes room for the next event. */
	void Setup(const FString& Source);
	virtual void ClosePopup() override;
	virtual void OnPopupClosed() override;

private:
	void ShowTasks(const FLiveOpsEvent& Event);
	void ShowRewards(const FLiveOpsEvent& Event);
	void AddReward(UHorizontalBox* Line, const FString& Reward) const;
};
