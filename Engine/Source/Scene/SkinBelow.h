#pragma once

#include "Core/Map.h"
#include "Scene/SceneMesh.h"

/** The skin that other things lie on: where it swells, it takes them along. */
class FSkinBelow
{
public:
	explicit FSkinBelow(const FSceneMesh& InMesh) : Mesh(InMesh) {}

	/** A vertex of the mesh that is skin. */
	void Add(int32 Vertex);
	/** The vertex goes the way of the skin below that place, and as far by each of its morphs. */
	void Carry(FSceneMesh& Thing, int32 Vertex, const FVector& Place);

private:
	/** How much a vertex of the skin holds something that lies on it. */
	struct FHold
	{
		int32 Vertex;
		float Share;
	};

	/** By one of the mesh's morphs. */
	struct FMove
	{
		int32 Morph;
		float Distance;
	};

	const FSceneMesh& Mesh;
	/** Seen from the front. */
	TMap<FIntPoint, TArray<int32>> Cells;

	/** Of the vertices that have held something. */
	TMap<int32, TArray<FMove>> Moves;

	static FIntPoint GetCell(const FVector& Place);
	TArray<FHold> Find(const FVector& Place) const;
	const TArray<FMove>& GetMoves(int32 Vertex);
};
