/*
 * Puts the overrides in the place of the size that the content wants, each on its own. An override
 * of 0 counts, as just those below 0 are passed over: width 50 and height -1 around content of 80
 * by 20 give 50 by 20.
 */
#include "UI/Widgets/SizeBox.h"

void USizeBox::SetWidthOverride(float InWidthOverride)
{
	WidthOverride = InWidthOverride;
	InvalidateLayoutAndVolatility();
}

void USizeBox::SetHeightOverride(float InHeightOverride)
{
	HeightOverride = InHeightOverride;
	InvalidateLayoutAndVolatility();
}

FVector2D USizeBox::ComputeDesiredSize()
{
	const FVector2D Wanted = Super::ComputeDesiredSize();
	return {WidthOverride >= 0.0f ? WidthOverride : Wanted.X, HeightOverride >= 0.0f ? HeightOverride : Wanted.Y};
}
