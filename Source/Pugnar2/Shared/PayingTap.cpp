#include "Shared/PayingTap.h"

#include "Core/Clock.h"

bool FPayingTap::bNoted = false;

namespace
{
FVector2D LastPlace;
double LastTime = -1.0;
}

FPayingTap::FPayingTap(const FVector2D& InPlace) : Place(InPlace)
{
	constexpr double Pause = 0.5;
	constexpr float Finger = 80.0f;
	const double Since = FPlatformTime::Seconds() - LastTime;
	bRepeated = LastTime >= 0.0 && Since >= 0.0 && Since < Pause && (Place - LastPlace).Size() < Finger;
	bNoted = false;
}

FPayingTap::~FPayingTap()
{
	if (!std::exchange(bNoted, false))
		return;
	LastPlace = Place;
	LastTime = FPlatformTime::Seconds();
}
