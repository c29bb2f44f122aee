#include "PreFight/PG2ControlSuggestionFreeReward.h"

#include "Controls/RewardLook.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2StoreUtils.h"

void UPG2ControlSuggestionFreeReward::Fill()
{
	const FRewardLook Look = FRewardLook::Find(Proposal.Reward, GetHUD()->GetDailyLotteryManager());
	SetPicture(*Look.SmallIcon);
	SetDescription(
		GetText(TEXT("ITEM HEADLINE"), TEXT("HEAD_HAR")) + TEXT(" ") + Look.GetCaption() + TEXT(" ") + Look.Tag);
	SetButton(GetText(TEXT("STORE"), TEXT("CLAIM")), PaletteGreen);
}

bool UPG2ControlSuggestionFreeReward::Act()
{
	return PG2StoreUtils::GrantReward(*GetHUD()->GetPlayerProfileManager(), Proposal.Reward, TEXT("FreeReward"));
}
