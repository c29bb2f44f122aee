#pragma once

#include "Profile/PG2CurrencyTypes.h"

/** How settings write a currency, and how the player sees it. What has no picture has an empty name for it. */
struct FCurrencyLook
{
	ECurrencyType Currency;
	/** As settings write it: "SC". */
	const TCHAR* Word;
	/** On the HUD's atlases. */
	const TCHAR* Icon;
	/** Within a text of the HUD, and smaller. */
	const TCHAR* Tag;
	const TCHAR* SmallTag;

	static const FCurrencyLook& Find(ECurrencyType Currency);
	/** None for an unknown word. */
	static const FCurrencyLook& Find(const FString& Word);
	/** What a price such as "250SC", "20 HC" or "30-Diamonds" is in. */
	static ECurrencyType FindInPrice(const FString& Price, ECurrencyType Usual = ECurrencyType::ECT_Coins);
};
