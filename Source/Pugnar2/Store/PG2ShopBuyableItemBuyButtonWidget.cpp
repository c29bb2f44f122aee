/*
 * Fills the buy button with its price and gives it a plain or a promotional look. One flag, worked
 * out from the two prices, decides the pictures, the full price and the shine, so that these
 * always agree.
 */
#include "Store/PG2ShopBuyableItemBuyButtonWidget.h"

#include "Profile/PG2CurrencyTypes.h"
#include "Shared/CurrencyLook.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2ShopBuyableItemBuyButtonWidget::SetPrice(ECurrencyType CurrencyType, int32 Price, int32 FullPrice)
{
	// A full price of 0 means that there is none. 80 against 100 is a promotion, 100 against 100
	// is not.
	const bool bPromotion = FullPrice >= 1 && FullPrice != Price;
	const FString Look = bPromotion ? TEXT("promo") : TEXT("off");
	const auto ShowPicture = [](UPG2Image* Image, const FString& Name)
	{
		if (Image)
			Image->ShowAtlasItem(Name);
	};
	ShowPicture(LeftImageRef, TEXT("IT_NewStore_button_end_") + Look);
	ShowPicture(CenterImageRef, TEXT("IT_NewStore_button_") + Look);
	ShowPicture(RightImageRef, TEXT("IT_NewStore_button_end_") + Look);
	ShowPicture(CurrencyImageRef, FCurrencyLook::Find(CurrencyType).Icon);
	if (PriceTextRef)
		PriceTextRef->SetString(FString::FromInt(Price));
	if (FullPriceTextRef)
		FullPriceTextRef->SetString(FString::FromInt(FullPrice));
	if (FullPriceRef)
		FullPriceRef->SetVisibility(bPromotion ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Collapsed);
	// A shine that already plays isn't started anew when the price is set again. Zero loops means
	// that it repeats until it is stopped.
	if (!bPromotion)
		StopAnimation(ShineAnimationRef);
	else if (!IsAnimationPlaying(ShineAnimationRef))
		PlayAnimation(ShineAnimationRef, 0.0f, 0);
}
