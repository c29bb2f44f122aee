#pragma once

#include "Core/IntRect.h"
#include "Platform/TextureResource.h"

enum ESimpleElementBlendMode : uint8
{
	SE_BLEND_Opaque = 0,
	SE_BLEND_Masked = 1,
	SE_BLEND_Translucent = 2,
	SE_BLEND_Additive = 3,
	SE_BLEND_Modulate = 4,
	/** Translucent, without its colours. */
	SE_BLEND_Grey
};

struct FDrawVertex
{
	FVector2D Position;
	/** From (0, 0) to (1, 1) over the whole texture. */
	FVector2D UV;
	uint8 Color[4] = {255, 255, 255, 255};

	FDrawVertex() = default;
	/** A linear value of 0.5 is shown as byte 128: there is no further curve between the canvas and the screen. */
	FDrawVertex(const FVector2D& InPosition, const FVector2D& InUV, const FLinearColor& InColor)
		: Position(InPosition), UV(InUV)
	{
		const FColor Bytes = InColor.Quantize();
		Color[0] = Bytes.R;
		Color[1] = Bytes.G;
		Color[2] = Bytes.B;
		Color[3] = Bytes.A;
	}
	bool operator==(const FDrawVertex&) const = default;
};

/** Whether these two triangles are an upright rectangle, and its colours differ only from top to bottom. */
bool IsRectangle(const FDrawVertex* Corners);

/** Triangles in a row that share everything but their corners. */
struct FDrawBatch
{
	FTextureRef Texture;
	ESimpleElementBlendMode Blend;
	FIntRect Scissor;
	int32 FirstVertex;
	int32 VertexCount;

	bool operator==(const FDrawBatch&) const = default;
};

/** All that a canvas drew, ready to be painted. */
class FDrawList
{
public:
	/** Three vertices a triangle. Returns where they are now, until more are added. */
	FDrawVertex* Add(const FTextureRef& Texture, ESimpleElementBlendMode Blend, const FIntRect& Scissor,
		const FDrawVertex* Corners, int32 Count);
	void Reset();
	/** Nobody will see what comes next, so it needn't be kept. */
	void Ignore(bool bInIgnored) { bIgnored = bInIgnored; }
	bool IsIgnored() const { return bIgnored; }

	const TArray<FDrawVertex>& GetVertices() const { return Vertices; }
	const TArray<FDrawBatch>& GetBatches() const { return Batches; }
	/** The part of a picture that looks different from that of another list with the same textures. */
	FIntRect FindChange(const FDrawList& Before, const FIntPoint& Size) const;
	/** Where a part of a batch's texture is seen. */
	FIntRect FindShown(const FDrawBatch& Batch, const FIntRect& Part) const;

private:
	TArray<FDrawVertex> Vertices;
	TArray<FDrawBatch> Batches;
	bool bIgnored = false;
};
