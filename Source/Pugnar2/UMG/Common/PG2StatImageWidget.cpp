/*
 * Shows one statistic as its icon and its number, and skips the icon if the design has none.
 */
#include "UMG/Common/PG2StatImageWidget.h"

#include "Items/PG2Customizable.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2StatImageWidget::SetStat(EFighterStat Stat, int32 Value)
{
	if (StatImageRef)
		StatImageRef->ShowAtlasItem(GetStatIconName(Stat));
	WidgetHelpers::SetText(StatValueTextRef, FString::FromInt(Value));
}
