#include "Menu/PG2NewsBarFullScreenItemWidget.h"

#include "Game/PG2GameInstance.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ShopBuyableItemBuyButtonWidget.h"
#include "Store/PG2ShopItemWidget.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"

void UPG2NewsBarFullScreenItemWidget::SetUp(const FItemOfTheDay& NewOffer)
{
	Initialize();
	Offer = NewOffer;
	Offer.Show(*GetPG2GameInstance(), *ShopItemWidgetRef, *BuyButtonWidgetRef);
	OnRelease(BuyButtonWidgetRef, &UPG2NewsBarFullScreenItemWidget::BuyButtonClicked);
	OnRelease(CloseButtonRef, &UPG2NewsBarFullScreenItemWidget::CloseButtonClicked);
}

void UPG2NewsBarFullScreenItemWidget::OnProfileReplaced()
{
	if (!Offer.IsForSale(*GetPG2GameInstance()))
		Dismiss();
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
