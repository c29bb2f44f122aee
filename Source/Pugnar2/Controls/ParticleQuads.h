#pragma once

#include "UI/Canvas/CanvasUVTri.h"
#include "CoreMinimal.h"

class UTWDraw;
class UTWHUDImage;

/** Many small pictures of one atlas, each turned and coloured by itself, that are drawn at once. */
class FParticleQuads
{
public:
	/** The angle is in radians. The image gives the picture; all must be on the same atlas. */
	void Add(
		UTWHUDImage& Image, const FVector2D& Centre, const FVector2D& Size, float Angle, const FLinearColor& Color);
	void Draw(UTWDraw& Drawer);

private:
	class UTexture2D* Texture = nullptr;
	TArray<FCanvasUVTri> Triangles;
};
