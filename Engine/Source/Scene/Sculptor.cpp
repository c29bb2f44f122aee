#include "Scene/Sculptor.h"

#include "Core/ShareOut.h"
#include "Scene/SkinDye.h"

namespace
{
constexpr int32 BlockSize = 8;
/** Centimetres over which one bone's influence goes over into the next one's. */
constexpr float BoneSoftness = 2.2f;
/** The same for colours. Wider than a cell, or their border would show the cells. */
constexpr float ColorSoftness = 1.6f;
/** What moves a vertex less than this isn't worth the work. */
constexpr float LeastShare = 0.03f;
/** How many triangles away a vertex looks for the way by which it swells. */
constexpr int32 WayReach = 4;
/** How far around a vertex its folds darken it. */
constexpr float FoldReach = 11.0f;

/** Joins two distances; closer than the blend they flow into each other. */
float Join(float A, float B, float Blend)
{
	const float Share = FMath::Max(Blend - FMath::Abs(A - B), 0.0f) / FMath::Max(Blend, KINDA_SMALL_NUMBER);
	return FMath::Min(A, B) - Share * Share * Blend * 0.25f;
}
}

FSculptor::FSculptor(const TArray<FSolid>& InSolids, float InCell) : Solids(InSolids), Cell(InCell)
{
	FVector Low(BIG_NUMBER), High(-BIG_NUMBER);
	for (const FSolid& Solid : Solids)
	{
		if (!Solid.HasSkin())
			continue;
		const FVector Centre = Solid.GetCentre();
		const float Reach = Solid.GetReach() + Solid.Blend * 0.5f;
		Low = {FMath::Min(Low.X, Centre.X - Reach), FMath::Min(Low.Y, Centre.Y - Reach),
			FMath::Min(Low.Z, Centre.Z - Reach)};
		High = {FMath::Max(High.X, Centre.X + Reach), FMath::Max(High.Y, Centre.Y + Reach),
			FMath::Max(High.Z, Centre.Z + Reach)};
	}
	Origin = Low - FVector(Cell);
	const FVector Extent = High - Low;
	const float Extents[] = {Extent.X, Extent.Y, Extent.Z};
	for (int32 Axis = 0; Axis < 3; ++Axis)
		Size[Axis] = FMath::Clamp(FMath::CeilToInt(Extents[Axis] / Cell) + 3, 0, 400);
}

void FSculptor::Build(FSceneMesh& Mesh)
{
	if (Solids.IsEmpty())
		return;
	const int32 FirstVertex = Mesh.Vertices.Num(), FirstTriangle = Mesh.Triangles.Num();
	MeasureGrid();
	PlaceVertices(Mesh);
	ConnectVertices(Mesh);
	EvenOutWays(Mesh, FirstVertex, FirstTriangle);
	for (const FSolid& Solid : Solids)
	{
		if (Solid.bDyes)
			FSkinDye(Mesh, Solid).Apply(FirstVertex, FirstTriangle);
	}
}

float FSculptor::Measure(const TArray<const FSolid*>& Near, const FVector& Point)
{
	float Distance = BIG_NUMBER;
	for (const FSolid* Solid : Near)
	{
		if (Solid->bDyes)
			continue;
		const float Own = Solid->GetDistance(Point);
		Distance = Solid->bCarves ? -Join(-Distance, Own, Solid->Blend) : Join(Distance, Own, Solid->Blend);
	}
	return Distance;
}

TArray<const FSolid*> FSculptor::FindNear(const FVector& Point, float Radius) const
{
	TArray<const FSolid*> Near;
	for (const FSolid& Solid : Solids)
	{
		if (FVector::Dist(Solid.GetCentre(), Point) < Solid.GetReach() + Solid.Blend + Radius)
			Near.Add(&Solid);
	}
	return Near;
}

void FSculptor::MeasureGrid()
{
	// What no solid is near stays outside.
	Distances.Init(BIG_NUMBER, Size[0] * Size[1] * Size[2]);
	const int32 Rows = (Size[1] + BlockSize - 1) / BlockSize, Slabs = (Size[2] + BlockSize - 1) / BlockSize;
	const auto MeasureRow = [&](int32 Row)
	{
		for (int32 X = 0; X < Size[0]; X += BlockSize)
			MeasureBlock(X, Row % Rows * BlockSize, Row / Rows * BlockSize);
	};
	ShareOut(Rows * Slabs, MeasureRow);
}

