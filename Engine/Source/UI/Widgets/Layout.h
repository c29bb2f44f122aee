#pragma once

#include "UI/Widgets/Anchors.h"
#include "UI/Widgets/WidgetEnums.h"

/** A place inside a panel, in the panel's units. */
struct FLayoutArea
{
	FVector2D Position;
	FVector2D Size;

	bool operator==(const FLayoutArea&) const = default;
};

/** One of several that share the length of a box. */
struct FLengthShare
{
	/** What it takes in any case. */
	float Fixed = 0.0f;
	/** Its part of what the others leave, in proportion to their weights. */
	float Weight = 0.0f;
	/** Takes less where there isn't enough for all. */
	bool bYields = false;

	float Start = 0.0f;
	float Length = 0.0f;
};

void ShareLength(float Total, TArray<FLengthShare>& Shares);

FLayoutArea AlignInSlot(const FLayoutArea& Slot, const FMargin& Padding, EHorizontalAlignment Horizontal,
	EVerticalAlignment Vertical, const FVector2D& DesiredSize);

/** Where a child of that size goes on a canvas panel. */
FLayoutArea PlaceOnCanvas(const FAnchorData& Layout, const FVector2D& ChildSize, const FVector2D& PanelSize);
/** How large a canvas panel must be to show that child whole. */
FVector2D GetCanvasSizeFor(const FAnchorData& Layout, const FVector2D& ChildSize);

/** How many times its own size the content of a scale box is drawn. */
FVector2D GetStretchScale(
	EStretch::Type Stretch, EStretchDirection::Type Direction, const FVector2D& ContentSize, const FVector2D& BoxSize);
