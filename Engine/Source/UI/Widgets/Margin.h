#pragma once

#include "Core/Vector.h"
#include "Object/ObjectMacros.h"
#include "Margin.generated.h"

/** Distances from the four edges of a box. */
USTRUCT()
struct FMargin
{
	GENERATED_BODY()

	UPROPERTY()
	float Left = 0.0f;
	UPROPERTY()
	float Top = 0.0f;
	UPROPERTY()
	float Right = 0.0f;
	UPROPERTY()
	float Bottom = 0.0f;

	constexpr FMargin() = default;
	constexpr FMargin(float All) : FMargin(All, All) {}
	constexpr FMargin(float Horizontal, float Vertical) : FMargin(Horizontal, Vertical, Horizontal, Vertical) {}
	constexpr FMargin(float InLeft, float InTop, float InRight, float InBottom)
		: Left(InLeft), Top(InTop), Right(InRight), Bottom(InBottom)
	{
	}

	constexpr FVector2D GetTopLeft() const { return {Left, Top}; }
	constexpr FVector2D GetDesiredSize() const { return {Left + Right, Top + Bottom}; }
	constexpr bool operator==(const FMargin&) const = default;
};
