#pragma once

#include "Marketing/GameEvents.h"
#include "Profile/PG2CurrencyTypes.h"

enum class EPG2RewardType : int32;
struct FPlayerProfileData;

/** Where the game keeps a currency, how one is given it, and how it is counted. What the player sees: FCurrencyLook. */
struct FPG2CurrencyInfo
{
	ECurrencyType Type;
	int32 FPlayerProfileData::*Balance;
	/** Gives it, as in "Coins 50". */
	EPG2RewardType Reward;
	const TCHAR* Name;
	/** Tells analytics the balance. */
	const TCHAR* UserProperty;
	int32 EarnKind;
	/** All that was ever added, and what tells of it. */
	int32 FPlayerProfileData::*AddedTotal = nullptr;
	EGameEvent Added = EGameEvent::None;

	/** Null for what can't be kept, such as money and adverts. */
	static const FPG2CurrencyInfo* Find(ECurrencyType Type);
	/** Null for rewards that are more than an amount of something to spend. */
	static const FPG2CurrencyInfo* Find(EPG2RewardType Reward);
};
