#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2LiveOpsIngameNotification.generated.h"

class UPG2Image;
class UPG2TextBlock;
struct FLiveOpsTask;

/** Comes in from the side whenever the player gets on with a task. Several wait for each other. */
UCLASS()
class UPG2LiveOpsIngameNotification : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* BoxerImageRef;
	UPROPERTY() UPG2TextBlock* TaskNameTextRef;
	UPROPERTY() UPG2TextBlock* TaskProgressTextRef;
	UPROPERTY() UWidgetAnimation* SlideInAnimationRef;
	UPROPERTY() UWidgetAnimation* SlideOutAnimationRef;
	/** Seconds. */
	UPROPERTY(EditAnywhere) float NotificationStayTime = 1.0f;
	// clang-format on

	/** The picture is an item of the atlases. */
	void EnqueueTask(const FLiveOpsTask& Task, const FString& Image);
	bool IsShowing() const { return bShowing; }

	// The animations call these at their ends.

	UFUNCTION()
	void SlideInAnimationEnded();
	UFUNCTION()
	void SlideOutAnimationEnded();

protected:
	virtual void NativeDestruct() override;

private:
	struct FReport
	{
		FString TaskName;
		FString Progress;
		FString Image;
	};
	/** The first one comes next. */
	TArray<FReport> Queue;
	bool bShowing = false;
	FTimerHandle StayTimer;

	void ShowNext();
};
