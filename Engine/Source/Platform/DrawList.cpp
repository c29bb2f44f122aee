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

FDrawRows FDrawList::FindChange(const FDrawList& Before, int32 Height) const
{
	if (!(Batches == Before.Batches))
		return {0, Height};
	float Top = static_cast<float>(Height), Bottom = 0.0f;
	for (int32 Index = 0; Index < Vertices.Num(); ++Index)
	{
		if (Vertices.GetData()[Index] == Before.Vertices.GetData()[Index])
			continue;
		// The whole triangle looks different, where it was and where it is.
		for (int32 Corner = Index - Index % 3; Corner < Index - Index % 3 + 3; ++Corner)
		{
			for (const FDrawList* List : {this, &Before})
			{
				Top = FMath::Min(Top, List->Vertices[Corner].Position.Y);
				Bottom = FMath::Max(Bottom, List->Vertices[Corner].Position.Y);
			}
		}
	}
	return {FMath::FloorToInt(FMath::Max(Top, 0.0f)), FMath::CeilToInt(FMath::Min(Bottom, static_cast<float>(Height)))};
}
