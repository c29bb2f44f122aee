#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContent.h"
#include "World/TimerManager.h"
#include "PG2CareerCarouselMenuSlotContentEvent.generated.h"

class UImage;
class UPG2ControlTimerWidget;

/** What the modes have in common that run beside the career. Their card is locked until the mode is there. */
UCLASS(Abstract)
class UPG2CareerCarouselMenuSlotContentEvent : public UPG2CareerCarouselMenuSlotContent
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* MainText2ndLineRef;
	UPROPERTY() UPG2TextBlock* ComingSoonTextRef;
	UPROPERTY() UPG2Image* BoxerImageRef;
	UPROPERTY() UWidget* LiveOpsLockedCanasPanelRef;
	UPROPERTY() UWidgetAnimation* ShakeTheLockAnimationRef;
	UPROPERTY() UWidget* TimerCanvasPanelRef;
	UPROPERTY() UImage* TimerBackgroundImageRef;
	UPROPERTY() UPG2ControlTimerWidget* TimerWidgetRef;
	UPROPERTY() UWidget* ProgressCanvasPanelRef;
	UPROPERTY() UPG2TextBlock* ProgressTextRef;
	UPROPERTY() UProgressBar* ProgressBarRef;
	UPROPERTY() UPG2TextBlock* ProgressBarValueTextRef;
	/** There is a reward to take. */
	UPROPERTY() UWidget* NotificationCanvasRef;
	// clang-format on

	virtual void SetUpContent(int32 SlotIndex) override final;
	virtual bool IsLocked() const override { return bLocked; }
	virtual void OnClickedWhileLocked() override { ShakeTheLock(); }

	UFUNCTION()
	void ShakeTheLock() { PlayAnimation(ShakeTheLockAnimationRef); }

protected:
	struct FLook
	{
		const TCHAR* Table;
		const TCHAR* TitleKey;
		const TCHAR* Boxer;
		/** The mode's panel; null for a mode without one. */
		const TCHAR* MenuName;
	};
	FLook Look{};

	virtual void NativeDestruct() override;
	/** What changes while the player looks on: each second. */
	virtual void Refresh();
	/** Why the mode can't be entered; empty when it can. */
	virtual FString GetLockText() const;
	static FString GetStageLockText(int32 Stage);
	/** Until the mode closes; 0 for one that stays. */
	virtual int64 GetSecondsLeft() const { return 0; }
	/** The same for one that is closed now. */
	virtual int64 GetSecondsToOpening() const { return 0; }
	void SetTitle(const FString& Title);

private:
	FTimerHandle RefreshTimer;
	bool bLocked = true;

	void ShowTime(int64 Seconds);
};
