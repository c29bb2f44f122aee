#pragma once

#include "HUD/TWHUDButton.h"
#include "PG2ControlButtonRhomboidCash.generated.h"

class UPG2ControlRectangle;
class UPG2ControlRhomboid;
class UTWHUDImage;
class UTWHUDTextBox;
enum class ECurrencyType : uint8;

/**
 * Buys something, perhaps in several steps at rising prices. The price stands beside the button and goes away with the
 * last step. Whoever listens to the click takes the money; a click by somebody who can't pay leads to no next step.
 */
UCLASS()
class UPG2ControlButtonRhomboidCash : public UTWHUDButton
{
	GENERATED_BODY()

public:
	static UPG2ControlButtonRhomboidCash* Create(UTWHUDObject* Parent, const FName& LayoutName,
		const FString& CaptionText, const FString& NewBoughtText, const TArray<int32>& Prices,
		const TArray<ECurrencyType>& NewCurrencies)
	{
		return Make<UPG2ControlButtonRhomboidCash>(
			Parent, LayoutName, CaptionText, NewBoughtText, Prices, NewCurrencies);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& CaptionText,
		const FString& NewBoughtText, const TArray<int32>& Prices, const TArray<ECurrencyType>& NewCurrencies);

	// What happens when everything is bought.

	bool bShowBoughtText = true;
	bool bRecolorWhenBought = false;
	bool bFadeOutWhenBought = false;
	bool bCollapseWhenBought = true;

	void SetColor(const FLinearColor& Color);
	void SetPriceList(const TArray<int32>& Prices, const TArray<ECurrencyType>& NewCurrencies, int32 NewStep = 0);
	void SetStep(int32 NewStep);
	/** Of the current step. */
	void SetPrice(int32 Price);
	/** 0 when everything is bought. */
	int32 GetPrice() const { return Prize.IsValidIndex(Step) ? Prize[Step] : 0; }
	ECurrencyType GetCurrency() const;
	bool CanAfford() const;
	/** The look of what is bought, or of what isn't yet. */
	void SetSelected(bool bSelected);
	/** Nothing to pay, or a video to watch. */
	void ShowRewardedVideo();

	virtual void SetSize(const FVector2D& NewSize) override;

protected:
	virtual void Click() override;
	/** What the price stands on. */
	virtual UTWHUDObject* MakePricePanel();

private:
	/** The price of each step. */
	UPROPERTY()
	TArray<int32> Prize;
	TArray<ECurrencyType> Currencies;
	int32 Step = 0;
	/** Set by whoever has heard of the click. */
	bool bPricesAreNew = false;
	FString CaptionString;
	FString BoughtText;

	UPROPERTY()
	UPG2ControlRhomboid* Background;
	UPROPERTY()
	UTWHUDTextBox* Caption;
	UPROPERTY()
	UTWHUDObject* PriceContainer;
	UPROPERTY()
	UTWHUDObject* PricePanel;
	UPROPERTY()
	UTWHUDTextBox* PriceText;
	/** Above and below the price, in the colour of the button. */
	UPROPERTY()
	UTWHUDImage* Lines[2];

	void PlaceParts();
	/** Where the price is while it can be seen, and where it goes to. */
	float GetPricePlace(bool bOpen) const;
	void UpdatePriceText();
	void NextStep();
	void ShowEverythingBought();
	void Fade(const TCHAR* TweenName, float* Value, float Target);
};
