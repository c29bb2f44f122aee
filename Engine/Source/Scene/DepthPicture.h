#pragma once

#include "Core/Array.h"
#include "Core/Color.h"
#include "Core/IntRect.h"
#include "Platform/TriangleSpans.h"
#include "Scene/EdgeSmoother.h"

class FFloorShadows;
struct FPicture;

/** A corner of a triangle on the screen. */
struct FScreenVertex
{
	float X;
	float Y;
	/** One divided by the distance, which changes evenly over a triangle. */
	float Nearness;
	/** Red, green and blue from 0 to 255. */
	float Color[3];

	FVector2D GetPlace() const { return {X, Y}; }
};

/** A picture in which the nearest surface wins. Rows can be filled by several threads at once. */
class FDepthPicture
{
public:
	/** Only these rows of a picture are kept, the last one excluded. */
	void Reset(const FIntPoint& InSize, int32 InFirstRow, int32 EndRow);
	bool IsEmpty() const { return Size.Y == 0; }

	void ClearRows(int32 First, int32 End, const FColor& Background);
	/** A part of another picture of the same size. */
	void Copy(const FIntRect& Area, const FDepthPicture& Source);
	void FillRows(int32 First, int32 End, const FScreenVertex& A, const FScreenVertex& B, const FScreenVertex& C);
	/**
	 * Darkens a floor where shadows fall. The planes say how near it is at each pixel, and which texel of the shadows
	 * lies there, divided by the distance.
	 */
	void Shade(const FIntRect& Area, const FPlane& Nearness, const FPlane& Across, const FPlane& Along,
		const FFloorShadows& Shadows);
	/** Colours what lies exactly in the triangle as far as the picture is opaque. The places go from 0 to 1. */
	void PrintRows(int32 First, int32 End, const FScreenVertex (&Corners)[3], const FVector2D (&Places)[3],
		const FPicture& Print, const FLinearColor& Color);
	/**
	 * Makes hair of what lies exactly in the triangle. The places are those in the mesh, seen from where the hair
	 * grows; strands have a width, which is negative for curls.
	 */
	void CombRows(
		int32 First, int32 End, const FScreenVertex (&Corners)[3], const FVector (&Places)[3], float StrandWidth);
	/** Every pixel in a part of the target is the mean of a square of this one's, so edges are smooth. */
	void Shrink(const FIntRect& Area, int32 Scale, FPicture& Target) const;
	/** The quicker way to smooth edges of an opaque picture: rows are smoothed once all of them are measured. */
	void BeginSmoothing() { Smoother.Reset(Size); }
	void MeasureRows(int32 First, int32 End);
	void Smooth(const FIntRect& Area, FPicture& Target) const;

private:
	FIntPoint Size;
	/** The first row that is kept. */
	int32 FirstRow = 0;
	/** Pixels a row, so that rows can be filled four at a time. */
	int32 Stride = 0;
	/** Only their room is used: whoever fills rows clears them first, each thread its own. */
	TArray<uint32> Colors;
	TArray<float> Depths;
	FEdgeSmoother Smoother;

	uint32* GetColors(int32 Row) { return Colors.GetData() + (Row - FirstRow) * Stride; }
	const uint32* GetColors(int32 Row) const { return Colors.GetData() + (Row - FirstRow) * Stride; }
	float* GetDepths(int32 Row) { return Depths.GetData() + (Row - FirstRow) * Stride; }
	const float* GetDepths(int32 Row) const { return Depths.GetData() + (Row - FirstRow) * Stride; }
	/** The quick way; false when something in the row is transparent. */
	bool ShrinkOpaqueRow(int32 Row, int32 First, int32 End, FColor* Out) const;
};
