#include "Platform/DrawList.h"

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
