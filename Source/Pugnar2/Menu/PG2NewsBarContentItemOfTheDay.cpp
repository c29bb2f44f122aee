#include "Menu/PG2NewsBarContentItemOfTheDay.h"

#include "Game/PG2GameInstance.h"
#include "Menu/PG2NewsBarFullScreenItemWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Store/ItemTrade.h"
#include "Store/PG2ShopBuyableItemBuyButtonWidget.h"
#include "Store/PG2ShopItemWidget.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2AllStatsPage.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewsBarContentItemOfTheDay::SetUp(const FNewsBarConfiguration& NewsBarConfiguration)
{
	WidgetHelpers::SetText(WindowTitleTextRef, NewsBarConfiguration.WindowTitleText);
	WidgetHelpers::SetText(WindowMainTextRef, NewsBarConfiguration.WindowMainText);
	BackgroundImageRef->ShowAtlasItem(NewsBarConfiguration.WindowBgImage);
	Offer = FItemOfTheDay::Read(*GetPG2GameInstance(), NewsBarConfiguration.Item);
	// Without a price of its own it costs what it does in the shop.
	if (Offer.Item && Offer.Price.Amount < 1)
		Offer.Price = Offer.FullPrice = ItemTrade::GetPrice(*Offer.Item);
	AllStats->Initialize();
	AllStats->Show(Offer.Item);
	WidgetHelpers::Show(Item, Offer.Item != nullptr);
	WidgetHelpers::Show(ItemBuyButtonWidgetRef, Offer.Item != nullptr);
	if (!Offer.Item)
		return;
	Offer.Show(*GetPG2GameInstance(), *Item, *ItemBuyButtonWidgetRef);
	OnRelease(ItemBuyButtonWidgetRef, &UPG2NewsBarContentItemOfTheDay::BuyButtonReleased);
}

void UPG2NewsBarContentItemOfTheDay::BuyButtonReleased()
{
	auto* FullScreen = UPG2PopupWidget::Make<UPG2NewsBarFullScreenItemWidget>(GetHUD());
	if (!FullScreen)
		return;
	FullScreen->SetUp(Offer);
	FullScreen->OnBought = OnBought;
	FullScreen->Present();
}
