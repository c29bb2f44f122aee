#pragma once

#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "PG2ControlButtonRhomboidPriceLoaderWidget.generated.h"

class UPG2Image;

/** Has the price of a product as its caption, and can't be pressed before that is known. */
UCLASS()
class UPG2ControlButtonRhomboidPriceLoaderWidget : public UPG2RhomboidButtonWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Image* LoaderImageRef;
	UPROPERTY()
	UWidgetAnimation* TurnAnimationRef;
	FSimpleMulticastDelegate OnPriceAvailable;

	/** Does nothing without a product. */
	void SetupPriceLoader(const FString& InProductId, bool bInFlag = false);
	/** Empty for one that the store doesn't know. */
	FString GetProductPrice(const FString& InProductId) const;

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	FString ProductId;
	bool bWaiting = false;
	bool bFlag = false;
	float Countdown = 0.0f;

	void ShowWaiting(bool bShown);
	void ShowMissing();
};
