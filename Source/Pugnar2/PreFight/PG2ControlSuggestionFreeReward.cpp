#include "PreFight/PG2ControlSuggestionFreeReward.h"

#include "Controls/RewardLook.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2StoreUtils.h"

/** What it is an amount of; most rewards only have a picture. */
static FString GetTag(EPG2RewardType Type)
{
	using EType = EPG2RewardType;
	if (Type <= EType::InsaneXP || Type == EType::XP)
		return GetText(TEXT("REWARDS"), TEXT("EXPERIENCE"));
	if (Type == EType::SoftCurrency || (Type >= EType::SmallCoinsPack && Type <= EType::BigCoinsPack))
		return TEXT("<coinssmall>");
	if (Type == EType::HardCurrency || (Type >= EType::SmallDiamondsPack && Type <= EType::BigDiamondsPack))
		return TEXT("<diamondsmall>");
	return FString();
}

void UPG2ControlSuggestionFreeReward::Fill()
{
	const FRewardLook Look = FRewardLook::Find(Proposal.Reward);
	SetPicture(*Look.SmallIcon);
	SetDescription(GetText(TEXT("ITEM HEADLINE"), TEXT("HEAD_HAR")) + TEXT(" ") + Look.GetCaption() + TEXT(" ")
		+ GetTag(Look.Type));
	SetButton(GetText(TEXT("STORE"), TEXT("CLAIM")), PaletteGreen);
}

bool UPG2ControlSuggestionFreeReward::Act()
{
	return PG2StoreUtils::GrantReward(*GetHUD()->GetPlayerProfileManager(), Proposal.Reward, TEXT("FreeReward"));
}
