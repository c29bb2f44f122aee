/*
 * Lets things that lie on a skin move with it. Add files the skin's vertices in a grid over X and
 * Z; each Carry looks up the close ones there, weighs them by distance and gives their mixed way
 * and morphs to a vertex of the thing. The morphs of a skin vertex are looked up once and kept, so
 * they must be complete before it first holds something.
 */
#include "Scene/SkinBelow.h"

namespace
{
constexpr float CellSize = 3.0f;

/** Skin that is this much further away than the nearest holds nothing. What lies loosely is held by more of it. */
float GetReach(float Nearest)
{
	return 2.0f + FMath::Min(Nearest, 2.0f);
}
}

FIntPoint FSkinBelow::GetCell(const FVector& Place)
{
	return {FMath::FloorToInt(Place.X / CellSize), FMath::FloorToInt(Place.Z / CellSize)};
}

void FSkinBelow::Add(int32 Vertex)
{
	Cells.FindOrAdd(GetCell(Mesh.Vertices[Vertex].Position)).Add(Vertex);
}

TArray<FSkinBelow::FHold> FSkinBelow::Find(const FVector& Place) const
{
	TArray<FHold> Holds;
	float Nearest = MAX_FLT;
	const FIntPoint Middle = GetCell(Place);
	const auto Look = [&](const FIntPoint& Cell)
	{
		const TArray<int32>* Vertices = Cells.Find(Cell);
		for (int32 Index = 0; Vertices && Index < Vertices->Num(); ++Index)
		{
			const float Distance = FVector::Dist(Place, Mesh.Vertices[(*Vertices)[Index]].Position);
			Nearest = FMath::Min(Nearest, Distance);
			Holds.Add({(*Vertices)[Index], Distance});
		}
	};
	// In growing squares, as long as the next one isn't too far away.
	for (int32 Ring = 0; !Cells.IsEmpty() && (Ring - 1) * CellSize < Nearest + GetReach(Nearest); ++Ring)
	{
		for (int32 Side = -Ring; Side <= Ring; ++Side)
		{
			// The two outer columns are walked whole, those between only at both ends: ring 2
			// takes 5 + 2 + 2 + 2 + 5 = 16 cells.
			const int32 Step = FMath::Abs(Side) == Ring ? 1 : 2 * Ring;
			for (int32 Up = -Ring; Up <= Ring; Up += Step)
				Look({Middle.X + Side, Middle.Y + Up});
		}
	}

	const float Reach = GetReach(Nearest);
	Holds.RemoveAll([&](const FHold& Hold) { return Hold.Share >= Nearest + Reach; });
	float Sum = 0.0f;
	// Until here Share held a distance. The nearest now gets 1, so Sum can't be 0; with 1 as the
	// nearest and a reach of 3, a distance of 2.5 gets 0.5.
	for (FHold& Hold : Holds)
		Sum += Hold.Share = 1.0f - (Hold.Share - Nearest) / Reach;
	for (FHold& Hold : Holds)
		Hold.Share /= Sum;
	return Holds;
}

const TArray<FSkinBelow::FMove>& FSkinBelow::GetMoves(int32 Vertex)
{
	if (const TArray<FMove>* Known = Moves.Find(Vertex))
		return *Known;
	TArray<FMove>& New = Moves.Add(Vertex);
	for (int32 Morph = 0; Morph < Mesh.Morphs.Num(); ++Morph)
	{
		if (const float Distance = Mesh.Morphs[Morph].GetDistance(Vertex); Distance != 0.0f)
			New.Add({Morph, Distance});
	}
	return New;
}

void FSkinBelow::Carry(FSceneMesh& Thing, int32 Vertex, const FVector& Place)
{
	FVector Way;
	TArray<float> Distances;
	Distances.Init(0.0f, Mesh.Morphs.Num());
	for (const FHold& Hold : Find(Place))
	{
		Way += Mesh.Vertices[Hold.Vertex].Way * Hold.Share;
		for (const FMove& Move : GetMoves(Hold.Vertex))
			Distances[Move.Morph] += Move.Distance * Hold.Share;
	}
	Thing.Vertices[Vertex].Way = Way.GetSafeNormal();
	for (int32 Morph = 0; Morph < Distances.Num(); ++Morph)
	{
		if (Distances[Morph] != 0.0f)
			Thing.FindOrAddMorph(Mesh.Morphs[Morph].Name).Add(Vertex, Distances[Morph]);
	}
}
