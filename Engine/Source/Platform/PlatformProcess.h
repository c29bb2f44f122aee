#pragma once

#include "Core/String.h"

/** What the game asks of the system beside it. */
struct FPlatformProcess
{
	/** Opens a page in the player's browser, or a letter; nothing else. A game without a window has no player who would read it. */
	static void LaunchURL(const TCHAR* Address);
	/** For other programs, where there are any. */
	static void CopyToClipboard(const TCHAR* Text);
};