void FSculptor::MeasureBlock(int32 X, int32 Y, int32 Z)
{
	const float Half = BlockSize * 0.5f * Cell;
	const TArray<const FSolid*> Near = FindNear(GetPlace(X, Y, Z) + FVector(Half), Half * 1.8f);
	if (Near.IsEmpty())
		return;
	for (int32 K = Z; K < FMath::Min(Z + BlockSize, Size[2]); ++K)
	{
		for (int32 J = Y; J < FMath::Min(Y + BlockSize, Size[1]); ++J)
		{
			for (int32 I = X; I < FMath::Min(X + BlockSize, Size[0]); ++I)
				Distances[GetIndex(I, J, K)] = Measure(Near, GetPlace(I, J, K));
		}
	}
}

void FSculptor::PlaceVertices(FSceneMesh& Mesh)
{
	CellVertices.Init(INDEX_NONE, Distances.Num());
	TArray<FVector> Guesses;
	const int32 First = Mesh.Vertices.Num();
	for (int32 Z = 0; Z + 1 < Size[2]; ++Z)
	{
		for (int32 Y = 0; Y + 1 < Size[1]; ++Y)
		{
			for (int32 X = 0; X + 1 < Size[0]; ++X)
			{
				FVector Guess;
				if (FindCrossing(X, Y, Z, Guess))
					CellVertices[GetIndex(X, Y, Z)] = First + Guesses.Add(Guess);
			}
		}
	}
	Mesh.Vertices.SetNum(First + Guesses.Num());
	constexpr int32 PieceSize = 256;
	const auto MakePiece = [&](int32 Piece)
	{
		for (int32 Index = Piece * PieceSize; Index < FMath::Min((Piece + 1) * PieceSize, Guesses.Num()); ++Index)
			Mesh.Vertices.GetData()[First + Index] = MakeVertex(Guesses.GetData()[Index]);
	};
	const int32 Pieces = (Guesses.Num() + PieceSize - 1) / PieceSize;
	ShareOut(Pieces, MakePiece);
}

bool FSculptor::FindCrossing(int32 X, int32 Y, int32 Z, FVector& Out) const
{
	float Values[Corners];
	int32 Inside = 0;
	for (int32 Corner = 0; Corner < Corners; ++Corner)
	{
		Values[Corner] = Distances[GetIndex(X + (Corner & 1), Y + (Corner >> 1 & 1), Z + (Corner >> 2))];
		Inside += Values[Corner] < 0.0f;
	}
	if (Inside == 0 || Inside == Corners)
		return false;

	FVector Sum;
	int32 Count = 0;
	for (int32 Corner = 0; Corner < Corners; ++Corner)
	{
		for (const int32 Bit : {1, 2, 4})
		{
			const int32 Other = Corner | Bit;
			if (Other == Corner || (Values[Corner] < 0.0f) == (Values[Other] < 0.0f))
				continue;
			const float Share = FMath::Clamp(Values[Corner] / (Values[Corner] - Values[Other]), 0.0f, 1.0f);
			const FVector Start(Corner & 1, Corner >> 1 & 1, Corner >> 2);
			Sum += Start + FVector(Bit == 1, Bit == 2, Bit == 4) * Share;
			++Count;
		}
	}
	Out = GetPlace(X, Y, Z) + Sum * (Cell / Count);
	return true;
}

FSceneVertex FSculptor::MakeVertex(const FVector& Guess) const
{
	const TArray<const FSolid*> Near = FindNear(Guess, FoldReach);
	FSceneVertex Vertex;
	Vertex.Position = Guess;
	Vertex.Normal = GetNormal(Near, Guess, Cell * 0.5f);
	Vertex.Position -= Vertex.Normal * FMath::Clamp(Measure(Near, Guess), -Cell * 0.5f, Cell * 0.5f);

	float Open = 0.0f, Most = 0.0f;
	for (float Step = FoldReach; Step > 1.0f; Step *= 0.5f)
	{
		Open += FMath::Clamp(Measure(Near, Vertex.Position + Vertex.Normal * Step), 0.0f, Step) / Step;
		Most += 1.0f;
	}
	Vertex.Openness = Open / Most;
	ChooseElement(Near, Vertex);
	ChooseBones(Near, Vertex);
	return Vertex;
}

FVector FSculptor::GetNormal(const TArray<const FSolid*>& Near, const FVector& Point, float Step)
{
	const auto Slope = [&](const FVector& Axis)
	{ return Measure(Near, Point + Axis * Step) - Measure(Near, Point - Axis * Step); };
	const FVector Gradient(Slope(FVector::ForwardVector), Slope(FVector::RightVector), Slope(FVector::UpVector));
	return Gradient.GetSafeNormal();
}

