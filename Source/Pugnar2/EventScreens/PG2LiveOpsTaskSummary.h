#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2LiveOpsTaskSummary.generated.h"

class UImage;
class UPG2TextBlock;
struct FLiveOpsTask;

/** How far the player came with a task of an event that is over. */
UCLASS()
class UPG2LiveOpsTaskSummary : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UImage* BackgroundImageRef;
	UPROPERTY() UPG2TextBlock* TaskNameTextRef;
	UPROPERTY() UPG2TextBlock* TaskProgressTextRef;
	// clang-format on

	/** The colour is that of a task that was done. */
	void Setup(const FLiveOpsTask& Task, const FLinearColor& CompletedColor);
};
