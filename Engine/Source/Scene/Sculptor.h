#pragma once

#include "Scene/SceneMesh.h"
#include "Scene/Solid.h"

/** Puts one smooth skin around solids that grow into each other. */
class FSculptor
{
public:
	/** A smaller cell shows more, and costs more triangles. */
	FSculptor(const TArray<FSolid>& InSolids, float InCell);

	void Build(FSceneMesh& Mesh);
	/** Leaves a vertex to the few bones that matter most. They are used up in the list, which has one weight a bone. */
	static void HangOnHeaviest(float (&Weights)[256], FSceneVertex& Vertex);

private:
	static constexpr int32 Corners = 8;

	const TArray<FSolid>& Solids;
	float Cell;
	FVector Origin;
	int32 Size[3] = {};
	/** One distance for every crossing of the grid. */
	TArray<float> Distances;
	/** The vertex in a cell, or INDEX_NONE. */
	TArray<int32> CellVertices;

	int32 GetIndex(int32 X, int32 Y, int32 Z) const { return (Z * Size[1] + Y) * Size[0] + X; }
	FVector GetPlace(int32 X, int32 Y, int32 Z) const
	{
		return Origin + FVector(static_cast<float>(X), static_cast<float>(Y), static_cast<float>(Z)) * Cell;
	}
	static float Measure(const TArray<const FSolid*>& Near, const FVector& Point);
	TArray<const FSolid*> FindNear(const FVector& Point, float Radius) const;

	void MeasureGrid();
	void MeasureBlock(int32 X, int32 Y, int32 Z);
	void PlaceVertices(FSceneMesh& Mesh);
	bool FindCrossing(int32 X, int32 Y, int32 Z, FVector& Out) const;
	FSceneVertex MakeVertex(const FVector& Guess) const;
	static FVector GetNormal(const TArray<const FSolid*>& Near, const FVector& Point, float Step);
	static void ChooseElement(const TArray<const FSolid*>& Near, FSceneVertex& Vertex);
	static void ChooseBones(const TArray<const FSolid*>& Near, FSceneVertex& Vertex);
	void ConnectVertices(FSceneMesh& Mesh) const;
	/** Skin on both sides of a crease would swell through each other. */
	static void EvenOutWays(FSceneMesh& Mesh, int32 FirstVertex, int32 FirstTriangle);
};
