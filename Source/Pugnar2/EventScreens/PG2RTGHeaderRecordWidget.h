#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2RTGHeaderRecordWidget.generated.h"

class UPG2TextBlock;
class UWidgetSwitcher;

UENUM(BlueprintType)
enum class ERoadToGloryRewardStatus : uint8
{
	ERTGRS_BLOCKED,
	ERTGRS_CLAIMABLE,
	ERTGRS_CLAIMED,
	ERTGRS_NONE
};

/** What stands above the rewards of a step: the points for it, that they wait, or that they are taken. */
UCLASS()
class UPG2RTGHeaderRecordWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* PTSText;
	UPROPERTY() UPG2TextBlock* ClaimText;
	UPROPERTY() UPG2TextBlock* ClaimedText;
	/** One page for each status. */
	UPROPERTY() UWidgetSwitcher* ContentSwitcher;
	// clang-format on

	void SetupHeader(ERoadToGloryRewardStatus Status, int32 Points);
};
