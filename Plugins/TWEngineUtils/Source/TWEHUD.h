#pragma once

#include "UI/Canvas/CanvasUVTri.h"
#include "World/HUD.h"
#include "TWEHUD.generated.h"

class UFont;
class UTexture;

/** A HUD that content can draw on. Outside the draw step its calls do nothing. */
UCLASS()
class ATWEHUD : public AHUD
{
	GENERATED_BODY()

public:
	/** Without a font it is the engine's medium one. The position is scaled along with the text only when asked for. */
	UFUNCTION()
	void TWDrawText(FString Text, FLinearColor Color, float ScreenX, float ScreenY, UFont* Font = nullptr,
		float Scale = 1.0f, bool bScalePosition = false);
	UFUNCTION()
	void TWDrawRect(FLinearColor RectColor, float ScreenX, float ScreenY, float ScreenW, float ScreenH);
	/** The thinnest line there is. */
	UFUNCTION()
	void TWDrawLine(float StartScreenX, float StartScreenY, float EndScreenX, float EndScreenY, FLinearColor LineColor);

	/** Takes the triangles out of the list. Without a texture they are flat. */
	static void DrawCanvasTriangles(
		UCanvas* Canvas, UTexture* Texture, TArray<FCanvasUVTri>& Triangles, uint8 BlendMode);
};
