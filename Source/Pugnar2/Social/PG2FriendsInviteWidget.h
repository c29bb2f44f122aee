#pragma once

#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2FriendsInviteWidget.generated.h"

class UPG2ControlTimerWidget;
class UPG2LiveOpsRewardSummary;
class UPG2RhomboidButtonWidget;

/** Tells the player's friends elsewhere of the game. From time to time there is a reward for that. */
UCLASS()
class UPG2FriendsInviteWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* PlayWithFriendsTextRef;
	UPROPERTY() UPG2TextBlock* PostAnInvitationTextRef;
	UPROPERTY() UPG2TextBlock* NextRewardTextRef;
	UPROPERTY() UPG2RhomboidButtonWidget* PostAnInvitationButtonRef;
	UPROPERTY() UPG2LiveOpsRewardSummary* RewardSlot1Ref;
	UPROPERTY() UPG2LiveOpsRewardSummary* RewardSlot2Ref;
	/** Beside a reward that is the only one. */
	UPROPERTY() UWidget* LeftImageRef;
	UPROPERTY() UWidget* RightImageRef;
	UPROPERTY() UWidget* NextRewardBoxRef;
	UPROPERTY() UPG2ControlTimerWidget* NextRewardTimerRef;
	// clang-format on

	/** There is something to tell, and somebody who does it. */
	static bool IsPossible(const UPG2GameInstance& Game);

	UFUNCTION()
	void OnPostAnInvitationButtonReleased();

protected:
	virtual void NativeOnInitialized() override;

private:
	/** One or two; none while the player has to wait. */
	TArray<FString> Rewards;

	int32 GetRewardNumber() const;
	/** Seconds until there are rewards again. Finds out what they are, if that is now. */
	int64 RefreshInviteRewards();
	void ShowRewardsOrTimer();
	void OnShared();
};
