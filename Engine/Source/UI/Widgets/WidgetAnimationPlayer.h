#pragma once

#include "UI/Widgets/WidgetEnums.h"

/** Where an animation is that runs at some speed, back and forth, once or again and again. */
struct FWidgetAnimationPlayer
{
	float Length = 0.0f;
	float Speed = 1.0f;
	EUMGSequencePlayMode::Type Mode = EUMGSequencePlayMode::Forward;
	/** 0 goes on for ever. */
	int32 LoopsToPlay = 1;

	int32 LoopsPlayed = 0;
	float Time = 0.0f;
	bool bForward = true;
	/** The next step begins another loop. */
	bool bAtEnd = false;

	/** The time is counted from the end at which this mode begins. */
	void Start(float StartAtTime);
	/** Goes on to the end of the loop at most, and returns what is left of the time, so that nobody misses an end. */
	float Advance(float DeltaTime);
	bool IsFinished() const { return LoopsToPlay > 0 && LoopsPlayed >= LoopsToPlay; }
};
