#include "Controls/ParticleQuads.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUDImage.h"
#include "UI/Canvas/Texture2D.h"

void FParticleQuads::Add(
	UTWHUDImage& Image, const FVector2D& Centre, const FVector2D& Size, float Angle, const FLinearColor& Color)
{
	Texture = Image.GetTexture();
	if (!Texture)
		return;
	const FVector2D Across = FVector2D(FMath::Cos(Angle), FMath::Sin(Angle)) * (Size.X * 0.5f);
	const FVector2D Down = FVector2D(-FMath::Sin(Angle), FMath::Cos(Angle)) * (Size.Y * 0.5f);
	const FVector2D Texels(Texture->GetSurfaceWidth(), Texture->GetSurfaceHeight());
	const FVector2D From = Image.SourceUV / Texels, To = (Image.SourceUV + Image.SourceSize) / Texels;

	const FVector2D TopLeft = Centre - Across - Down, BottomRight = Centre + Across + Down;
	Triangles.Add({TopLeft, From, Color, Centre + Across - Down, {To.X, From.Y}, Color, BottomRight, To, Color});
	Triangles.Add({TopLeft, From, Color, Centre - Across + Down, {From.X, To.Y}, Color, BottomRight, To, Color});
}

void FParticleQuads::Draw(UTWDraw& Drawer)
{
	if (Texture)
		Drawer.DrawTriangles(Texture, Triangles);
}
