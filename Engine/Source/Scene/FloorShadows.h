#pragma once

#include "Platform/TriangleSpans.h"
#include "Scene/SceneFrame.h"

/**
 * The light on a level floor, seen from above. That is all that shadows fall on here, so they needn't be looked for
 * from the camera, which would take as long as the rest of the picture.
 */
class FFloorShadows
{
public:
	static constexpr int32 MostLamps = 3;
	/** Texels to each side. */
	static constexpr int32 Side = 256;
	/** A lamp's shadow is cast on so many sheets, by a thread each. Light has to come through all of them. */
	static constexpr int32 SheetCount = 4;

	/** Vertices of one thing. */
	struct FRange
	{
		int32 First;
		int32 Count;
	};

	/** A part of the floor. */
	struct FArea
	{
		FVector2D Low{MAX_FLT, MAX_FLT};
		FVector2D High{-MAX_FLT, -MAX_FLT};

		bool IsEmpty() const { return High.X < Low.X; }
		void Include(const FArea& Other);
	};

	/** For items with so many vertices. */
	void Reset(const FSceneFrame& Frame, int32 VertexCount);
	int32 GetLampCount() const { return Lamps.Num(); }
	const FSceneLight& GetLamp(int32 Lamp) const { return *Lamps.GetData()[Lamp].Light; }
	/** Finds where the shadow of a vertex falls. */
	void Throw(int32 Vertex, const FVector& Place);
	/** Once the vertices of all that casts shadows are thrown. Lamps can be done at the same time. */
	void Measure(int32 Lamp, const TArray<FRange>& Casters);
	/** Once all lamps are measured. Nobody sees the floor where the plane is negative. */
	void Unroll(const FPlane& InSeen);
	/** Where a lamp's shadows lie, with their soft edges. */
	const FArea& GetArea(int32 Lamp) const { return Lamps.GetData()[Lamp].Area; }
	/** Darkens what lies behind triangles. Sheets can be done at the same time. */
	void Cover(int32 Lamp, int32 Sheet, int32 FirstVertex, const int32* Corners, int32 CornerCount);
	/** Once all sheets are done. Others still light what a lamp doesn't reach: so much is left there, of 256. */
	void Blend(const TArray<int32>& LeftLight);

	bool IsEmpty() const { return Area.IsEmpty(); }
	/** The texel at a place is this times its distance from the first one. */
	float GetScale() const { return Scale; }
	const FVector2D& GetFirstPlace() const { return Area.Low; }
	/** Between the four nearest texels, from 0 to 255. The place must lie between the first and the last one. */
	uint32 GetLight(float X, float Y) const
	{
		const uint32 Column = static_cast<uint32>(X), Row = static_cast<uint32>(Y);
		const uint8* Upper = Light.GetData() + Row * Side + Column;
		const uint8* Lower = Upper + Side;
		// Most of the floor lies in the light.
		if ((Upper[0] & Upper[1] & Lower[0] & Lower[1]) == 255)
			return 255;
		const uint32 Right = static_cast<uint32>((X - Column) * 16.0f), Down = static_cast<uint32>((Y - Row) * 16.0f);
		return ((Upper[0] * (16 - Right) + Upper[1] * Right) * (16 - Down)
				   + (Lower[0] * (16 - Right) + Lower[1] * Right) * Down)
			/ 256;
	}

private:
	struct FLamp
	{
		const FSceneLight* Light;
		TArray<FVector2D> Fallen;
		FArea Area;
		TArray<uint8> Covered;
	};

	float FloorHeight = 0.0f;
	TArray<FLamp> Lamps;
	/** Of all lamps. */
	FArea Area;
	float Scale = 0.0f;
	FPlane Seen;
	TArray<uint8> Light;
};
