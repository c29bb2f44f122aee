#include "OfferScreens/PG2BuyButtonWithDiscount.h"

#include "Game/PG2GameInstance.h"
#include "Offers/PG2ControllerOffersExtraElements.h"
#include "UMG/Common/PG2ControlButtonRhomboidPriceLoaderWidget.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2BuyButtonWithDiscount::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	WidgetHelpers::Show(BadgeOverlayRef, false);
	WidgetHelpers::Show(OldPriceBoxRef, false);
	if (BuyButtonRef)
		BuyButtonRef->OnPriceAvailable.AddUObject(this, &UPG2BuyButtonWithDiscount::SetupPrice);
}

void UPG2BuyButtonWithDiscount::SetupDiscount(const FString& OfferName, const FString& InProductId)
{
	ProductId = InProductId;
	const UPG2ControllerOffersExtraElements* Discounts = GetPG2GameInstance()->GetControllerOffersExtraElements();
	FString Group;
	if (Discounts && Discounts->FindDiscountGroup(OfferName, Group))
	{
		DiscountPercent = Discounts->GetPriceReductionPercentage(OfferName, Group);
		bBadge = Discounts->IsBadgeEnabled();
	}
	if (BuyButtonRef)
		BuyButtonRef->SetupPriceLoader(ProductId);
	SetupPrice();
}

void UPG2BuyButtonWithDiscount::SetupPrice()
{
	const FString Price = BuyButtonRef ? BuyButtonRef->GetProductPrice(ProductId) : FString();
	const bool bBargain = DiscountPercent > 0 && !Price.IsEmpty();
	WidgetHelpers::Show(OldPriceBoxRef, bBargain);
	WidgetHelpers::Show(BadgeOverlayRef, bBargain && bBadge);
	if (!bBargain)
		return;
	WidgetHelpers::SetText(
		OldPriceTextBlockRef, UPG2ControllerOffersExtraElements::GetPriceBeforeDiscount(Price, DiscountPercent));
	WidgetHelpers::SetText(PercentDiscountTextBoxRef, FString::Printf(TEXT("-%d%%"), DiscountPercent));
}
