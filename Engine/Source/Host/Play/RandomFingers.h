#pragma once

#include "Core/Input.h"
#include "Core/Math.h"
#include "Core/Vector.h"

/** Taps, drags and presses keys without any sense, as small children do. Its luck is that of the game's seed. */
class FRandomFingers
{
public:
	explicit FRandomFingers(int32 InDeeds) : DeedsLeft(InDeeds), Luck(FMath::Rand()) {}

	/** Before every frame. False once everything is done. */
	bool Tick();

private:
	enum class EDeed : uint8
	{
		Rest,
		Tap,
		Drag,
		Key
	};

	int32 DeedsLeft;
	FRandomStream Luck;
	EDeed Deed = EDeed::Rest;
	int32 FramesLeft = 0;
	FKey Key;
	FVector2D Place;
	FVector2D Step;

	void Begin();
	void GoOn();
	FVector2D PickPlace();
};
