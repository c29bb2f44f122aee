#pragma once

#include "Scene/SceneFrame.h"

/**
 * The light on a level floor, seen from above. That is all that shadows fall on here, so they needn't be looked for
 * from the camera, which would take as long as the rest of the picture.
 */
class FFloorShadows
{
public:
	static constexpr int32 MostLamps = 3;

	/** Vertices of one thing. */
	struct FRange
	{
		int32 First;
		int32 Count;
	};

	/** For items with so many vertices. */
	void Reset(const FSceneFrame& Frame, int32 VertexCount);
	int32 GetLampCount() const { return Lamps.Num(); }
	/** Finds where the shadow of a vertex falls. */
	void Throw(int32 Vertex, const FVector& Place);
	/** Once the vertices of all that casts shadows are thrown. */
	void Measure(const TArray<FRange>& Casters);
	/** Darkens what lies behind something. Lamps can be done at the same time. */
	void Cover(int32 Lamp, const FRange& Caster, const TArray<int32>& Triangles);
	/** Once all lamps are done. */
	void Blend();

	bool IsEmpty() const { return Lamps.IsEmpty() || High.X < Low.X; }
	/** The texel at a place is this times its distance from the first one. */
	float GetScale() const { return Scale; }
	const FVector2D& GetFirstPlace() const { return Low; }
	/** Between the four nearest texels, from 0 to 255. */
	uint32 GetLight(float X, float Y) const;

private:
	/** Texels to each side. */
	static constexpr int32 Side = 256;

	struct FLamp
	{
		const FSceneLight* Light;
		TArray<FVector2D> Fallen;
		TArray<uint8> Covered;
	};

	float FloorHeight = 0.0f;
	TArray<FLamp> Lamps;
	FVector2D Low;
	FVector2D High;
	float Scale = 0.0f;
	TArray<uint8> Light;
};
