/*
 * Two tables tie currencies to their spelling in settings and to their pictures. Both Find methods
 * walk Looks and fall back to its first row, so they can return a reference without a null case.
 * FindInPrice uses the other table, because a price is searched for a word inside it and several
 * words may mean one currency.
 */
#include "Shared/CurrencyLook.h"

namespace
{
using EType = ECurrencyType;

// The None row must stay first, as it is what a failed search returns.
constexpr FCurrencyLook Looks[] = {
	{EType::ECT_None, TEXT(""), TEXT(""), TEXT(""), TEXT("")},
	{EType::ECT_Coins, TEXT("SC"), TEXT("IT_soft_currency"), TEXT("<coin_store>"), TEXT("<coins>")},
	{EType::ECT_Gems, TEXT("HC"), TEXT("IT_hard_currency"), TEXT("<diamond_store>"), TEXT("<diamondssmall>")},
	{EType::ECT_Hard, TEXT("Hard"), TEXT("IT_hard_currency"), TEXT("<diamond_store>"), TEXT("<diamondssmall>")},
	{EType::ECT_Ad, TEXT("RV"), TEXT("IT_icon_watch_ad"), TEXT("<icon_watch_ad>"), TEXT("<icon_watch_ad_bigger>")},
	{EType::ECT_StandUpTicket, TEXT("StandUpTickets"), TEXT("IT_instantstandup_icon"), TEXT("<icon_standupticket>"),
		TEXT("<icon_standupticket>")},
	{EType::ECT_DiscountTokens, TEXT("DiscountTokens"), TEXT("IT_promo_coupon_reward"), TEXT(""), TEXT("")},
	{EType::ECT_BoxerContract, TEXT("BoxerContracts"), TEXT("IT_contract_icon"), TEXT("<icon_contract>"),
		TEXT("<icon_contract>")},
	{EType::ECT_StarChampionshipToken, TEXT("StarTokens"), TEXT("IT_star_champ_token"), TEXT(""), TEXT("")},
	{EType::ECT_RoadToGloryToken, TEXT("RTG"), TEXT("IT_rtg_token_big"), TEXT(""), TEXT("")},
};

/** The first one found in a price counts. */
constexpr struct
{
	const TCHAR* Word;
	ECurrencyType Currency;
} PriceWords[] = {
	{TEXT("Coins"), EType::ECT_Coins},
	{TEXT("SC"), EType::ECT_Coins},
	{TEXT("Gems"), EType::ECT_Gems},
	{TEXT("Diamonds"), EType::ECT_Gems},
	{TEXT("HC"), EType::ECT_Gems},
	{TEXT("Hard"), EType::ECT_Hard},
	{TEXT("BoxerContracts"), EType::ECT_BoxerContract},
};
}

const FCurrencyLook& FCurrencyLook::Find(ECurrencyType Currency)
{
	for (const FCurrencyLook& Look : Looks)
	{
		if (Look.Currency == Currency)
			return Look;
	}
	return Looks[0];
}

const FCurrencyLook& FCurrencyLook::Find(const FString& Word)
{
	for (const FCurrencyLook& Look : Looks)
	{
		if (Word == Look.Word)
			return Look;
	}
	return Looks[0];
}

ECurrencyType FCurrencyLook::FindInPrice(const FString& Price, ECurrencyType Usual)
{
	// The order of the table decides when a price has several of the words. "30-Diamonds" has no
	// "Coins", "SC" or "Gems", so the fourth row makes it ECT_Gems; a bare "250" gives Usual.
	for (const auto& [Word, Currency] : PriceWords)
	{
		if (Price.Contains(Word))
			return Currency;
	}
	return Usual;
}
