#include "EventScreens/PG2LiveOpsRewardSummary.h"

#include "Controls/RewardLook.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2LiveOpsRewardSummary::SetReward(const FString& Reward)
{
	if (RewardImageRef)
		RewardImageRef->ShowAtlasItem(FRewardLook::Find(Reward).SmallIcon);
	WidgetHelpers::SetText(RewardNameTextRef, FRewardLook::Find(Reward).GetCaption());
}
