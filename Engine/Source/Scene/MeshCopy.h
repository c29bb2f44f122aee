#pragma once

#include "Scene/SceneMesh.h"

/** A mesh in the card's memory. */
class FMeshCopy : FNoncopyable
{
public:
	/** A part of the triangles, which lie close together. */
	struct FPart
	{
		FVector Centre;
		float Radius;
		int32 First;
		int32 Count;
	};

	explicit FMeshCopy(const FSceneMesh& InMesh);

	/** Draws its triangles from now on, with every vertex moved along its way; nothing for the mesh as it was made. */
	void Use(const TArray<float>& Swelling);
	void DrawAll() const { DrawTriangles(Whole); }
	/** Only parts that pass. */
	void DrawParts(TFunctionRef<bool(const FPart&)> IsSeen) const;
	void DrawPrint(int32 Print) const;

	/** Around the whole mesh as it was made. */
	const FVector& GetCentre() const { return Centre; }
	float GetRadius() const { return Radius; }
	bool HasBones() const { return Mesh.Bones.Num() > 1; }

private:
	struct FRange
	{
		int32 First;
		int32 Count;
	};
	struct FPrint
	{
		/** Where every vertex lies in the picture. */
		uint32 Places;
		FRange Triangles;
	};
	/** A buffer for a swelling that somebody has. */
	struct FShape
	{
		TArray<float> Swelling;
		uint32 Buffer;
	};

	const FSceneMesh& Mesh;
	uint32 Layout = 0;
	FVector Centre;
	float Radius = 0.0f;
	/** Where a vertex of the mesh is in the buffer. */
	TArray<int32> Order;
	FRange Whole;
	TArray<FPart> Parts;
	TArray<FPrint> Prints;
	TArray<FShape> Shapes;

	TArray<int32> SortTriangles();
	void UploadVertices();
	void MeasureParts(const TArray<int32>& Triangles);
	void AddPrints(TArray<int32>& Triangles);
	uint32 FindShape(const TArray<float>& Swelling);
	static void DrawTriangles(const FRange& Range);
};
