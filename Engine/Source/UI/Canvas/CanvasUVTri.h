#pragma once

#include "Core/Color.h"
#include "Core/Vector.h"

/** A triangle on the canvas. UVs go from (0, 0) to (1, 1) over the whole texture. */
struct FCanvasUVTri
{
	FVector2D V0_Pos;
	FVector2D V0_UV;
	FLinearColor V0_Color = FLinearColor::White;
	FVector2D V1_Pos;
	FVector2D V1_UV;
	FLinearColor V1_Color = FLinearColor::White;
	FVector2D V2_Pos;
	FVector2D V2_UV;
	FLinearColor V2_Color = FLinearColor::White;
};
