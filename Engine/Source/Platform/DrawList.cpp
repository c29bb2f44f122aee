#include "Platform/DrawList.h"

bool IsRectangle(const FDrawVertex* Corners)
{
	// Both triangles go from one corner to the opposite one, by another way each.
	const FVector2D &Start = Corners[0].Position, &End = Corners[2].Position;
	const int32 Other = Corners[4].Position == End ? 5 : 4;
	if (!(Corners[3].Position == Start) || !(Corners[9 - Other].Position == End))
		return false;
	const int32 Beside = Corners[1].Position.Y == Start.Y ? 1 : Other, Below = Beside == 1 ? Other : 1;
	const auto HasSameColor = [&](int32 First, int32 Second)
	{ return std::equal(Corners[First].Color, Corners[First].Color + 4, Corners[Second].Color); };
	return Corners[Beside].Position == FVector2D(End.X, Start.Y) && Corners[Below].Position == FVector2D(Start.X, End.Y)
		&& HasSameColor(0, Beside) && HasSameColor(2, Below);
}

/** All pixels that a rectangle touches. */
static FIntRect Enclose(const FVector2D& Low, const FVector2D& High)
{
	constexpr float Furthest = 1e6f;
	return {FMath::FloorToInt(FMath::Max(Low.X, -Furthest)), FMath::FloorToInt(FMath::Max(Low.Y, -Furthest)),
		FMath::CeilToInt(FMath::Min(High.X, Furthest)), FMath::CeilToInt(FMath::Min(High.Y, Furthest))};
}

static FIntRect Enclose(const FDrawVertex* Corners, int32 Count)
{
	FVector2D Low = Corners[0].Position, High = Low;
	for (int32 Corner = 1; Corner < Count; ++Corner)
	{
		const FVector2D& Place = Corners[Corner].Position;
		Low = {FMath::Min(Low.X, Place.X), FMath::Min(Low.Y, Place.Y)};
		High = {FMath::Max(High.X, Place.X), FMath::Max(High.Y, Place.Y)};
	}
	return Enclose(Low, High);
}

FDrawVertex* FDrawList::Add(const FTextureRef& Texture, ESimpleElementBlendMode Blend, const FIntRect& Scissor,
	const FDrawVertex* Corners, int32 Count)
{
	const FDrawBatch* Last = Batches.IsEmpty() ? nullptr : &Batches.Last();
	if (!Last || Last->Texture != Texture || Last->Blend != Blend || Last->Scissor != Scissor)
		Batches.Add({Texture, Blend, Scissor, Vertices.Num(), 0});
	Batches.Last().VertexCount += Count;
	Vertices.Append(Corners, Count);
	return &Vertices[Vertices.Num() - Count];
}

void FDrawList::Reset()
{
	Vertices.Reset();
	Batches.Reset();
}

FIntRect FDrawList::FindChange(const FDrawList& Before, const FIntPoint& Size) const
{
	if (!(Batches == Before.Batches))
		return {{}, Size};
	FIntRect Change;
	for (int32 Index = 0; Index < Vertices.Num(); ++Index)
	{
		if (Vertices.GetData()[Index] == Before.Vertices.GetData()[Index])
			continue;
		// The whole triangle looks different, where it was and where it is.
		const int32 First = Index - Index % 3;
		Change = Change.Unite(Enclose(&Vertices[First], 3)).Unite(Enclose(&Before.Vertices[First], 3));
	}
	return Change.Intersect({{}, Size});
}

FIntRect FDrawList::FindShown(const FDrawBatch& Batch, const FIntRect& Part) const
{
	const FDrawVertex* Corners = Vertices.GetData() + Batch.FirstVertex;
	const FIntRect Shown = Enclose(Corners, Batch.VertexCount).Intersect(Batch.Scissor);
	const FIntPoint& Texels = Batch.Texture->GetSize();
	const FVector2D& Start = Corners[0].Position;
	const FVector2D Scale = (Corners[2].Position - Start) / FVector2D(Texels.X, Texels.Y);
	// Levels are shown so: once, from edge to edge.
	const bool bWhole = Batch.VertexCount == 6 && IsRectangle(Corners) && Corners[0].UV == FVector2D()
		&& Corners[2].UV == FVector2D::UnitVector && Scale.X > 0.0f && Scale.Y > 0.0f;
	if (!bWhole)
		return Shown;
	// Each texel is also seen a little beside its place.
	const auto GetPlace = [&](const FIntPoint& Texel, float Beside)
	{ return Start + FVector2D(Texel.X + Beside, Texel.Y + Beside) * Scale; };
	return Shown.Intersect(Enclose(GetPlace(Part.Min, -1.0f), GetPlace(Part.Max, 1.0f)));
}
