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
/** So much later he has rested, too. Whoever taps calmly every half second doesn't stop to look. */
constexpr double Rest = 0.4;

/** At one place, each soon after the last one. All of them are meant for what was there when they began. */
struct FTaps
{
	FVector2D Place;
	/** Since then nobody has rested there, though he may have paused. */
	double Start;
	/** Unless another one comes before. */
	double End;
	/** Something else is there now. By then also those who tap on have seen it. */
	double SeenFrom = 0.0;
	/** The finger that came down there hasn't been lifted yet. */
	bool bHeld = false;

	bool IsOver(double Now, double Since = 0.0) const { return !bHeld && Now >= End + Since; }
	bool IsNear(const FVector2D& Other) const
	{
		// In a large window the buttons are further apart, and on a fine screen a finger covers more pixels.
		constexpr float Least = 80.0f, Designed = 90.0f;
		return (Place - Other).Size() < FMath::Max(Least, Designed * FWidgetScreen::Get().GetScale());
	}
};
TArray<FTaps> AllTaps;

/** Forgets the taps that are over, and tells what time it is. */
double PassTime()
{
	// While a long frame lasts, nobody sees what has changed.
	constexpr double LongestFrame = 0.1;
	static double Seen = 0.0, LastLook = 0.0;
	const double Now = FPlatformTime::Seconds(), Passed = Now - std::exchange(LastLook, Now);
	// In plays and tests time passes in leaps.
	Seen += FClock::IsStopped() ? Passed : FMath::Min(Passed, LongestFrame);
	AllTaps.RemoveAll([](const FTaps& Taps) { return Taps.IsOver(Seen, Rest); });
	return Seen;
}

/** Fingers slide, so it may have come down elsewhere. */
void LiftFinger(const FVector2D& Place)
{
	const auto GetWay = [&](const FTaps& Taps) { return Taps.bHeld ? (Taps.Place - Place).Size() : MAX_FLT; };
	const auto Nearest = std::ranges::min_element(AllTaps, {}, GetWay);
	if (Nearest != AllTaps.end())
		Nearest->bHeld = false;
}
}

FPayingTap::FPayingTap(const FVector2D& InPlace) : Outer(Current), Place(InPlace), bRepeated(!Touch(Place, false))
{
	Current = this;
}

FPayingTap::~FPayingTap()
{
	Current = Outer;
}

bool FPayingTap::Touch(const FVector2D& Place, bool bBegins)
{
	if (!bBegins)
		LiftFinger(Place);
	const double Now = PassTime();
	double Start = Now;
	bool bKnown = false, bSeen = true;
	for (FTaps& Taps : AllTaps)
	{
		if (!Taps.IsNear(Place))
			continue;
		Start = FMath::Min(Start, Taps.Start);
		if (Taps.IsOver(Now))
			continue;
		const bool bSeenThere = Now >= Taps.SeenFrom;
		if (!bBegins)
			Taps.End = FMath::Max(Taps.End, Now + (bSeenThere ? LongPause : ShortPause));
		Taps.bHeld |= bBegins && !bKnown;
		bKnown = true;
		bSeen &= bSeenThere;
	}
	if (!bKnown)
		AllTaps.Add({.Place = Place, .Start = Start, .End = Now + LongPause, .bHeld = bBegins});
	return bSeen;
}

void FPayingTap::PassFrame()
{
	PassTime();
}

double FPayingTap::GetTime()
{
	return PassTime();
}

bool FPayingTap::IsMeantFor(double ShownTime)
{
	constexpr double FirstLook = 1.0;
	const auto IsOlder = [&](const FTaps& Taps) { return Taps.Start <= ShownTime && Taps.IsNear(Current->Place); };
	return !Current || (PassTime() >= ShownTime + FirstLook && !AllTaps.ContainsByPredicate(IsOlder));
}

void FPayingTap::Note()
{
	constexpr double Never = std::numeric_limits<double>::infinity();
	// What one thumb buys changes nothing under the other one.
	Change(Never, Current ? 0.0 : Never);
}

void FPayingTap::NoteView()
{
	constexpr double Attention = 2.0;
	Change(ShortPause, Attention);
}

void FPayingTap::Change(double OwnSeconds, double Seconds)
{
	const double Now = PassTime();
	for (FTaps& Taps : AllTaps)
	{
		if (Taps.IsOver(Now))
			continue;
		const bool bOwn = Current && Taps.IsNear(Current->Place);
		if (Now >= Taps.SeenFrom && (bOwn || !Current))
			Taps.End = Now + (bOwn ? ShortPause : LongPause);
		Taps.SeenFrom = FMath::Max(Taps.SeenFrom, Now + (bOwn ? OwnSeconds : Seconds));
	}
}
