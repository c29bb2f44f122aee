#include "Platform/Rasterizer.h"

#include <thread>

namespace
{
/** The value of something that changes evenly over a triangle. */
struct FGradient
{
	float AtOrigin = 0.0f;
	float PerX = 0.0f;
	float PerY = 0.0f;

	float At(float X, float Y) const { return AtOrigin + PerX * X + PerY * Y; }
};

/** Two pixels mixed, with a share of the second between 0 and 256. */
uint32 Mix(uint32 A, uint32 B, uint32 Share)
{
	constexpr uint32 Even = 0x00FF00FF;
	const uint32 Low = ((A & Even) * (256 - Share) + (B & Even) * Share) >> 8 & Even;
	const uint32 High = ((A >> 8 & Even) * (256 - Share) + (B >> 8 & Even) * Share) & ~Even;
	return Low | High;
}

/** Of two shares of 255. */
uint32 Multiply(uint32 A, uint32 B)
{
	return A * (B + 1) >> 8;
}

uint32 Tint(uint32 Pixel, const uint32 (&Color)[4])
{
	return Multiply(Pixel >> 24, Color[3]) << 24 | Multiply(Pixel >> 16 & 255, Color[0]) << 16
		| Multiply(Pixel >> 8 & 255, Color[1]) << 8 | Multiply(Pixel & 255, Color[2]);
}

/** What lies below may be transparent itself; its colours then count only as far as it can be seen. */
uint32 BlendOnTransparent(uint32 Below, uint32 Above)
{
	const uint32 Alpha = Above >> 24;
	const uint32 Rest = Multiply(Below >> 24, 255 - Alpha);
	const uint32 Sum = Alpha + Rest;
	if (Sum == 0)
		return 0;
	return Sum << 24 | (Mix(Below, Above, Alpha * 256 / Sum) & 0x00FFFFFF);
}

uint32 Blend(ESimpleElementBlendMode Mode, uint32 Below, uint32 Above)
{
	const uint32 Alpha = Above >> 24;
	switch (Mode)
	{
	case SE_BLEND_Opaque:
		return Above | 0xFF000000;
	case SE_BLEND_Additive:
	{
		uint32 Result = Below & 0xFF000000;
		for (const uint32 Shift : {0, 8, 16})
			Result |= FMath::Min(255u, (Below >> Shift & 255) + Multiply(Above >> Shift & 255, Alpha)) << Shift;
		return Result;
	}
	case SE_BLEND_Modulate:
		return Tint(Below, {Above >> 16 & 255, Above >> 8 & 255, Above & 255, 255});
	default:
		if (Below >> 24 != 255)
			return BlendOnTransparent(Below, Above);
		return Mix(Below, Above, Alpha + (Alpha >> 7)) | 0xFF000000;
	}
}

class FTriangle
{
public:
	FTriangle(const FDrawVertex* InCorners, const FDrawBatch& InBatch)
		: Corners(InCorners), Batch(InBatch), Source(InBatch.Texture->GetPicture())
	{
	}

	void Draw(FPicture& Target, const FIntRect& Clip)
	{
		const FVector2D Sides[] = {
			Corners[1].Position - Corners[0].Position, Corners[2].Position - Corners[0].Position};
		const float Area = FVector2D::CrossProduct(Sides[0], Sides[1]);
		if (Source.IsEmpty() || !FMath::IsFinite(Area) || FMath::Abs(Area) < KINDA_SMALL_NUMBER)
			return;

		const auto GetGradient = [&](float A, float B, float C)
		{
			FGradient Gradient;
			Gradient.PerX = ((B - A) * Sides[1].Y - (C - A) * Sides[0].Y) / Area;
			Gradient.PerY = ((C - A) * Sides[0].X - (B - A) * Sides[1].X) / Area;
			Gradient.AtOrigin = A - Gradient.PerX * Corners[0].Position.X - Gradient.PerY * Corners[0].Position.Y;
			return Gradient;
		};
		const FVector2D Texels(Source.Size.X, Source.Size.Y);
		U = GetGradient(Corners[0].UV.X * Texels.X, Corners[1].UV.X * Texels.X, Corners[2].UV.X * Texels.X);
		V = GetGradient(Corners[0].UV.Y * Texels.Y, Corners[1].UV.Y * Texels.Y, Corners[2].UV.Y * Texels.Y);
		for (int32 Channel = 0; Channel < 4; ++Channel)
		{
			Colors[Channel] =
				GetGradient(Corners[0].Color[Channel], Corners[1].Color[Channel], Corners[2].Color[Channel]);
			bOneColor = bOneColor && Corners[0].Color[Channel] == Corners[1].Color[Channel]
				&& Corners[0].Color[Channel] == Corners[2].Color[Channel];
			bWhite = bWhite && Corners[0].Color[Channel] == 255;
		}
		bWhite = bWhite && bOneColor;

		const float Top = FMath::Min3(Corners[0].Position.Y, Corners[1].Position.Y, Corners[2].Position.Y);
		const float Bottom = FMath::Max3(Corners[0].Position.Y, Corners[1].Position.Y, Corners[2].Position.Y);
		const int32 End = FMath::Min(Clip.Max.Y, GetFirstCentre(Bottom));
		for (int32 Y = FMath::Max(Clip.Min.Y, GetFirstCentre(Top)); Y < End; ++Y)
			DrawRow(Target, Clip, Y);
	}

private:
	const FDrawVertex* Corners;
	const FDrawBatch& Batch;
	const FPicture& Source;
	FGradient U;
	FGradient V;
	FGradient Colors[4];
	bool bOneColor = true;
	bool bWhite = true;

