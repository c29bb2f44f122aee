#include "OfferScreens/PG2NoAdsBadgeWidget.h"

#include "Shared/GameText.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NoAdsBadgeWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	WidgetHelpers::SetText(NoAdsTextBlockRef, GetText(TEXT("STORE"), TEXT("BLOCK_IS")));
}
