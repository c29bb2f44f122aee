#pragma once

#include "Core/Vector.h"

/**
 * Whoever taps twice pays once. Where a tap has bought something, or has changed what stands there, the next one
 * doesn't count for half a second. All buttons hold one of these while they tell of their click.
 */
class FPayingTap : FNoncopyable
{
public:
	/** In pixels of the screen. */
	explicit FPayingTap(const FVector2D& InPlace);
	~FPayingTap();

	bool IsRepeated() const { return bRepeated; }
	/** Money has gone, or something else stands under the finger now. */
	static void Note() { bNoted = true; }

private:
	static bool bNoted;
	FVector2D Place;
	bool bRepeated;
};