	/** A pixel belongs to the triangle that holds its centre, so neighbours leave no gap and never overlap. */
	static int32 GetFirstCentre(float Edge) { return FMath::CeilToInt(Edge - 0.5f); }

	void DrawRow(FPicture& Target, const FIntRect& Clip, int32 Y) const
	{
		const float Centre = Y + 0.5f;
		float Left = MAX_FLT, Right = -MAX_FLT;
		for (int32 Index = 0; Index < 3; ++Index)
		{
			// The upper end first: both triangles of an edge must find the very same place.
			FVector2D A = Corners[Index].Position, B = Corners[(Index + 1) % 3].Position;
			if (A.Y > B.Y)
				Swap(A, B);
			if (Centre < A.Y || Centre >= B.Y)
				continue;
			const float X = A.X + (B.X - A.X) * ((Centre - A.Y) / (B.Y - A.Y));
			Left = FMath::Min(Left, X);
			Right = FMath::Max(Right, X);
		}

		const int32 From = FMath::Max(Clip.Min.X, GetFirstCentre(Left));
		const int32 To = FMath::Min(Clip.Max.X, GetFirstCentre(Right));
		if (From >= To)
			return;

		uint32* Row = reinterpret_cast<uint32*>(&Target.Pixels[Y * Target.Size.X]);
		uint32 Color[4];
		ReadColor(From + 0.5f, Centre, Color);
		// Texels lie around their centres too.
		int64 TexelX = ToFixed(U.At(From + 0.5f, Centre) - 0.5f), TexelY = ToFixed(V.At(From + 0.5f, Centre) - 0.5f);
		const int64 StepX = ToFixed(U.PerX), StepY = ToFixed(V.PerX);
		for (int32 X = From; X < To; ++X, TexelX += StepX, TexelY += StepY)
		{
			uint32 Pixel = Read(TexelX, TexelY);
			if (!bOneColor)
				ReadColor(X + 0.5f, Centre, Color);
			if (!bWhite)
				Pixel = Tint(Pixel, Color);
			if (Pixel >> 24 || Batch.Blend == SE_BLEND_Opaque || Batch.Blend == SE_BLEND_Modulate)
				Row[X] = Blend(Batch.Blend, Row[X], Pixel);
		}
	}

	void ReadColor(float X, float Y, uint32 (&Out)[4]) const
	{
		for (int32 Channel = 0; Channel < 4; ++Channel)
			Out[Channel] = static_cast<uint32>(FMath::Clamp(Colors[Channel].At(X, Y) + 0.5f, 0.0f, 255.0f));
	}

	/** Sixteen bits behind the point. */
	static int64 ToFixed(float Value) { return static_cast<int64>(FMath::Clamp(Value, -1e6f, 1e6f) * 65536.0f); }

	/** Mixes the four texels around a place. */
	uint32 Read(int64 X, int64 Y) const
	{
		const int32 Column = static_cast<int32>(X >> 16), Line = static_cast<int32>(Y >> 16);
		const uint32 ShareX = X >> 8 & 255, ShareY = Y >> 8 & 255;
		const int32 Left = FMath::Clamp(Column, 0, Source.Size.X - 1),
					Right = FMath::Clamp(Column + 1, 0, Source.Size.X - 1);
		const uint32* Texels = reinterpret_cast<const uint32*>(Source.Pixels.GetData());
		const uint32* Above = Texels + FMath::Clamp(Line, 0, Source.Size.Y - 1) * Source.Size.X;
		if ((ShareX | ShareY) == 0)
			return Above[Left];
		const uint32* Below = Texels + FMath::Clamp(Line + 1, 0, Source.Size.Y - 1) * Source.Size.X;
		return Mix(Mix(Above[Left], Above[Right], ShareX), Mix(Below[Left], Below[Right], ShareX), ShareY);
	}
};

void DrawPart(const FDrawList& List, FPicture& Target, const FIntRect& Part)
{
	for (const FDrawBatch& Batch : List.GetBatches())
	{
		const FIntRect Clip = Batch.Scissor.Intersect(Part);
		if (Clip.IsEmpty())
			continue;
		const FDrawVertex* Corners = &List.GetVertices()[Batch.FirstVertex];
		for (int32 Index = 0; Index + 2 < Batch.VertexCount; Index += 3)
			FTriangle(Corners + Index, Batch).Draw(Target, Clip);
	}
}
}

void FRasterizer::Draw(const FDrawList& List, FPicture& Target)
{
	// The threads only read: pictures that are still in their files are loaded now.
	for (const FDrawBatch& Batch : List.GetBatches())
		Batch.Texture->GetPicture();

	constexpr int32 Parts = 4;
	constexpr int32 WorthThreads = 256;
	if (Target.Size.Y < WorthThreads)
		return DrawPart(List, Target, {{}, Target.Size});

	std::thread Threads[Parts];
	for (int32 Part = 0; Part < Parts; ++Part)
	{
		const FIntRect Band(0, Target.Size.Y * Part / Parts, Target.Size.X, Target.Size.Y * (Part + 1) / Parts);
		Threads[Part] = std::thread([&List, &Target, Band] { DrawPart(List, Target, Band); });
	}
	for (std::thread& Thread : Threads)
		Thread.join();
}
