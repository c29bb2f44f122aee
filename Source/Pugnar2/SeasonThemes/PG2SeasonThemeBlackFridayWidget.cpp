#include "SeasonThemes/PG2SeasonThemeBlackFridayWidget.h"

#include "Core/Text.h"
#include "Events/EventOffers.h"
#include "Shared/GameText.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2TextBlock.h"

static void SetText(UPG2TextBlock* Block, const TCHAR* Table, const TCHAR* Key)
{
	if (Block)
		Block->SetString(GetText(Table, Key));
}

void UPG2SeasonThemeBlackFridayWidget::NativeConstruct()
{
	Super::NativeConstruct();
	SetText(FirstTopLineTextRef, TEXT("POPUPS"), TEXT("BLACK_FRIDAY"));
	SetText(FirstBottomLineTextRef, TEXT("CUSTOMIZATION"), TEXT("SALE"));
	SetText(SecondTextRef, TEXT("POPUPS"), TEXT("TAP_HERE"));
	OnRelease(OpenBlackFridayOfferButtonRef, &UPG2SeasonThemeBlackFridayWidget::OpenBlackFridayOfferButtonReleased);
}

void UPG2SeasonThemeBlackFridayWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (OpenBlackFridayOfferButtonRef)
		OpenBlackFridayOfferButtonRef->SetVisibility(
			IsNewsBarShown() ? ESlateVisibility::Collapsed : ESlateVisibility::Visible);
}

void UPG2SeasonThemeBlackFridayWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	if (OpenBlackFridayOfferButtonRef)
		OpenBlackFridayOfferButtonRef->OnReleased.RemoveDynamic(
			this, &UPG2SeasonThemeBlackFridayWidget::OpenBlackFridayOfferButtonReleased);
	Super::ReleaseSlateResources(bReleaseChildren);
}

void UPG2SeasonThemeBlackFridayWidget::OpenBlackFridayOfferButtonReleased()
{
	if (FEventOffers::Show)
		FEventOffers::Show(TEXT("BlackFridayPopup"), EOfferTrigger::SeasonThemeBlackFriday, {});
}

UWidget* UPG2SeasonThemeBlackFridayWidget::GetTop() const
{
	return TopHorizontalBoxRef;
}
