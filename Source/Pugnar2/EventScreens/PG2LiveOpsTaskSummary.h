#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2LiveOpsTaskSummary.generated.h"

class UPG2TextBlock;
class UVerticalBox;
struct FLiveOpsEvent;
struct FLiveOpsTask;

/** How far the player came with a task of an event that is over. */
UCLASS()
class UPG2LiveOpsTaskSummary : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UVerticalBox* CompletedBackgroundRef;
	UPROPERTY() UPG2TextBlock* TaskNameTextRef;
	UPROPERTY() UPG2TextBlock* TaskProgressTextRef;
	// clang-format on

	void Setup(const FLiveOpsEvent& Event, const FLiveOpsTask& Task);
};
