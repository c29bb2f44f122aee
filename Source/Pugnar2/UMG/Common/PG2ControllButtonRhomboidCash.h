#pragma once

#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "PG2ControllButtonRhomboidCash.generated.h"

class UHorizontalBox;
class UPG2Image;
class UPG2PriceLoaderWidget;
class USizeBox;
class USpacer;
enum class ECurrencyType : uint8;

/** Says what something costs: an amount with the picture of its currency, or a price in money. */
UCLASS()
class UPG2ControllButtonRhomboidCash : public UPG2RhomboidButtonWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* CurrencyImageRef;
	UPROPERTY() UPG2Image* CurrenySpendImage;
	UPROPERTY() UHorizontalBox* IconBgHorizontalBox;
	UPROPERTY() UPG2TextBlock* CurrencyTextBlockRef;
	UPROPERTY() USpacer* CurrencySpacer;
	UPROPERTY() USizeBox* CurrencySB;
	UPROPERTY() UPG2TextBlock* ValueTextBlockRef;
	UPROPERTY() UPG2PriceLoaderWidget* PriceLoader;
	// clang-format on

	/** The extra is what the condition is refilled to, or how many videos there are to watch. */
	void SetupCurrency(ECurrencyType Kind, int32 Value, int32 Extra = 0);
	/** Where the first amount is what one gets, this is what one pays it with; the currency's text says how much. */
	void SetSpendCurrencyIcon(ECurrencyType Kind);
	void SetCurrencyText(const FString& Text);
	void SetupPriceFromStore(const FString& InProductId, bool bFlag = false);
	void OnPriceLoaded();

	/** Empty for a currency without one. */
	static FString GetCurrencyIcon(ECurrencyType Kind, bool bGold = true);

private:
	FString ProductId;

	void ShowValue(bool bShown, const FString& Text = FString());
};
