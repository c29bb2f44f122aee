#include "Menu/PG2NewsBarFullScreenItemWidget.h"

#include "Game/PG2GameInstance.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ShopBuyableItemBuyButtonWidget.h"
#include "Store/PG2ShopItemWidget.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewsBarFullScreenItemWidget::SetUp(const FItemOfTheDay& NewOffer)
{
	Initialize();
	Offer = NewOffer;
	ShopItemWidgetRef->Setup(EShopItemMode::Reward,
		GetPG2GameInstance()->GetControllerShopInventory()->GetItemShopInfo(Offer.Item->ItemUID));
	BuyButtonWidgetRef->Initialize();
	BuyButtonWidgetRef->SetPrice(Offer.Price.Currency, Offer.Price.Amount, Offer.FullPrice.Amount);
	WidgetHelpers::SetText(BuyButtonWidgetRef->TextRef, GetText(TEXT("STORE"), TEXT("BUY")));
	BuyButtonWidgetRef->ButtonRef->OnReleased.AddUniqueDynamic(
		this, &UPG2NewsBarFullScreenItemWidget::BuyButtonClicked);
	CloseButtonRef->OnReleased.AddUniqueDynamic(this, &UPG2NewsBarFullScreenItemWidget::CloseButtonClicked);
}

void UPG2NewsBarFullScreenItemWidget::BuyButtonClicked()
{
	// A quick finger comes twice.
	if (!Offer.IsForSale(*GetPG2GameInstance())
		|| !GetPG2GameInstance()->GetControllerShopInventory()->BuyItem(Offer.Item, &Offer.Price))
		return;
	Dismiss();
	GetPG2GameInstance()->GetControllerNewsBar()->HideNewsBar(false);
	OnBought.ExecuteIfBound();
}
