#include "Platform/PixelPainter.h"

#include "Core/ShareOut.h"
#include "Platform/DrawTexture.h"
#include "Platform/TriangleSpans.h"

namespace
{
/** The channels of two pixels. */
using FWords = uint16 __attribute__((vector_size(16)));
using FBytes = uint8 __attribute__((vector_size(8)));

/** Texels are counted in parts of this. */
constexpr int32 Texel = 1 << 16;

FWords Load(const void* Pixels)
{
	FBytes Bytes;
	std::memcpy(&Bytes, Pixels, sizeof(Bytes));
	return __builtin_convertvector(Bytes, FWords);
}

void Store(void* Pixels, const FWords& Words)
{
	const FBytes Bytes = __builtin_convertvector(Words, FBytes);
	std::memcpy(Pixels, &Bytes, sizeof(Bytes));
}

FWords Spread(int32 First, int32 Second)
{
	const uint16 A = static_cast<uint16>(First), B = static_cast<uint16>(Second);
	return FWords{A, A, A, A, B, B, B, B};
}

/** Up to 256 instead of 255, so that a shift divides by the whole. */
FWords ToShare(const FWords& Bytes)
{
	return Bytes + (Bytes >> 7);
}

/** Divides by 256. What is cut off would add up where many faint things lie upon each other, so it is rounded. */
FWords Shrink(const FWords& Products)
{
	return (Products + 128) >> 8;
}

FWords Cover(const FWords& Source, const FWords& Below)
{
	const FWords Opacity = __builtin_shufflevector(Source, Source, 3, 3, 3, 3, 7, 7, 7, 7);
	return Source + Shrink(Below * (256 - ToShare(Opacity)));
}

FWords Replace(const FWords& Source, const FWords&)
{
	return Source;
}

FWords Brighten(const FWords& Source, const FWords& Below)
{
	const FWords Sum = Source + Below;
	const FWords Light = Sum > 255 ? Spread(255, 255) : Sum;
	return __builtin_shufflevector(Light, Below, 0, 1, 2, 11, 4, 5, 6, 15);
}

/** A transparent place must not blacken what lies below. */
FWords Multiply(const FWords& Source, const FWords& Below)
{
	FWords Mixed = Below;
	for (const int32 Pixel : {0, 4})
	{
		for (int32 Channel = Pixel; Channel < Pixel + 3; ++Channel)
			Mixed[Channel] = Below[Channel] * Source[Channel] / FMath::Max<int32>(Source[Pixel + 3], 1);
	}
	return Mixed;
}

FWords CoverGrey(const FWords& Source, const FWords& Below)
{
	FWords Grey = Source;
	for (const int32 Pixel : {0, 4})
		Grey[Pixel] = Grey[Pixel + 1] = Grey[Pixel + 2] =
			(Source[Pixel] * 29 + Source[Pixel + 1] * 150 + Source[Pixel + 2] * 77) >> 8;
	return Cover(Grey, Below);
}

/** A row of pixels on the target, and what lies under it in a texture. */
struct FRow
{
	FColor* Out;
	int32 Count;
	/** From 0 to 256. */
	FWords Tint;
	/** The tint changes nothing. */
	bool bPlain;
	const FPicture& Texture;
	/** Of the first pixel, and how far it is to the next one. */
	int32 U, V, UStep, VStep;

