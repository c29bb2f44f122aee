#pragma once

#include "Core/Vector.h"

/**
 * Whoever taps twice pays once, and pays for nothing that came up while he was tapping: where a finger has just been,
 * the next tap doesn't count for a moment after something has been bought, or after another thing has come to stand
 * there. All buttons hold one of these while they tell of their click.
 */
class FPayingTap : FNoncopyable
{
public:
	/** In pixels of the screen. */
	explicit FPayingTap(const FVector2D& Place);
	~FPayingTap();

	bool IsRepeated() const { return bRepeated; }

	/** A finger comes down, or is lifted from something else than a button. */
	static void Touch(const FVector2D& Place, bool bBegins);
	/**
	 * Money has gone, or something else stands under the fingers now: under that which has just clicked, otherwise
	 * under all of them. Whoever goes on hammering there hasn't seen it.
	 */
	static void Note();
	/** The same for a screen or a popup. Whoever has opened it himself may know it by heart, and goes on sooner. */
	static void NoteView();
	/** While a long frame lasts, nobody sees what has changed. */
	static void PassFrame();

private:
	static const FPayingTap* Current;
	const FPayingTap* const Outer;
	const FVector2D Place;
	bool bRepeated;
};
