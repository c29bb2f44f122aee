#include "Profile/PG2CurrencyInfo.h"

#include "Profile/PlayerProfileData.h"
#include "Shared/FindRow.h"
#include "Store/PG2StoreUtils.h"

namespace
{
using EType = ECurrencyType;
using EReward = EPG2RewardType;
using FData = FPlayerProfileData;

constexpr FPG2CurrencyInfo Currencies[] = {
	{EType::ECT_Coins, &FData::Coins, EReward::SoftCurrency, TEXT("Coins"), TEXT("CurrentSC"), 1,
		&FData::CoinsAddedTotal, EGameEvent::CoinsAdded},
	{EType::ECT_Gems, &FData::Gems, EReward::HardCurrency, TEXT("Diamonds"), TEXT("CurrentHC"), 2,
		&FData::GemsAddedTotal, EGameEvent::GemsAdded},
	{EType::ECT_StandUpTicket, &FData::StandUpTickets, EReward::StandUpTicket, TEXT("StandUpTicket"),
		TEXT("StandUpTickets"), 6},
	{EType::ECT_DiscountTokens, &FData::DiscountTokens, EReward::DiscountToken, TEXT("DiscountToken"),
		TEXT("DiscountTokens"), 8, nullptr, EGameEvent::DiscountTokensAdded},
	{EType::ECT_BoxerContract, &FData::BoxerContracts, EReward::BoxerContract, TEXT("BoxerContract"),
		TEXT("BoxerContracts"), 9},
	{EType::ECT_StarChampionshipToken, &FData::StarChampionshipTokens, EReward::StarToken,
		TEXT("StarChampionshipToken"), TEXT("StarChampionshipTokens"), 10},
	{EType::ECT_RoadToGloryToken, &FData::RoadToGloryTokens, EReward::RoadToGloryToken, TEXT("RoadToGloryToken"),
		TEXT("RoadToGloryTokens"), 7},
};
}

const FPG2CurrencyInfo* FPG2CurrencyInfo::Find(ECurrencyType Type)
{
	return FindRow(Currencies, &FPG2CurrencyInfo::Type, Type);
}

const FPG2CurrencyInfo* FPG2CurrencyInfo::Find(EPG2RewardType Reward)
{
	return FindRow(Currencies, &FPG2CurrencyInfo::Reward, Reward);
}
