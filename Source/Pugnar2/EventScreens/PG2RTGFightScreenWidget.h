#pragma once

#include "Store/PG2StoreItemData.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2RTGFightScreenWidget.generated.h"

class UPG2ControllButtonRhomboidCash;
class UPG2RTGFightButton;
class UPG2RTGRectInfoWidget;
class UPG2TextBlock;

/** The player chooses how much he risks for the next fight on the road to glory, and gets the tokens for it. */
UCLASS()
class UPG2RTGFightScreenWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2RTGFightButton* FightButton1;
	UPROPERTY() UPG2RTGFightButton* FightButton2;
	UPROPERTY() UPG2RTGFightButton* FightButton3;
	UPROPERTY() UPG2RTGFightButton* FightButton4;
	UPROPERTY() UPG2TextBlock* NotEnoughTokensText;
	UPROPERTY() UPG2TextBlock* TokensAmountText;
	UPROPERTY() UPG2TextBlock* TokensText;
	UPROPERTY() UPG2RTGRectInfoWidget* StageInfoRectWidget;
	UPROPERTY() UPG2RTGRectInfoWidget* DifficultyInfoRectWidget;
	/** Tokens for diamonds. */
	UPROPERTY() UPG2ControllButtonRhomboidCash* TokenHCbutton;
	/** And for money. */
	UPROPERTY() UPG2ControllButtonRhomboidCash* TokenSmallIapButton;
	UPROPERTY() UPG2ControllButtonRhomboidCash* TokenBigIapButton;
	// clang-format on

	FSimpleDelegate OnTokenPurchaseStarted;

	UFUNCTION()
	void RefreshButtons();
	UFUNCTION()
	void ShowNotEnoughTokensText();
	UFUNCTION()
	void OnBuyButtonWithHcRealeased();
	UFUNCTION()
	void OnBuyButtonIapSmallRealeased() { BuyTokenPack(0); }
	UFUNCTION()
	void OnBuyButtonIapBigRealeased() { BuyTokenPack(1); }

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	/** The small one comes first. */
	TArray<FStoreItemData> TokenPacks;
	/** As the button for diamonds shows them. */
	int32 TokenCost = 0;
	int32 TokenAmount = 0;

	TArray<UPG2RTGFightButton*> GetButtons() const;
	int32 GetSetting(const TCHAR* Key) const;
	void SetUpTokenPurchase();
	/** What the platform's store doesn't have isn't for sale. */
	void ShowTokenPacks();
	void BuyTokenPack(int32 Index);
};
