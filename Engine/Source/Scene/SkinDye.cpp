/*
 * Gives the element of a solid to the part of a mesh inside it. All vertices are measured first;
 * then each triangle that crosses the border is cut in three, and at last the old vertices inside
 * are dyed. A cut leaves two vertices at one place, one for each side, so that the colour ends
 * sharply there.
 */
#include "Scene/SkinDye.h"

#include "Scene/Sculptor.h"

FSkinDye::FSkinDye(FSceneMesh& InMesh, const FSolid& InSolid) : Mesh(InMesh), Solid(InSolid)
{
	for (const FSceneVertex& Vertex : Mesh.Vertices)
		Distances.Add(Solid.GetDistance(Vertex.Position));
}

void FSkinDye::Apply(int32 FirstVertex, int32 FirstTriangle)
{
	// End is taken before the first cut. The triangles that a cut appends lie on one side already
	// and need no visit.
	for (int32 First = FirstTriangle, End = Mesh.Triangles.Num(); First < End; First += 3)
		CutTriangle(First);
	// Distances covers only the vertices from before the cuts; CutEdge has already given the new
	// ones their elements.
	for (int32 Vertex = FirstVertex; Vertex < Distances.Num(); ++Vertex)
	{
		if (IsDyed(Vertex))
			TakeOn(Mesh.Vertices[Vertex]);
	}
}

void FSkinDye::TakeOn(FSceneVertex& Vertex) const
{
	Vertex.Element = Vertex.OtherElement = Solid.Element;
	Vertex.OtherShare = 0.0f;
}

void FSkinDye::CutTriangle(int32 First)
{
	const int32 Corners[] = {Mesh.Triangles[First], Mesh.Triangles[First + 1], Mesh.Triangles[First + 2]};
	const bool bDyed[] = {IsDyed(Corners[0]), IsDyed(Corners[1]), IsDyed(Corners[2])};
	if (bDyed[0] == bDyed[1] && bDyed[1] == bDyed[2])
		return;
	// The corner that is alone on its side keeps a triangle; two more fill the rest.
	const int32 Alone = bDyed[1] == bDyed[2] ? 0 : bDyed[0] == bDyed[2] ? 1 : 2;
	const int32 Tip = Corners[Alone], Next = Corners[(Alone + 1) % 3], Last = Corners[(Alone + 2) % 3];
	const int32 ToNext = CutEdge(Tip, Next), ToLast = CutEdge(Tip, Last);
	// An offset into the pair that CutEdge returns: 0 for the dyed vertex, 1 for the plain one.
	const int32 Own = bDyed[Alone] ? 0 : 1, Rest = 1 - Own;
	Mesh.Triangles[First] = Tip;
	Mesh.Triangles[First + 1] = ToNext + Own;
	Mesh.Triangles[First + 2] = ToLast + Own;
	Mesh.Triangles.Append({ToNext + Rest, Next, Last, ToNext + Rest, Last, ToLast + Rest});
}

int32 FSkinDye::CutEdge(int32 From, int32 To)
{
	// Sorted ends give both triangles beside an edge the same key, so they share one cut.
	const FIntPoint Edge(FMath::Min(From, To), FMath::Max(From, To));
	if (const int32* Known = Cuts.Find(Edge))
		return *Known;
	const FVector Start = Mesh.Vertices[Edge.X].Position, Way = Mesh.Vertices[Edge.Y].Position - Start;
	// Beside a round border distances don't change evenly.
	float Share = 0.5f;
	// Halves its way to the border, going on while it is still on the side of Edge.X. With the
	// border at 0.7 it tries 0.5, 0.75, 0.625, 0.6875.
	for (float Step = 0.25f; Step > 0.002f; Step *= 0.5f)
		Share += (Solid.GetDistance(Start + Way * Share) < 0.0f) == IsDyed(Edge.X) ? Step : -Step;
	FSceneVertex Vertex = Mix(Mesh.Vertices[Edge.X], Mesh.Vertices[Edge.Y], Share);
	const FSceneVertex& Plain = Mesh.Vertices[IsDyed(Edge.X) ? Edge.Y : Edge.X];
	Vertex.Element = Plain.Element;
	Vertex.OtherElement = Plain.OtherElement;
	Vertex.OtherShare = Plain.OtherShare;
	// Adding may move the vertices in memory, so nothing may be read through Plain from here on.
	const int32 Dyed = Mesh.Vertices.Add(Vertex);
	TakeOn(Mesh.Vertices[Dyed]);
	Mesh.Vertices.Add(Vertex);
	MixMorphs(Edge, Share, Dyed);
	return Cuts.Add(Edge, Dyed);
}

FSceneVertex FSkinDye::Mix(const FSceneVertex& From, const FSceneVertex& To, float Share)
{
	FSceneVertex Vertex;
	Vertex.Position = From.Position + (To.Position - From.Position) * Share;
	Vertex.Normal = (From.Normal + (To.Normal - From.Normal) * Share).GetSafeNormal();
	Vertex.Way = (From.Way + (To.Way - From.Way) * Share).GetSafeNormal();
	Vertex.Openness = FMath::Lerp(From.Openness, To.Openness, Share);
	float Weights[256] = {};
	for (int32 Slot = 0; Slot < FSceneVertex::MaxBones; ++Slot)
	{
		Weights[From.Bones[Slot]] += From.Shares[Slot] * (1.0f - Share);
		Weights[To.Bones[Slot]] += To.Shares[Slot] * Share;
	}
	FSculptor::HangOnHeaviest(Weights, Vertex);
	return Vertex;
}

void FSkinDye::MixMorphs(const FIntPoint& Edge, float Share, int32 Dyed)
{
	for (FSceneMorph& Morph : Mesh.Morphs)
	{
		const float Distance = FMath::Lerp(Morph.GetDistance(Edge.X), Morph.GetDistance(Edge.Y), Share);
		Morph.Add(Dyed, Distance);
		Morph.Add(Dyed + 1, Distance);
	}
}
