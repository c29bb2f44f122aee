#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BuyButtonWithDiscount.generated.h"

class UPG2ControlButtonRhomboidPriceLoaderWidget;
class UPG2TextBlock;

/** The button that buys an offer has the store's price on it, and beside it what a bargain would have cost before. */
UCLASS()
class UPG2BuyButtonWithDiscount : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UWidget* BadgeOverlayRef;
	UPROPERTY()
	UPG2TextBlock* PercentDiscountTextBoxRef;
	/** Crossed out. */
	UPROPERTY()
	UWidget* OldPriceBoxRef;
	UPROPERTY()
	UPG2TextBlock* OldPriceTextBlockRef;
	UPROPERTY()
	UPG2ControlButtonRhomboidPriceLoaderWidget* BuyButtonRef;
	/** 0 for an offer that is no bargain. */
	UPROPERTY()
	int32 DiscountPercent = 0;

	void SetupDiscount(const FString& OfferName, const FString& InProductId);
	/** Again as soon as the store tells a price. */
	UFUNCTION()
	void SetupPrice();

protected:
	virtual void NativeOnInitialized() override;

private:
	FString ProductId;
	bool bBadge = false;
};
