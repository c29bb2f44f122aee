/*
 * Tints the content with the colour that EffectMaterial has at the time of painting, so a change
 * to the material needs no copy of the colour here.
 */
#include "UI/Widgets/RetainerBox.h"

#include "UI/Widgets/DynamicMaterial.h"
#include "UI/Widgets/WidgetPainter.h"

UMaterialInstanceDynamic* URetainerBox::GetEffectMaterial()
{
	return MakeDynamic(EffectMaterial, this);
}

void URetainerBox::Paint(FWidgetPainter& Painter) const
{
	Painter.PaintTinted(*this, FCanvasPaint::From(EffectMaterial).Color);
}
