#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContent.h"
#include "World/TimerManager.h"
#include "PG2CareerCarouselMenuSlotContentOnlineFights.generated.h"

/** Fights against other people's boxers, and the player's places among them. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentOnlineFights : public UPG2CareerCarouselMenuSlotContent
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* RankingSignTextRef;
	UPROPERTY() UPG2TextBlock* GlobalRankingPositionTextRef;
	UPROPERTY() UPG2TextBlock* RegionalRankingPositionTextRef;
	UPROPERTY() UPG2Image* RegionalRangingImageRef;
	UPROPERTY() UPG2Image* RankingGlowImageRef;
	UPROPERTY() UWidget* RankingSignCanvasPanelRef;
	UPROPERTY() UWidget* RankingPositionCanvasPanelRef;
	UPROPERTY() UWidget* OnlineFightsBlockedCanvasPanelRef;
	UPROPERTY() UPG2Image* LockedIconImageRef;
	UPROPERTY() UPG2TextBlock* UnlockInStageXTextRef;
	UPROPERTY() UWidget* OnlineFightsRankingUpdateCanvasPanelRef;
	UPROPERTY() UPG2TextBlock* RankingsUpdateTextRef;
	UPROPERTY() UPG2TextBlock* EstimatedTime5MinutesTextRef;
	UPROPERTY() UWidgetAnimation* ArrowsAnimationRef;
	UPROPERTY() UWidgetAnimation* ShakeTheLockAnimationRef;
	// clang-format on

	virtual void SetUpContent(int32 SlotIndex) override;
	virtual bool IsLocked() const override { return bLocked; }
	virtual void OnClickedWhileLocked() override;

	UFUNCTION()
	void RotateArrows(bool InRotate);
	UFUNCTION()
	void ShakeTheLock() { PlayAnimation(ShakeTheLockAnimationRef); }

protected:
	virtual void NativeDestruct() override;

private:
	FTimerHandle RefreshTimer;
	bool bLocked = true;
	bool bOffline = false;

	void Refresh();
	void ShowPlaces();
	void ShowClosed(const FString& Reason);
};
