#include "Debug/PG2LayoutFrame.h"

#include "HUD/TWDraw.h"
#include "UI/Canvas/Font.h"

void UPG2LayoutFrame::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	// Neighbours have different colours.
	const float Hue = static_cast<float>(GetTypeHash(Name) % 360);
	const FLinearColor Color = FLinearColor(Hue, 0.5f, 1.0f).HSVToLinearRGB();
	Drawer.DrawFilledRect(DrawPosition, Size, Color.CopyWithNewOpacity(0.1f * DrawAlpha));
	Drawer.DrawBox(DrawPosition, Size, Color.CopyWithNewOpacity(0.7f * DrawAlpha), 2.0f);

	const UFont* Font = UFont::GetMediumFont();
	const FString Label = Name.ToString();
	const float Scale = FMath::Min(1.0f, (Size.X - 8.0f) / Font->GetStringSize(Label));
	if (Scale > 0.3f)
		Drawer.DrawText(Font, Label, DrawPosition + FVector2D(4.0f), Color, FVector2D(Scale));
}
