#pragma once

#include "Online/OnlineFightBoards.h"
#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2OnlineFightMenuLeaderboardsWidget.generated.h"

class UPG2BottomButtonsWidget;
class UPG2ControllerOnlineFight;
class UPG2ControlRewardWidget;
class UPG2OnlineFightMenuPointsListElementWidget;
class UPG2TextBlock;
class UScrollBox;
class UPG2MenuPanel;
class UVerticalBox;
enum EBottomButtonElement : uint8;

/** The screen of online fights: both rankings beside each other, and the way to a fight. */
UCLASS()
class UPG2OnlineFightMenuLeaderboardsWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UWidget* CanvasMainScreenRef;
	UPROPERTY() UPG2TextBlock* TextTitleRef;
	UPROPERTY() UPG2TextBlock* TextYourRecordRef;
	UPROPERTY() UVerticalBox* PointsVerticalBoxLeftRef;
	UPROPERTY() UVerticalBox* PointsVerticalBoxRightRef;
	UPROPERTY() UScrollBox* PointsScrollBoxLeftRef;
	UPROPERTY() UScrollBox* PointsScrollBoxRightRef;
	UPROPERTY() UPG2OnlineFightMenuPointsListElementWidget* PointsHeaderLeftRef;
	UPROPERTY() UPG2OnlineFightMenuPointsListElementWidget* PointsHeaderRightRef;
	UPROPERTY() UPG2OnlineFightMenuPointsListElementWidget* PointsPlayerLeftRef;
	UPROPERTY() UPG2OnlineFightMenuPointsListElementWidget* PointsPlayerRightRef;
	UPROPERTY() UPG2BottomButtonsWidget* BottomButtonsRef;
	UPROPERTY() UPG2Button* RulesButtonRef;
	// A reward for a video, and the same button while the player has to wait for the next one.
	UPROPERTY() UPG2Button* RewardedVideoButtonRef;
	UPROPERTY() UPG2ControlRewardWidget* RewardedVideoControlRewardRef;
	UPROPERTY() UPG2TextBlock* RewardedVideoClaimTextRef;
	UPROPERTY() UPG2Button* RewardedVideoInactiveButtonRef;
	UPROPERTY() UPG2TextBlock* RewardedVideoInactiveClaimTextRef;
	UPROPERTY() UPG2TextBlock* RewardedVideoCooldownTextRef;
	/** Over everything, while the video runs. */
	UPROPERTY() UWidget* InputBlockerRef;
	/** Who isn't in a ranking yet is asked in. */
	UPROPERTY() UWidget* CanvasInvitationScreenRef;
	UPROPERTY() UPG2TextBlock* TextInvitationTopRef;
	UPROPERTY() UPG2TextBlock* TextInvitationMainRef;
	UPROPERTY() UPG2TextBlock* TextInvitationMiddleRef;
	UPROPERTY() UPG2TextBlock* TextInvitationDownRef;
	// clang-format on

	void Setup(UPG2MenuPanel* InMenuOwner);
	/** Before the screen goes. */
	void Cleanup();

	UFUNCTION()
	void ButtonBackClicked();
	UFUNCTION()
	void ButtonNextClicked();
	UFUNCTION()
	void ButtonRulesClicked();
	UFUNCTION()
	void RewardedVideoButtonClicked();
	UFUNCTION()
	void OnUserScrolledScrollBoxLeft(float CurrentOffset) { LeftScrollBackDelay = ScrollBackDelay; }
	UFUNCTION()
	void OnUserScrolledScrollBoxRight(float CurrentOffset) { RightScrollBackDelay = ScrollBackDelay; }

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	static constexpr float ScrollBackDelay = 5.0f;

	UPROPERTY()
	UPG2MenuPanel* MenuOwner;
	FTimerHandle ScoresTimer;
	float SecondAccumulator = 0.0f;
	/** Of each kind, the end of the one that is shown. */
	int32 ShownEnds[2] = {0, 0};
	/** Until a list comes back to the player's line. */
	float LeftScrollBackDelay = 0.0f;
	float RightScrollBackDelay = 0.0f;

	UPG2ControllerOnlineFight& GetController() const;
	void SetInvitationTexts();
	void BuildList(EOnlineFightBoard Board);
	UPG2OnlineFightMenuPointsListElementWidget* MakeRow() const;
	void RequestScores();
	void OnScoresReceived(EOnlineFightBoard Board, bool bTop, const FLeaderboardEntries& Rows);
	void FillRow(
		UPG2OnlineFightMenuPointsListElementWidget& Row, EOnlineFightBoard Board, const FLeaderboardEntry& Entry);
	void RefreshAwardTimes();
	/** One of those that are shown. */
	bool HasRankingEnded();
	void RefreshRewardedVideoButton();
	void SetBlocked(bool bBlocked);
	void ScrollBack(UScrollBox* List, UWidget* PlayerRow, float& Delay, float DeltaTime) const;
	void Report(const TCHAR* Name) const;
};
