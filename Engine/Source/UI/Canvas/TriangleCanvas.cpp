#include "UI/Canvas/TriangleCanvas.h"

#include "Platform/FontFace.h"
#include "Platform/SeenText.h"

void FTriangleCanvas::PopTransform()
{
	if (ensure(!Transforms.IsEmpty()))
		Transforms.Pop();
}

const FTransform2D& FTriangleCanvas::GetTransform() const
{
	static const FTransform2D None;
	return Transforms.IsEmpty() ? None : Transforms.Last();
}

void FTriangleCanvas::DrawTriangles(
	const FTextureRef& Texture, const FDrawVertex* Corners, int32 Count, ESimpleElementBlendMode Blend)
{
	if (Scissor.IsEmpty() || Count < 3 || List.IsIgnored())
		return;
	const auto IsClear = [](const FDrawVertex& Corner) { return Corner.Color[3] == 0; };
	if (Blend == SE_BLEND_Translucent && std::all_of(Corners, Corners + Count, IsClear))
		return;
	const FTextureRef& Source = Texture && !Texture->IsMissing() ? Texture : FTextureResource::White();
	FDrawVertex* Placed = List.Add(Source, Blend, Scissor, Corners, Count);
	for (int32 Index = 0; Index < Count && !Transforms.IsEmpty(); ++Index)
		Placed[Index].Position = Transforms.Last().TransformPoint(Placed[Index].Position);
	for (int32 Index = 0; Index < Count && Light != 1.0f; ++Index)
	{
		for (int32 Channel = 0; Channel < 3; ++Channel)
			Placed[Index].Color[Channel] = static_cast<uint8>(static_cast<float>(Placed[Index].Color[Channel]) * Light);
	}
}

/**
 * The edge of a magnified picture mixes with what lies beside it in the texture. From half a texel further in, nothing
 * of the neighbours is seen.
 */
static void KeepNeighboursOut(float& Start, float& End, int32 Texels, float Pixels)
{
	const float Extent = (End - Start) * static_cast<float>(Texels);
	if (FMath::Abs(Pixels) < FMath::Abs(Extent) + 0.01f)
		return;
	const float Inset = FMath::Clamp(Extent / 2.0f, -0.5f, 0.5f) / static_cast<float>(Texels);
	if (Start > 0.0f && Start < 1.0f)
		Start += Inset;
	if (End > 0.0f && End < 1.0f)
		End -= Inset;
}

void FTriangleCanvas::DrawTile(const FTextureRef& Texture, const FVector2D& Position, const FVector2D& TileSize,
	FVector2D UV0, FVector2D UV1, const FColorFade& Color, ESimpleElementBlendMode Blend)
{
	if (List.IsIgnored())
		return;
	if (Texture && Texture->IsMissing())
		return DrawMissing(Texture->GetName(), Position, TileSize, Color.Top.A);
	if (Texture)
	{
		KeepNeighboursOut(UV0.X, UV1.X, Texture->GetSize().X, TileSize.X);
		KeepNeighboursOut(UV0.Y, UV1.Y, Texture->GetSize().Y, TileSize.Y);
	}

	const FVector2D End = Position + TileSize;
	const FDrawVertex A(Position, UV0, Color.Top);
	const FDrawVertex B({End.X, Position.Y}, {UV1.X, UV0.Y}, Color.Top);
	const FDrawVertex C(End, UV1, Color.Bottom);
	const FDrawVertex D({Position.X, End.Y}, {UV0.X, UV1.Y}, Color.Bottom);
	const FDrawVertex Corners[] = {A, B, C, A, C, D};
	DrawTriangles(Texture, Corners, 6, Blend);
}

void FTriangleCanvas::DrawRect(const FVector2D& Position, const FVector2D& RectSize, const FLinearColor& Color)
{
	DrawTile(nullptr, Position, RectSize, FVector2D::ZeroVector, FVector2D::UnitVector, Color);
}

