#pragma once

#include "Store/PG2ShopItemBuyButtonWidget.h"
#include "PG2ShopBuyableItemBuyButtonWidget.generated.h"

class UPG2Image;
enum class ECurrencyType : uint8;

/** Also says for how much, and looks better when that is less than usual. */
UCLASS()
class UPG2ShopBuyableItemBuyButtonWidget : public UPG2ShopItemBuyButtonWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* LeftImageRef;
	UPROPERTY() UPG2Image* CenterImageRef;
	UPROPERTY() UPG2Image* RightImageRef;
	UPROPERTY() UPG2Image* CurrencyImageRef;
	UPROPERTY() UPG2TextBlock* PriceTextRef;
	UPROPERTY() UWidget* FullPriceRef;
	UPROPERTY() UPG2TextBlock* FullPriceTextRef;
	UPROPERTY() UWidgetAnimation* ShineAnimationRef;
	// clang-format on

	/** Below 1, the full price is the price. */
	void SetPrice(ECurrencyType CurrencyType, int32 Price, int32 FullPrice);
};
