#include "OfferScreens/PG2ArenaIntroductionBadgeWidget.h"

#include "Shared/GameText.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2ArenaIntroductionBadgeWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	WidgetHelpers::SetText(TextRef, GetText(TEXT("ARENAS"), TEXT("BADGE")));
}
