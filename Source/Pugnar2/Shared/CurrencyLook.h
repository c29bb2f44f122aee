#pragma once

#include "Profile/PG2CurrencyTypes.h"

/** What the player sees of a currency. Nothing is null; what has no picture has an empty name for it. */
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
};
