#pragma once

#include "Items/PG2Customizable.h"

class UPG2GameInstance;
class UPG2ShopBuyableItemBuyButtonWidget;
class UPG2ShopItemWidget;

/** An item at a special price, as the news and a popup offer it. */
struct FItemOfTheDay
{
	/** Null for one that nobody knows. */
	const FCustomizable* Item = nullptr;
	FCustomizable::FPrice Price;
	/** What it costs on other days. The same, if nobody says so. */
	FCustomizable::FPrice FullPrice;

	/** "Item glo_com01_01,5 HC,10 HC". The last part may be missing. */
	static FItemOfTheDay Read(const UPG2GameInstance& Game, const FString& Text);
	/** Known, not the fighter's yet, and not dearer than usual. */
	bool IsForSale(const UPG2GameInstance& Game) const;
	/** With its price on the button. */
	void Show(
		const UPG2GameInstance& Game, UPG2ShopItemWidget& Card, UPG2ShopBuyableItemBuyButtonWidget& BuyButton) const;
	/** Title, text and item of today's popup, with ";" between them; empty on most days. */
	static FString FindPopupContent(const UPG2GameInstance& Game);
};
