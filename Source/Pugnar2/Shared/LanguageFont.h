#pragma once

#include "Core/CoreTypes.h"

/** For languages whose letters the game's own fonts don't have. */
struct FLanguageFont
{
	const TCHAR* Language;
	const TCHAR* Name;
	/** Of most texts. */
	int32 Size;

	/** Of the player's language; null where the usual fonts do. */
	static const FLanguageFont* Find();
};
