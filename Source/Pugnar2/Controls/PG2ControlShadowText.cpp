#include "Controls/PG2ControlShadowText.h"

#include "HUD/TWHUD.h"

void UPG2ControlShadowText::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	// All around, as letters may be as dark as what lies behind them on one side only.
	constexpr float Width = 5.0f, ShadowAlpha = 0.7f;
	const float Distance = FMath::Max(Width * Owner->UIScale, 1.0f);
	const FLinearColor Own = GetTextColor();
	SetTextColor(FLinearColor::Black.CopyWithNewOpacity(Own.A * ShadowAlpha));
	for (const FVector2D& Side : {FVector2D(-1.0f, -1.0f), {1.0f, -1.0f}, {-1.0f, 1.0f}, {1.0f, 1.0f}, {0.0f, 1.5f}})
		Super::Draw(Drawer, DrawPosition + Side * Distance, DrawAlpha);
	SetTextColor(Own);
	Super::Draw(Drawer, DrawPosition, DrawAlpha);
}
