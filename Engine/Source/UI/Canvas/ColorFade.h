#pragma once

#include "Core/Color.h"

/** A colour, or two of which the upper one goes over into the lower one. */
struct FColorFade
{
	FLinearColor Top;
	FLinearColor Bottom;

	FColorFade(const FLinearColor& Color) : Top(Color), Bottom(Color) {}
	FColorFade(const FLinearColor& InTop, const FLinearColor& InBottom) : Top(InTop), Bottom(InBottom) {}

	/** From 0 at the top to 1. */
	FLinearColor At(float Share) const { return FMath::Lerp(Top, Bottom, FMath::Clamp(Share, 0.0f, 1.0f)); }
	FColorFade operator*(const FLinearColor& Color) const { return {Top * Color, Bottom * Color}; }
};
