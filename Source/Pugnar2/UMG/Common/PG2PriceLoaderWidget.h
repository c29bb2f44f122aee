#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2PriceLoaderWidget.generated.h"

class UPG2Image;

/** Turns until the store knows what a product costs. */
UCLASS()
class UPG2PriceLoaderWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Image* LoaderImageRef;
	UPROPERTY()
	UWidgetAnimation* TurnAnimationRef;
	FSimpleMulticastDelegate OnPriceAvailable;

	/** Does nothing without a product. */
	void StartLoading(const FString& InProductId, bool bInFlag = false);

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	FString ProductId;
	bool bWaiting = false;
	bool bFlag = false;
	float Countdown = 0.0f;
};

/** Asks the store only now and then. The countdown belongs to the caller; true when the price has come. */
bool PollStorePrice(const UPG2UserWidget& Widget, const FString& ProductId, float DeltaTime, float& Countdown);