void FSculptor::ChooseElement(const TArray<const FSolid*>& Near, FSceneVertex& Vertex)
{
	float Closest = BIG_NUMBER, Next = BIG_NUMBER;
	for (const FSolid* Solid : Near)
	{
		const float Distance = Solid->HasSkin() ? Solid->GetDistance(Vertex.Position) : BIG_NUMBER;
		if (Distance < Closest)
		{
			if (Solid->Element != Vertex.Element)
			{
				Next = Closest;
				Vertex.OtherElement = Vertex.Element;
			}
			Closest = Distance;
			Vertex.Element = Solid->Element;
		}
		else if (Distance < Next && Solid->Element != Vertex.Element)
		{
			Next = Distance;
			Vertex.OtherElement = Solid->Element;
		}
	}
	Vertex.OtherShare = FMath::Clamp(0.5f - (Next - Closest) / ColorSoftness, 0.0f, 0.5f);
}

void FSculptor::ChooseBones(const TArray<const FSolid*>& Near, FSceneVertex& Vertex)
{
	float Closest = BIG_NUMBER;
	for (const FSolid* Solid : Near)
	{
		if (Solid->HasSkin())
			Closest = FMath::Min(Closest, Solid->GetDistance(Vertex.Position));
	}

	float Weights[256] = {};
	for (const FSolid* Solid : Near)
	{
		if (Solid->HasSkin())
		{
			const float Weight = std::exp((Closest - Solid->GetDistance(Vertex.Position)) / BoneSoftness);
			Weights[Solid->Bone] = FMath::Max(Weights[Solid->Bone], Weight);
		}
	}
	HangOnHeaviest(Weights, Vertex);
}

void FSculptor::HangOnHeaviest(float (&Weights)[256], FSceneVertex& Vertex)
{
	float Sum = 0.0f;
	for (int32 Slot = 0; Slot < FSceneVertex::MaxBones; ++Slot)
	{
		float* Heaviest = std::max_element(std::begin(Weights), std::end(Weights));
		if (*Heaviest < LeastShare)
			*Heaviest = 0.0f;
		Vertex.Bones[Slot] = static_cast<uint8>(Heaviest - Weights);
		Vertex.Shares[Slot] = *Heaviest;
		Sum += *Heaviest;
		*Heaviest = 0.0f;
	}
	for (float& Share : Vertex.Shares)
		Share /= Sum;
}

void FSculptor::ConnectVertices(FSceneMesh& Mesh) const
{
	// Every line of the grid that goes through the surface has four cells around it, whose vertices make a square.
	const int32 Steps[] = {1, Size[0], Size[0] * Size[1]};
	for (int32 Z = 1; Z + 1 < Size[2]; ++Z)
	{
		for (int32 Y = 1; Y + 1 < Size[1]; ++Y)
		{
			for (int32 X = 1; X + 1 < Size[0]; ++X)
			{
				const int32 Here = GetIndex(X, Y, Z);
				for (int32 Axis = 0; Axis < 3; ++Axis)
				{
					const bool bInside = Distances[Here] < 0.0f;
					if (bInside == (Distances[Here + Steps[Axis]] < 0.0f))
						continue;
					const int32 U = Steps[(Axis + 1) % 3], V = Steps[(Axis + 2) % 3];
					const int32 Square[] = {
						CellVertices[Here - U - V], CellVertices[Here - V], CellVertices[Here], CellVertices[Here - U]};
					for (const int32 Corner : {0, 1, 2, 0, 2, 3})
						Mesh.Triangles.Add(Square[bInside ? Corner : (4 - Corner) % 4]);
				}
			}
		}
	}
}

void FSculptor::EvenOutWays(FSceneMesh& Mesh, int32 FirstVertex, int32 FirstTriangle)
{
	for (int32 Vertex = FirstVertex; Vertex < Mesh.Vertices.Num(); ++Vertex)
		Mesh.Vertices[Vertex].Way = Mesh.Vertices[Vertex].Normal;
	TArray<FVector> Sums;
	for (int32 Round = 0; Round < WayReach; ++Round)
	{
		Sums.Init(FVector(), Mesh.Vertices.Num());
		for (int32 Triangle = FirstTriangle; Triangle < Mesh.Triangles.Num(); Triangle += 3)
		{
			const int32* Corners = &Mesh.Triangles[Triangle];
			FVector Sum;
			for (int32 Corner = 0; Corner < 3; ++Corner)
				Sum += Mesh.Vertices[Corners[Corner]].Way;
			for (int32 Corner = 0; Corner < 3; ++Corner)
				Sums[Corners[Corner]] += Sum;
		}
		for (int32 Vertex = FirstVertex; Vertex < Mesh.Vertices.Num(); ++Vertex)
			Mesh.Vertices[Vertex].Way = Sums[Vertex].GetSafeNormal();
	}
}
