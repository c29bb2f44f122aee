#pragma once

#include "Core/Vector.h"

/** One finger, or the mouse, at one moment. Places are in pixels of the screen. */
struct FPointerEvent
{
	FVector2D ScreenSpacePosition;
	/** Where the finger was at its last event. */
	FVector2D LastScreenSpacePosition;
	/** Whether the widget that gets the event is under the finger, with nothing in front of it. */
	bool bOverWidget = true;
};
