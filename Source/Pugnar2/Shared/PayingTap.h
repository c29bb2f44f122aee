#pragma once

#include "Core/Vector.h"

/**
 * Whoever taps twice pays once, and pays for nothing that came up while he was tapping: where a finger has just been,
 * the next tap doesn't count for half a second after something has been bought, or after another thing has come to
 * stand there. All buttons ask one of these before they tell of their click.
 */
class FPayingTap : FNoncopyable
{
public:
	/** In pixels of the screen. */
	explicit FPayingTap(const FVector2D& Place);

	bool IsRepeated() const { return bRepeated; }
	/** Money has gone, or something else stands under the fingers now. */
	static void Note();

private:
	bool bRepeated;
};
