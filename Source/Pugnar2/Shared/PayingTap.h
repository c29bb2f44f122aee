#pragma once

#include "Core/Vector.h"

/**
 * Whoever taps twice pays once, and pays for nothing that came up while he was tapping: taps that follow each other
 * quickly are all meant for what was there when they began. All buttons hold one of these while they tell of their
 * click.
 */
class FPayingTap : FNoncopyable
{
public:
	/** In pixels of the screen. */
	explicit FPayingTap(const FVector2D& Place);
	~FPayingTap();

	bool IsRepeated() const { return bRepeated; }

	/**
	 * A finger comes down, or is lifted from something else than a button. False if it taps on, and hasn't seen what is
	 * there now.
	 */
	static bool Touch(const FVector2D& Place, bool bBegins);
	/** Money has gone, or something else stands under the fingers now. Whoever taps on hasn't seen it. */
	static void Note();
	/** The same for a screen or a popup. Whoever has opened it himself may know it by heart, and goes on sooner. */
	static void NoteView();
	/** Once a frame. While a long one lasts, nobody sees what has changed. */
	static void PassFrame();

	/** In seconds that the player has seen. */
	static double GetTime();
	/**
	 * For what costs and has come up at that time. Whoever taps at once means what was there before, and so does he who
	 * was tapping by then and taps on without a rest, however calm he is.
	 */
	static bool IsMeantFor(double ShownTime);

private:
	static const FPayingTap* Current;
	const FPayingTap* const Outer;
	const FVector2D Place;
	bool bRepeated;

	/** Who taps on sees it after so many seconds: where he has just tapped, and elsewhere. */
	static void Change(double OwnSeconds, double Seconds);
};
