#pragma once

#include "Core/Transform2D.h"

/** Where a widget is: a box in the widget's own units, and how that box lies on the screen. */
struct FGeometry
{
	FVector2D Size;
	/** How many pixels a unit is, leaving render transforms aside. */
	float Scale = 1.0f;
	FTransform2D ToScreen;

	/** A box inside this one. The scale tells how many units here one of its own is. */
	FGeometry MakeChild(
		const FVector2D& ChildSize, const FVector2D& Offset, const FVector2D& ChildScale = FVector2D::UnitVector) const;

	const FVector2D& GetLocalSize() const { return Size; }
	FVector2D GetAbsoluteSize() const { return ToScreen.TransformVector(Size); }
	FVector2D GetAbsolutePosition() const { return LocalToAbsolute(FVector2D::ZeroVector); }
	/** The place that is so many times the size away from the upper left corner. */
	FVector2D GetAbsolutePositionAtCoordinates(const FVector2D& Fraction) const
	{
		return LocalToAbsolute(Size * Fraction);
	}
	const FTransform2D& GetAccumulatedRenderTransform() const { return ToScreen; }

	FVector2D LocalToAbsolute(const FVector2D& Local) const { return ToScreen.TransformPoint(Local); }
	FVector2D AbsoluteToLocal(const FVector2D& Absolute) const { return ToScreen.Inverse().TransformPoint(Absolute); }
	bool IsUnderLocation(const FVector2D& Absolute) const;
};
