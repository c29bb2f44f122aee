#include "EventScreens/PG2LiveOpsRewardSummary.h"

#include "Events/EventRewards.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2LiveOpsRewardSummary::SetReward(const FString& Reward)
{
	if (RewardImageRef)
		RewardImageRef->ShowAtlasItem(GetRewardPicture(Reward));
	WidgetHelpers::SetText(RewardNameTextRef, GetRewardCaption(Reward));
}
