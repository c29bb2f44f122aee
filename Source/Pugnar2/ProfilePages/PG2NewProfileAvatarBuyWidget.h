#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileAvatarBuyWidget.generated.h"

class UPG2Image;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
enum class ECurrencyType : uint8;

/** The chosen picture in large, and whether the player wants to pay for it. */
UCLASS()
class UPG2NewProfileAvatarBuyWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* BuyButtonRef;
	UPROPERTY() UPG2Image* AvatarImageRef;
	UPROPERTY() UPG2Image* PriceTypeIconRef;
	UPROPERTY() UPG2TextBlock* PriceTextBoxRef;
	// clang-format on

	FSimpleDelegate OnBought;

	/** Shows the window. */
	void SetAvatar(const FString& InAvatarId, int32 InPrice, ECurrencyType InCurrency);

	UFUNCTION()
	void OnBuyButtonReleased();
	UFUNCTION()
	void OnCloseButtonReleased();

protected:
	virtual void NativeOnInitialized() override;

private:
	FString AvatarId;
	int32 Price = 0;
	ECurrencyType Currency;
};
