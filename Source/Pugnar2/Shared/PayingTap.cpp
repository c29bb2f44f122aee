#include "Shared/PayingTap.h"

#include "Core/Clock.h"
#include "UI/Widgets/WidgetScreen.h"

#include <limits>

const FPayingTap* FPayingTap::Current = nullptr;

namespace
{
/** What comes up by itself has to be seen first. */
constexpr double LongPause = 0.5;
/** A double tap is over by then. */
constexpr double ShortPause = 0.35;

struct FRecentTouch
{
	FVector2D Place;
	double Time;
	/** No tap counts there until then. */
	double ClosedUntil = 0.0;
	/** Until then it stays closed to whoever hammers on. */
	double HammeredUntil = 0.0;
	/** The finger that came down there hasn't been lifted yet. */
	bool bHeld = false;
	/** Somebody taps there again and again. */
	bool bTappedOn = false;

	bool IsRecent(double Now) const { return bHeld || Now < Time + LongPause; }
	void Close(double Seconds, double HammeredSeconds, double Now)
	{
		if (!IsRecent(Now))
			return;
		ClosedUntil = FMath::Max(ClosedUntil, Now + Seconds);
		HammeredUntil = FMath::Max(HammeredUntil, Now + HammeredSeconds);
	}
	void Delay(double Seconds, double Now)
	{
		Time = FMath::Min(Time + Seconds, Now);
		ClosedUntil += Seconds;
		HammeredUntil += Seconds;
	}
	bool IsNear(const FVector2D& Other) const
	{
		// In a large window the buttons are further apart, and on a fine screen a finger covers more pixels.
		constexpr float Least = 80.0f, Designed = 90.0f;
		return (Place - Other).Size() < FMath::Max(Least, Designed * FWidgetScreen::Get().GetScale());
	}
};
TArray<FRecentTouch> RecentTouches;

/** Fingers slide, so it may have come down elsewhere. */
void LiftFinger(const FVector2D& Place)
{
	FRecentTouch* Lifted = nullptr;
	for (FRecentTouch& Recent : RecentTouches)
	{
		if (Recent.bHeld && (!Lifted || (Recent.Place - Place).Size() < (Lifted->Place - Place).Size()))
			Lifted = &Recent;
	}
	if (Lifted)
		Lifted->bHeld = false;
}
}

FPayingTap::FPayingTap(const FVector2D& InPlace) : Outer(Current), Place(InPlace)
{
	const double Now = FPlatformTime::Seconds();
	Touch(Place, false);
	bRepeated = RecentTouches.ContainsByPredicate(
		[&](const FRecentTouch& Recent) { return Now < Recent.ClosedUntil && Recent.IsNear(Place); });
	Current = this;
}

FPayingTap::~FPayingTap()
{
	Current = Outer;
}

void FPayingTap::Touch(const FVector2D& Place, bool bBegins)
{
	constexpr double Rhythm = 0.2;
	const double Now = FPlatformTime::Seconds();
	RecentTouches.RemoveAll(
		[Now](const FRecentTouch& Recent) { return !Recent.IsRecent(Now) && Now >= Recent.ClosedUntil; });
	if (!bBegins)
		LiftFinger(Place);
	bool bKnown = false;
	for (FRecentTouch& Recent : RecentTouches)
	{
		if (!Recent.IsNear(Place))
			continue;
		const bool bHammers = bBegins && Now < Recent.Time + Rhythm;
		if (bHammers && Now < Recent.ClosedUntil && Now < Recent.HammeredUntil)
			Recent.ClosedUntil = FMath::Max(Recent.ClosedUntil, Now + ShortPause);
		Recent.bTappedOn |= bBegins && !Recent.bHeld;
		Recent.Time = Now;
		Recent.bHeld |= bBegins && !bKnown;
		bKnown = true;
	}
	if (!bKnown)
		RecentTouches.Add({.Place = Place, .Time = Now, .bHeld = bBegins});
}

void FPayingTap::PassFrame()
{
	constexpr double LongestFrame = 0.1;
	static double LastFrame = 0.0;
	const double Now = FPlatformTime::Seconds();
	const double Unseen = Now - std::exchange(LastFrame, Now) - LongestFrame;
	// In plays and tests time passes in leaps.
	if (FClock::IsStopped())
		return;
	for (FRecentTouch& Recent : RecentTouches)
		Recent.Delay(FMath::Max(Unseen, 0.0), Now);
}

void FPayingTap::Note()
{
	constexpr double AsLongAsItTakes = std::numeric_limits<double>::infinity();
	const double Now = FPlatformTime::Seconds();
	for (FRecentTouch& Recent : RecentTouches)
	{
		if (!Current || Recent.IsNear(Current->Place))
			Recent.Close(Current ? ShortPause : LongPause, AsLongAsItTakes, Now);
	}
}

void FPayingTap::NoteView()
{
	constexpr double Attention = 2.0;
	const double Now = FPlatformTime::Seconds();
	for (FRecentTouch& Recent : RecentTouches)
	{
		if (Current && Recent.IsNear(Current->Place))
			Recent.Close(ShortPause, 0.0, Now);
		// What one thumb has opened comes as a surprise to the other one.
		else if (!Current || Recent.bTappedOn)
			Recent.Close(LongPause, Attention, Now);
	}
}
