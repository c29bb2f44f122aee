#pragma once

#include "Core/Map.h"
#include "Scene/SceneMesh.h"
#include "Scene/Solid.h"

/** Colours what lies in a solid. It cuts the mesh there, or the border would show its triangles. */
class FSkinDye
{
public:
	FSkinDye(FSceneMesh& InMesh, const FSolid& InSolid);

	/** What comes before these stays as it is. */
	void Apply(int32 FirstVertex, int32 FirstTriangle);

private:
	FSceneMesh& Mesh;
	const FSolid& Solid;
	/** From each vertex to the border; below 0 in the solid. */
	TArray<float> Distances;
	/** Where an edge is cut there are two vertices: a dyed one, and after it one that isn't. */
	TMap<FIntPoint, int32> Cuts;

	bool IsDyed(int32 Vertex) const { return Distances[Vertex] < 0.0f; }
	void TakeOn(FSceneVertex& Vertex) const;
	void CutTriangle(int32 First);
	int32 CutEdge(int32 From, int32 To);
	static FSceneVertex Mix(const FSceneVertex& From, const FSceneVertex& To, float Share);
	/** Both vertices of a cut swell as its ends do. */
	void MixMorphs(const FIntPoint& Edge, float Share, int32 Dyed);
};
