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
	/** Rows can be measured at the same time, and smoothed at the same time once all are measured. */
	void Reset(const FIntPoint& InSize);
	void MeasureRow(int32 Row, const uint32* Colors);
	/** The colours are those of the whole picture, one row every so many pixels. */
	void SmoothRow(int32 Row, const uint32* Colors, int32 Stride, FColor* Out) const;

private:
	FIntPoint Size;
	/** How bright each pixel is. Only the room is used, as all of it is measured. */
	TArray<uint8> Lights;

	/** Which neighbour a pixel on an edge takes something of, and how many parts of 256. */
	int32 FindShare(const uint8* Light, int32 Column, int32 Row, FIntPoint& Neighbour) const;
};
