#include "Scene/SceneMesh.h"

float FSceneMorph::GetDistance(int32 Vertex) const
{
	const int32* const Found = std::lower_bound(Vertices.begin(), Vertices.end(), Vertex);
	return Found != Vertices.end() && *Found == Vertex ? Distances[static_cast<int32>(Found - Vertices.begin())] : 0.0f;
}

void FSceneMorph::Add(int32 Vertex, float Distance)
{
	if (Distance == 0.0f)
		return;
	Vertices.Add(Vertex);
	Distances.Add(Distance);
}

FSceneMorph& FSceneMesh::FindOrAddMorph(const FName& Name)
{
	FSceneMorph* Known = Morphs.FindByPredicate([&](const FSceneMorph& Morph) { return Morph.Name == Name; });
	return Known ? *Known : Morphs.Add_GetRef({Name, {}, {}});
}
