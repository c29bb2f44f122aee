#include "Cameras/PG2CameraSpring.h"

void FPG2CameraSpring::Tick(float DeltaTime)
{
	// Long frames would make it swing ever wider.
	constexpr float LongestFrame = 0.05f;
	const float Time = FMath::Min(DeltaTime, LongestFrame);
	Velocity += (Force - Position * Stiffness - Velocity * Friction) * Time;
	Position += Velocity * Time;
	const auto Limit = [](float& Value, float Max)
	{
		if (Max > 0.0f)
			Value = FMath::Clamp(Value, -Max, Max);
	};
	Limit(Position.X, MaxPosition.X);
	Limit(Position.Y, MaxPosition.Y);
	Limit(Position.Z, MaxPosition.Z);
}
