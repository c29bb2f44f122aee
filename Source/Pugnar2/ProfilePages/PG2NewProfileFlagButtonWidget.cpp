#include "ProfilePages/PG2NewProfileFlagButtonWidget.h"

#include "Shared/PG2Countries.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewProfileFlagButtonWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(FlagButtonRef, &UPG2NewProfileFlagButtonWidget::FlagButtonReleased);
}

void UPG2NewProfileFlagButtonWidget::Setup(const FPG2Country& InCountry)
{
	Country = &InCountry;
	if (FlagImageRef)
		FlagImageRef->ShowAtlasItem(InCountry.FlagItem);
}

bool UPG2NewProfileFlagButtonWidget::SetSelected(const FString& CountryCode)
{
	const bool bSelected = CountryCode == Country->Code;
	WidgetHelpers::Show(SelectedFrameImageRef, bSelected);
	return bSelected;
}
