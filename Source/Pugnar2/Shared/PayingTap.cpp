#include "Shared/PayingTap.h"

#include "Core/Clock.h"

namespace
{
constexpr double Pause = 0.5;

struct FRecentTap
{
	FVector2D Place;
	double Time;
	/** When something changed under this finger; before all times if nothing has. */
	double ChangeTime = -Pause;
};
TArray<FRecentTap> RecentTaps;

bool IsRecent(double Time)
{
	return FPlatformTime::Seconds() - Time < Pause;
}
}

FPayingTap::FPayingTap(const FVector2D& Place)
{
	constexpr float Finger = 80.0f;
	RecentTaps.RemoveAll([](const FRecentTap& Tap) { return !IsRecent(Tap.Time) && !IsRecent(Tap.ChangeTime); });
	bRepeated = RecentTaps.ContainsByPredicate(
		[&Place](const FRecentTap& Tap) { return IsRecent(Tap.ChangeTime) && (Place - Tap.Place).Size() < Finger; });
	if (!bRepeated)
		RecentTaps.Add({Place, FPlatformTime::Seconds()});
}

void FPayingTap::Note()
{
	for (FRecentTap& Tap : RecentTaps)
	{
		if (IsRecent(Tap.Time))
			Tap.ChangeTime = FPlatformTime::Seconds();
	}
}
