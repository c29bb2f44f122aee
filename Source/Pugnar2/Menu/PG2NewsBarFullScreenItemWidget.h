#pragma once

#include "Menu/ItemOfTheDay.h"
#include "UMG/Common/PG2PopupWidget.h"
#include "PG2NewsBarFullScreenItemWidget.generated.h"

class UPG2ShopBuyableItemBuyButtonWidget;
class UPG2ShopItemWidget;

/** The item of the day alone, for who is about to buy it. */
UCLASS()
class UPG2NewsBarFullScreenItemWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2ShopItemWidget* ShopItemWidgetRef;
	UPROPERTY() UPG2ShopBuyableItemBuyButtonWidget* BuyButtonWidgetRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	// clang-format on

	FSimpleDelegate OnBought;

	void SetUp(const FItemOfTheDay& NewOffer);
	UFUNCTION()
	void CloseButtonClicked() { Dismiss(); }
	UFUNCTION()
	void BuyButtonClicked();
	virtual void OnCloseRequested() override { Dismiss(); }
	virtual void OnProfileReplaced() override;

private:
	FItemOfTheDay Offer;
};
