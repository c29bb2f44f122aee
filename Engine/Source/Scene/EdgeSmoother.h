#pragma once

#include "Core/Array.h"
#include "Core/Color.h"
#include "Core/Vector.h"

/**
 * Blends the steps of slanted edges after a picture was painted. That is nearly as good as several samples a pixel, and
 * takes a tenth of their time.
 */
class FEdgeSmoother
{
public:
	/** How far from a pixel its edge is looked at. */
	static constexpr int32 Reach = 10;

	/** Rows can be measured at the same time, and smoothed at the same time once all are measured. */
	void Reset(const FIntPoint& InSize);
	void MeasureRow(int32 Row, const uint32* Colors);
	/** Up to the end, excluded. The colours are those of the whole picture, one row every so many pixels. */
	void SmoothRow(int32 Row, int32 Start, int32 End, const uint32* Colors, int32 Stride, FColor* Out) const;

private:
	FIntPoint Size;
	/** How bright each pixel is. Only the room is used, as all of it is measured. */
	TArray<uint8> Lights;

	/** Which neighbour a pixel on an edge takes something of, and how many parts of 256. */
	int32 FindShare(const uint8* Light, int32 Column, int32 Row, FIntPoint& Neighbour) const;
};
