/*
 * Shows a price as an icon and a value; an empty value hides both, though the icon is still set.
 */
#include "UMG/Common/PG2RhomboidPriceButtonWidget.h"

#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2RhomboidPriceButtonWidget::SetPrice(const FString& Icon, const FString& Value)
{
	WidgetHelpers::Show(IconImageRef, !Value.IsEmpty());
	WidgetHelpers::Show(ValueTextRef, !Value.IsEmpty());
	WidgetHelpers::SetText(ValueTextRef, Value);
	if (IconImageRef)
		IconImageRef->ShowAtlasItem(Icon);
}
