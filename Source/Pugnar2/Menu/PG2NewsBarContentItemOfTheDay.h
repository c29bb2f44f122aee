#pragma once

#include "Menu/ItemOfTheDay.h"
#include "Menu/PG2NewsBarContentInterface.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewsBarContentItemOfTheDay.generated.h"

class UPG2AllStatsPage;
class UPG2Image;
class UPG2ShopBuyableItemBuyButtonWidget;
class UPG2ShopItemWidget;
class UPG2TextBlock;

/** An item that costs less today, what it would do for the fighter, and the way to buy it. */
UCLASS()
class UPG2NewsBarContentItemOfTheDay : public UPG2UserWidget, public IPG2NewsBarContentInterface
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* WindowTitleTextRef;
	UPROPERTY() UPG2TextBlock* WindowMainTextRef;
	UPROPERTY() UPG2Image* BackgroundImageRef;
	UPROPERTY() UPG2ShopItemWidget* Item;
	UPROPERTY() UPG2AllStatsPage* AllStats;
	UPROPERTY() UPG2ShopBuyableItemBuyButtonWidget* ItemBuyButtonWidgetRef;
	// clang-format on

	FSimpleDelegate OnBought;

	virtual void SetUp(const FNewsBarConfiguration& NewsBarConfiguration) override;
	UFUNCTION()
	void BuyButtonReleased();

private:
	FItemOfTheDay Offer;
};
