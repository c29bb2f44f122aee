/*
 * Holds the button and the text that buy buttons share, without any behaviour of its own.
 */
#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2ShopItemBuyButtonWidget.generated.h"

class UPG2TextBlock;

/** Buys something. */
UCLASS()
class UPG2ShopItemBuyButtonWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Button* ButtonRef;
	UPROPERTY()
	UPG2TextBlock* TextRef;
};
