#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2RTGFightButton.generated.h"

class UPG2ControllerRoadToGlory;
class UPG2Image;
class UPG2RhomboidButtonWidget;
class UPG2RhomboidPriceButtonWidget;
class UPG2TextBlock;

/** A fight on the road to glory: what it takes, and how many points it brings. */
UCLASS()
class UPG2RTGFightButton : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* PtsText;
	UPROPERTY() UPG2Image* FrameButton;
	UPROPERTY() UPG2RhomboidPriceButtonWidget* FightButton;
	/** For whoever owns one of the boxers; others can buy him here. */
	UPROPERTY() UPG2TextBlock* DoubleTextRef;
	UPROPERTY() UWidget* BuyHB;
	UPROPERTY() UPG2RhomboidButtonWidget* BuyButton;
	UPROPERTY() UWidget* PromoSizeBox;
	UPROPERTY() UPG2TextBlock* PromoValue;
	// clang-format on

	FSimpleDelegate OnNotEnoughTokens;
	FSimpleDelegate OnOfferClosed;

	/** From 1 to 4. */
	void Setup(int32 InLevel);
	void RefreshButton();

	UFUNCTION()
	void OnFightButtonReleased();
	UFUNCTION()
	void OnBuyButtonReleased();

private:
	int32 Level = 1;

	void RefreshOffer();
	UPG2ControllerRoadToGlory& GetRoad() const;
};
