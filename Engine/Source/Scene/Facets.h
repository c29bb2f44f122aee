#pragma once

#include "Scene/SceneMesh.h"
#include "Scene/Solid.h"

/** Gives a single solid a surface of its own, for everything that isn't a body: boxes keep their edges. */
class FFacets
{
public:
	/** Light falls on vertices, so none may be further apart than the spacing. */
	FFacets(FSceneMesh& InMesh, float InSpacing) : Mesh(InMesh), Spacing(InSpacing) {}

	void Add(const FSolid& Solid);

private:
	FSceneMesh& Mesh;
	float Spacing;

	void AddBox(const FSolid& Solid);
	void AddBall(const FSolid& Solid);
	void AddLimb(const FSolid& Solid);
	int32 AddVertex(const FSolid& Solid, const FVector& Position, const FVector& Normal);
	/** Joins rows of vertices to squares. */
	void Connect(const FSolid& Solid, int32 First, int32 Columns, int32 Rows);
};
