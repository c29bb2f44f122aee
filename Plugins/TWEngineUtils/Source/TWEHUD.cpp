#include "TWEHUD.h"

#include "UI/Canvas/Canvas.h"
#include "UI/Canvas/CanvasItem.h"
#include "UI/Canvas/Texture.h"

void ATWEHUD::TWDrawText(
	FString Text, FLinearColor Color, float ScreenX, float ScreenY, UFont* Font, float Scale, bool bScalePosition)
{
	if (!Canvas)
		return;
	const FVector2D Position = FVector2D(ScreenX, ScreenY) * (bScalePosition ? Scale : 1.0f);
	FCanvasTextItem Item(Position, FText::FromString(Text), Font, Color);
	Item.Scale = {Scale, Scale};
	Canvas->DrawItem(Item);
}

void ATWEHUD::TWDrawRect(FLinearColor RectColor, float ScreenX, float ScreenY, float ScreenW, float ScreenH)
{
	if (!Canvas)
		return;
	FCanvasTileItem Item({ScreenX, ScreenY}, {ScreenW, ScreenH}, RectColor);
	Canvas->DrawItem(Item);
}

void ATWEHUD::TWDrawLine(
	float StartScreenX, float StartScreenY, float EndScreenX, float EndScreenY, FLinearColor LineColor)
{
	if (!Canvas)
		return;
	FCanvasLineItem Item({StartScreenX, StartScreenY}, {EndScreenX, EndScreenY});
	Item.SetColor(LineColor);
	Canvas->DrawItem(Item);
}

void ATWEHUD::DrawCanvasTriangles(UCanvas* Canvas, UTexture* Texture, TArray<FCanvasUVTri>& Triangles, uint8 BlendMode)
{
	if (!Canvas || !Canvas->Triangles || Triangles.IsEmpty())
		return;
	FCanvasTriangleItem Item(MoveTemp(Triangles), Texture ? Texture->Resource : nullptr);
	Item.BlendMode = static_cast<ESimpleElementBlendMode>(BlendMode);
	Canvas->DrawItem(Item);
}
