#pragma once

#include "CoreMinimal.h"

/** A weight on a spring: what pushes it moves it away from its middle, and it comes back by itself. */
struct FPG2CameraSpring
{
	FVector Position;
	FVector Velocity;
	FVector Force;
	float Stiffness = 90.0f;
	float Friction = 14.0f;
	/** How far it may go; 0 is no limit. */
	FVector MaxPosition;

	void Tick(float DeltaTime);
};