	const FColor* At(int32 X, int32 Y) const { return Texture.Pixels.GetData() + Y * Texture.Size.X + X; }
};

/** Every pixel shows a whole texel. */
bool IsCopy(const FRow& Row)
{
	constexpr int32 Slack = Texel / 128;
	const int32 LastU = Row.U + (Row.Count - 1) * Row.UStep;
	const auto IsWhole = [](int32 Place) { return ((Place + Slack) & (Texel - 1)) <= 2 * Slack; };
	return Row.VStep == 0 && FMath::Abs(Row.UStep - Texel) < Slack && IsWhole(Row.U) && IsWhole(LastU) && IsWhole(Row.V)
		&& Row.U >= -Slack && Row.V >= -Slack && LastU <= (Row.Texture.Size.X - 1) * Texel + Slack
		&& Row.V <= (Row.Texture.Size.Y - 1) * Texel + Slack;
}

template <auto Mix, typename FTake>
void MixPixels(const FRow& Row, const FTake& Take)
{
	int32 Pixel = 0;
	for (; Pixel + 1 < Row.Count; Pixel += 2)
		Store(Row.Out + Pixel, Mix(Shrink(Take(Pixel) * Row.Tint), Load(Row.Out + Pixel)));
	if (Pixel == Row.Count)
		return;
	FColor Last[2] = {Row.Out[Pixel], {}};
	Store(Last, Mix(Shrink(Take(Pixel) * Row.Tint), Load(Last)));
	Row.Out[Pixel] = Last[0];
}

/** From one to the other by so many parts of 256. What is lost above a word comes back below it. */
FWords Lerp(const FWords& From, const FWords& To, const FWords& Share)
{
	return Shrink((From << 8) + (To - From) * Share);
}

/** Two pixels, each with its right neighbour, become one of each. */
FWords LerpNeighbours(const FWords& First, const FWords& Second, int32 FirstShare, int32 SecondShare)
{
	const FWords Left = __builtin_shufflevector(First, Second, 0, 1, 2, 3, 8, 9, 10, 11);
	const FWords Right = __builtin_shufflevector(First, Second, 4, 5, 6, 7, 12, 13, 14, 15);
	return Lerp(Left, Right, Spread(FirstShare, SecondShare));
}

template <auto Mix>
void MixSlantedRow(const FRow& Row, int32 MostU, int32 MostV)
{
	const auto TakeColumn = [&](int32 U, int32 V)
	{
		const FColor* Upper = Row.At(U >> 16, V >> 16);
		return Lerp(Load(Upper), Load(Upper + Row.Texture.Size.X), Spread(V >> 8 & 0xFF, V >> 8 & 0xFF));
	};
	const auto Take = [&](int32 Pixel)
	{
		int32 U[2], V[2];
		for (const int32 Index : {0, 1})
		{
			U[Index] = FMath::Clamp(Row.U + (Pixel + Index) * Row.UStep, 0, MostU);
			V[Index] = FMath::Clamp(Row.V + (Pixel + Index) * Row.VStep, 0, MostV);
		}
		return LerpNeighbours(TakeColumn(U[0], V[0]), TakeColumn(U[1], V[1]), U[0] >> 8 & 0xFF, U[1] >> 8 & 0xFF);
	};
	MixPixels<Mix>(Row, Take);
}

/** The texture lies level: what is between two of its rows is worked out once for each texel. */
template <auto Mix>
void MixLevelRow(const FRow& Row, int32 MostU, int32 MostV)
{
	constexpr int32 MostTexels = 4096;
	// No FColor, which would be made black first.
	uint32 Between[MostTexels + 3];
	const int32 Start = FMath::Clamp(Row.U, 0, MostU);
	const int32 End = FMath::Clamp(Row.U + (Row.Count - 1) * Row.UStep, 0, MostU);
	const int32 LeastU = FMath::Min(Start, End), FurthestU = FMath::Max(Start, End);
	const int32 First = LeastU >> 16, Count = (FurthestU >> 16) + 2 - First;
	if (Count > MostTexels)
		return MixSlantedRow<Mix>(Row, MostU, MostV);
	const int32 V = FMath::Clamp(Row.V, 0, MostV);
	const FColor* Upper = Row.At(First, V >> 16);
	const FColor* Lower = Upper + Row.Texture.Size.X;
	const FWords Down = Spread(V >> 8 & 0xFF, V >> 8 & 0xFF);
	for (int32 Texel = 0; Texel < Count; Texel += 2)
		Store(Between + Texel, Lerp(Load(Upper + Texel), Load(Lower + Texel), Down));
	const auto Take = [&](int32 Pixel)
	{
		// The last one may have no neighbour.
		const int32 A = FMath::Clamp(Row.U + Pixel * Row.UStep, LeastU, FurthestU);
		const int32 B = FMath::Clamp(Row.U + (Pixel + 1) * Row.UStep, LeastU, FurthestU);
		return LerpNeighbours(
			Load(Between + (A >> 16) - First), Load(Between + (B >> 16) - First), A >> 8 & 0xFF, B >> 8 & 0xFF);
	};
	MixPixels<Mix>(Row, Take);
}

template <auto Mix>
void MixRow(const FRow& Row)
{
	constexpr bool bReplaces = Mix == Replace;
	const FIntPoint& Size = Row.Texture.Size;
	if (Size == FIntPoint(1, 1))
	{
		const FWords Single = __builtin_shufflevector(Load(Row.At(0, 0)), FWords(), 0, 1, 2, 3, 0, 1, 2, 3);
		return MixPixels<Mix>(Row, [&](int32) { return Single; });
	}
	if (IsCopy(Row))
	{
		const FColor* First = Row.At((Row.U + Texel / 2) >> 16, (Row.V + Texel / 2) >> 16);
		if (bReplaces && Row.bPlain)
		{
			std::copy_n(First, Row.Count, Row.Out);
			return;
		}
		return MixPixels<Mix>(Row, [&](int32 Pixel) { return Load(First + Pixel); });
	}

	const int32 MostU = (Size.X - 1) * Texel, MostV = (Size.Y - 1) * Texel;
	if (Row.VStep == 0)
		return MixLevelRow<Mix>(Row, MostU, MostV);
	MixSlantedRow<Mix>(Row, MostU, MostV);
}

void PaintRow(const FRow& Row, ESimpleElementBlendMode Blend)
{
	switch (Blend)
	{
	case SE_BLEND_Opaque:
		return MixRow<Replace>(Row);
	case SE_BLEND_Additive:
		return MixRow<Brighten>(Row);
	case SE_BLEND_Modulate:
		return MixRow<Multiply>(Row);
	case SE_BLEND_Grey:
		return MixRow<CoverGrey>(Row);
	default:
		return MixRow<Cover>(Row);
	}
}

/** A corner's colour, multiplied by its opacity. */
void GetTint(const FDrawVertex& Corner, float (&Tint)[4])
{
	const float Opacity = Corner.Color[3];
	// The target begins with blue.
	for (int32 Channel = 0; Channel < 3; ++Channel)
		Tint[Channel] = Corner.Color[2 - Channel] * Opacity / 255.0f;
	Tint[3] = Opacity;
}

/** What changes from pixel to pixel in a triangle of a batch. */
struct FFill
{
	const FPicture& Texture;
	const ESimpleElementBlendMode Blend;
	FPlane U, V, Tint[4];
	bool bFades = false;

