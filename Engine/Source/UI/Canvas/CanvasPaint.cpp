#include "UI/Canvas/CanvasPaint.h"

#include "Object/Cast.h"
#include "UI/Canvas/MaterialInterface.h"
#include "UI/Canvas/Texture.h"

FCanvasPaint FCanvasPaint::From(const UObject* Source)
{
	if (const UMaterialInterface* Material = Cast<UMaterialInterface>(Source))
		return Material->GetPaint();
	FCanvasPaint Paint;
	if (const UTexture* Texture = Cast<UTexture>(Source))
		Paint.Texture = Texture->Resource;
	return Paint;
}
