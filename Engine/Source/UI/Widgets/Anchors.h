#pragma once

#include "UI/Widgets/Margin.h"
#include "Anchors.generated.h"

/** The part of a canvas panel that a child holds on to, in fractions of the panel. */
USTRUCT()
struct FAnchors
{
	GENERATED_BODY()

	UPROPERTY()
	FVector2D Minimum;
	UPROPERTY()
	FVector2D Maximum;

	constexpr FAnchors() = default;
	constexpr FAnchors(float Both) : FAnchors(Both, Both) {}
	constexpr FAnchors(float X, float Y) : Minimum(X, Y), Maximum(X, Y) {}
	constexpr FAnchors(float MinX, float MinY, float MaxX, float MaxY) : Minimum(MinX, MinY), Maximum(MaxX, MaxY) {}

	constexpr bool IsStretchedHorizontal() const { return Minimum.X != Maximum.X; }
	constexpr bool IsStretchedVertical() const { return Minimum.Y != Maximum.Y; }
	constexpr bool operator==(const FAnchors&) const = default;
};

/**
 * The place of a child on a canvas panel. In a direction in which the anchors are apart, the offsets are distances from
 * both of them. Otherwise Left and Top are a position, and Right and Bottom a size.
 */
USTRUCT()
struct FAnchorData
{
	GENERATED_BODY()

	UPROPERTY()
	FMargin Offsets{0.0f, 0.0f, 100.0f, 30.0f};
	UPROPERTY()
	FAnchors Anchors;
	/** Which point of the child stands at the position: (0.5, 0.5) is its middle. */
	UPROPERTY()
	FVector2D Alignment;
};