void FTriangleCanvas::DrawLine(const FVector2D& Start, const FVector2D& End, const FLinearColor& Color, float Thickness)
{
	const FVector2D Along = (End - Start).GetSafeNormal();
	const FVector2D Side = FVector2D(-Along.Y, Along.X) * (FMath::Max(Thickness, 1.0f) / 2.0f);
	const FDrawVertex A(Start + Side, {}, Color);
	const FDrawVertex B(End + Side, {}, Color);
	const FDrawVertex C(End - Side, {}, Color);
	const FDrawVertex D(Start - Side, {}, Color);
	const FDrawVertex Corners[] = {A, B, C, A, C, D};
	DrawTriangles(nullptr, Corners, 6);
}

void FTriangleCanvas::DrawText(FFontFace& Face, int32 PixelSize, const FString& Text, const FVector2D& Position,
	const FColorFade& Color, const FVector2D& Scale, float Spacing)
{
	if (List.IsIgnored())
		return;
	// Capital letters fill this part of a line, and show the whole fade.
	constexpr float CapitalTop = 0.2f, CapitalHeight = 0.6f;
	const float LineHeight = Face.GetLineHeight(PixelSize);
	const auto GetColor = [&](float Y) { return Color.At((Y / LineHeight - CapitalTop) / CapitalHeight); };
	FVector2D Pen = Position;
	FString Buffer;
	for (const TCHAR Char : GetSeenText(Text, Buffer))
	{
		if (Char == '\n')
		{
			Pen = {Position.X, Pen.Y + LineHeight * Scale.Y};
			continue;
		}
		const FGlyph& Glyph = Face.GetGlyph(Char, PixelSize);
		if (Glyph.Page)
		{
			const FIntRect& Texels = Glyph.Place;
			const FVector2D PageSize(Glyph.Page->GetSize().X, Glyph.Page->GetSize().Y);
			const FVector2D Place(Spacing == 1.0f ? Pen.X : FMath::RoundToFloat(Pen.X), Pen.Y);
			DrawTile(Glyph.Page, Place + Glyph.Bearing * Scale, FVector2D(Texels.Width(), Texels.Height()) * Scale,
				FVector2D(Texels.Min.X, Texels.Min.Y) / PageSize, FVector2D(Texels.Max.X, Texels.Max.Y) / PageSize,
				{GetColor(Glyph.Bearing.Y), GetColor(Glyph.Bearing.Y + static_cast<float>(Texels.Height()))});
		}
		Pen.X += Glyph.Advance * Scale.X * Spacing;
	}
}

void FTriangleCanvas::DrawMissing(
	const FString& Name, const FVector2D& Position, const FVector2D& TileSize, float Opacity)
{
	// Its own colour for each name, so that neighbours can be told apart.
	const float Hue = static_cast<float>(GetTypeHash(Name) % 360);
	const FVector2D From{
		FMath::Min(Position.X, Position.X + TileSize.X), FMath::Min(Position.Y, Position.Y + TileSize.Y)};
	const FVector2D Extent{FMath::Abs(TileSize.X), FMath::Abs(TileSize.Y)};
	DrawRect(From, Extent, FLinearColor(Hue, 0.4f, 0.45f).HSVToLinearRGB().CopyWithNewOpacity(Opacity));

	constexpr int32 LargestLabel = 24;
	constexpr int32 SmallestLabel = 8;
	FFontFace& Face = FFontFace::Find(TEXT("RobotoCondensed-Regular"));
	int32 PixelSize = FMath::Min(LargestLabel, FMath::TruncToInt(Extent.Y * 0.8f));
	const float Width = Face.GetWidth(Name, LargestLabel);
	if (Width > Extent.X)
		PixelSize = FMath::Min(PixelSize, FMath::TruncToInt(LargestLabel * Extent.X / Width));
	if (PixelSize < SmallestLabel)
		return;
	const FVector2D Label(Face.GetWidth(Name, PixelSize), Face.GetLineHeight(PixelSize));
	const FVector2D Corner = From + (Extent - Label) / 2.0f;
	DrawText(Face, PixelSize, Name, {FMath::RoundToFloat(Corner.X), FMath::RoundToFloat(Corner.Y)},
		FLinearColor(1.0f, 1.0f, 1.0f, Opacity));
}
