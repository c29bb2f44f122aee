#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContent.h"
#include "PG2CareerCarouselMenuSlotContentCareerNight.generated.h"

/** The harder career, which opens late, and the boxer that waits at its end. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentCareerNight : public UPG2CareerCarouselMenuSlotContent
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UProgressBar* ProgressBarRef;
	UPROPERTY() UPG2TextBlock* ProgressBarValueTextRef;
	UPROPERTY() UPG2TextBlock* ProgressTextRef;
	UPROPERTY() UPG2TextBlock* TileRewardCompleteTextRef;
	UPROPERTY() UPG2TextBlock* TileRewardBoxerTextRef;
	UPROPERTY() UPG2TextBlock* HardcoreTextRef;
	UPROPERTY() UPG2TextBlock* TextUnlockRef;
	UPROPERTY() UWidget* CanvasLockRef;
	UPROPERTY() UPG2Image* DiamondsIcon;
	UPROPERTY() UPG2Image* BoxerBg1;
	UPROPERTY() UPG2Image* BoxerBg2;
	UPROPERTY() UPG2Image* BoxerBg3;
	UPROPERTY() UPG2Image* BoxerBg4;
	UPROPERTY() UPG2Image* BoxerMainReward;
	UPROPERTY() UWidget* RewardFrameScaleBoxRef;
	// clang-format on

	virtual void SetUpContent(int32 SlotIndex) override;
	virtual bool IsLocked() const override { return !bUnlocked; }

private:
	bool bUnlocked = false;

	bool IsLastChapterDone(UPG2NewCareer& Career) const;
	void ShowReward();
	void ShowBackgroundBoxers(const FString& MainBoxer);
};