	FFill(const FTriangleSpans& Spans, const FDrawVertex* Corners, const FPicture& InTexture,
		ESimpleElementBlendMode InBlend)
		: Texture(InTexture), Blend(InBlend)
	{
		const auto GetPlace = [&](int32 Corner)
		{ return Corners[Corner].UV * FVector2D(Texture.Size.X, Texture.Size.Y) - FVector2D(0.5f, 0.5f); };
		const FVector2D A = GetPlace(0), B = GetPlace(1), C = GetPlace(2);
		U = Spans.GetPlane(A.X, B.X, C.X);
		V = Spans.GetPlane(A.Y, B.Y, C.Y);
		float Tints[3][4];
		for (int32 Corner = 0; Corner < 3; ++Corner)
			GetTint(Corners[Corner], Tints[Corner]);
		for (int32 Channel = 0; Channel < 4; ++Channel)
		{
			Tint[Channel] = Spans.GetPlane(Tints[0][Channel], Tints[1][Channel], Tints[2][Channel]);
			bFades |= FMath::Abs(Tint[Channel].PerX) > 1e-4f;
		}
	}

	/** Pixels look the same however much of their row is painted. */
	void Paint(FColor* Out, int32 Row, int32 Left, int32 Right, const FIntRect& Area) const
	{
		// Where the colour fades to the side, a few pixels share one.
		constexpr int32 PieceSize = 4;
		const int32 Step = bFades ? PieceSize : FMath::Max(Right - Left, 1);
		const int32 Before = FMath::Max(Area.Min.X - Left, 0) / Step * Step, End = FMath::Min(Right, Area.Max.X);
		for (int32 X = Left + Before; Area.Min.X < End && X < End; X += Step)
			PaintPiece(Out, Row, X, FMath::Max(X, Area.Min.X), FMath::Min(X + Step, End));
	}

private:
	void PaintPiece(FColor* Out, int32 Row, int32 Start, int32 Left, int32 Right) const
	{
		const float X = Start + 0.5f, Y = Row + 0.5f;
		const auto ToParts = [](float Texels)
		{
			constexpr float Furthest = 16000.0f;
			return static_cast<int32>(FMath::Clamp(Texels, -Furthest, Furthest) * Texel);
		};
		FWords Color;
		for (int32 Channel = 0; Channel < 4; ++Channel)
			Color[Channel] = Color[Channel + 4] =
				static_cast<uint16>(FMath::Clamp(Tint[Channel].At(X, Y) + 0.5f, 0.0f, 255.0f));
		const bool bPlain = (Color[0] & Color[1] & Color[2] & Color[3]) == 255;
		const int32 UStep = ToParts(U.PerX), VStep = ToParts(V.PerX), Before = Left - Start;
		PaintRow({Out + Left, Right - Left, ToShare(Color), bPlain, Texture, ToParts(U.At(X, Y)) + Before * UStep,
					 ToParts(V.At(X, Y)) + Before * VStep, UStep, VStep},
			Blend);
	}
};

/** The part of a target that one thread paints. */
class FBand
{
public:
	FBand(const FDrawTarget& InTarget, const FIntRect& InPart) : Target(InTarget), Part(InPart) {}

