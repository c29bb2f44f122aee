#pragma once

#include "Core/Vector.h"
#include "UI/Widgets/WidgetEnums.h"

/** Lets a row and a column share their arithmetic. */
struct FAxis
{
	EOrientation Orientation;

	float Along(const FVector2D& V) const { return Orientation == Orient_Horizontal ? V.X : V.Y; }
	float Across(const FVector2D& V) const { return Orientation == Orient_Horizontal ? V.Y : V.X; }
	FVector2D Make(float Along, float Across) const
	{
		return Orientation == Orient_Horizontal ? FVector2D(Along, Across) : FVector2D(Across, Along);
	}
};
