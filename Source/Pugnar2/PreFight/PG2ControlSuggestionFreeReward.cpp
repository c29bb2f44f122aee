#include "PreFight/PG2ControlSuggestionFreeReward.h"

#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2StoreUtils.h"

void UPG2ControlSuggestionFreeReward::Fill()
{
	const EPG2RewardType Type = PG2StoreUtils::ParseRewardType(Proposal.Reward);
	const bool bCoins = Type == EPG2RewardType::SoftCurrency;
	const bool bGems = Type == EPG2RewardType::HardCurrency;
	SetPicture(bCoins ? TEXT("IT_soft_currency") : bGems ? TEXT("IT_hard_currency") : TEXT("IT_pack_rewards_icon"));
	SetDescription(GetText(TEXT("ITEM HEADLINE"), TEXT("HEAD_HAR")) + TEXT(" ")
		+ FString::FromInt(PG2StoreUtils::GetRewardAmount(Proposal.Reward)));
	SetButton(GetText(TEXT("POPUPS"), TEXT("CLAIM_BUTTON")), PaletteGreen);
}

bool UPG2ControlSuggestionFreeReward::Act()
{
	return PG2StoreUtils::GrantReward(*GetHUD()->GetPlayerProfileManager(), Proposal.Reward, TEXT("FreeReward"));
}