	void Fill(const FColor& Color) const
	{
		for (int32 Row = Part.Min.Y; Row < Part.Max.Y; ++Row)
			std::fill_n(GetRow(Row) + Part.Min.X, Part.Width(), Color);
	}

	void Paint(const FDrawList& List, const FDrawBatch& Batch, const FPicture& Texture) const
	{
		const FIntRect Area = Batch.Scissor.Intersect(Part);
		const FDrawVertex* Corners = List.GetVertices().GetData() + Batch.FirstVertex;
		const FDrawVertex* End = Corners + Batch.VertexCount;
		while (!Area.IsEmpty() && Corners + 3 <= End)
		{
			const bool bRectangle = Corners + 6 <= End && IsRectangle(Corners);
			const auto [Upper, Lower] =
				std::minmax({Corners[0].Position.Y, Corners[1].Position.Y, Corners[2].Position.Y});
			if (Lower > Area.Min.Y && Upper < Area.Max.Y)
				PaintTriangle(Corners, bRectangle, Area, Texture, Batch.Blend);
			Corners += bRectangle ? 6 : 3;
		}
	}

private:
	const FDrawTarget& Target;
	const FIntRect Part;

	FColor* GetRow(int32 Row) const { return Target.Pixels + Row * Target.Size.X; }

	void PaintTriangle(const FDrawVertex* Corners, bool bRectangle, const FIntRect& Area, const FPicture& Texture,
		ESimpleElementBlendMode Blend) const
	{
		const FVector2D &A = Corners[0].Position, &C = Corners[2].Position;
		const FTriangleSpans Spans(A, Corners[1].Position, C);
		if (FMath::Abs(Spans.GetArea()) < 1e-4f)
			return;
		const FFill Fill(Spans, Corners, Texture, Blend);
		const int32 End = FMath::Min(Spans.GetBottom(Area.Max.Y), Area.Max.Y);
		for (int32 Row = FMath::Max(Spans.GetTop(), Area.Min.Y); Row < End; ++Row)
		{
			int32 Left, Right;
			if (bRectangle)
				FTriangleSpans::GetColumnsBetween(A.X, C.X, Target.Size.X, Left, Right);
			else
				Spans.GetColumns(Row, Target.Size.X, Left, Right);
			Fill.Paint(GetRow(Row), Row, Left, Right, Area);
		}
	}
};
}

void FPixelPainter::Draw(
	const FDrawList& List, int32 FirstBatch, const FDrawTarget& Target, const FColor* Background, const FIntRect& Area)
{
	TArray<const FPicture*> Textures;
	for (int32 Batch = FirstBatch; Batch < List.GetBatches().Num(); ++Batch)
	{
		const FDrawTexture* Texture = FDrawTexture::Prepare(*List.GetBatches()[Batch].Texture);
		Textures.Add(Texture ? &Texture->GetPixels() : nullptr);
	}
	constexpr int32 BandHeight = 32;
	ShareOut((Area.Height() + BandHeight - 1) / BandHeight,
		[&](int32 Index)
		{
			const int32 Top = Area.Min.Y + Index * BandHeight;
			const FBand Band(Target, {Area.Min.X, Top, Area.Max.X, FMath::Min(Top + BandHeight, Area.Max.Y)});
			if (Background)
				Band.Fill(*Background);
			for (int32 Batch = 0; Batch < Textures.Num(); ++Batch)
			{
				if (Textures.GetData()[Batch])
					Band.Paint(List, List.GetBatches().GetData()[FirstBatch + Batch], *Textures.GetData()[Batch]);
			}
		});
}
