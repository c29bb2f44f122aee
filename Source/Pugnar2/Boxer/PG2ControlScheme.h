#pragma once

#include "Core/CoreTypes.h"

/** The ways of playing with fingers, as the profile has them. The options offer the first three. */
namespace EControlScheme
{
enum Type : uint8
{
	/** Two fingers block; long swipes to the side step aside. */
	Classic,
	/** The whole screen is one zone, and a stick moves the boxer. */
	OneZone,
	/** Buttons on the screen block and dodge. */
	Buttons,
	ParrySwipe,
	Stick,
	SliderOnly,
	Count,
	/** Has no gestures, and the keys of whoever tests. */
	Development = 255
};
}
