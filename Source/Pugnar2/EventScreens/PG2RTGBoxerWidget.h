#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2RTGBoxerWidget.generated.h"

class UPG2ControllerRoadToGlory;
class UPG2Image;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** One of the two boxers of the road to glory. The player takes his side with a tap; later he can become him. */
UCLASS()
class UPG2RTGBoxerWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2RhomboidButtonWidget* BuyButton;
	UPROPERTY() UPG2Button* BoxerButton;
	/** Behind his name, where it can be tapped. */
	UPROPERTY() UWidget* PlateRef;
	UPROPERTY() UPG2TextBlock* DescTextRef;
	UPROPERTY() UPG2TextBlock* PromoValue;
	/** Him as an offer. */
	UPROPERTY() UWidget* BuyOverlay;
	UPROPERTY() UWidget* DiscountSB;
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	UPROPERTY() UPG2TextBlock* BoxerNameTextRef;
	UPROPERTY() UPG2Image* LightImage;
	UPROPERTY() UPG2Image* BoxerImage;
	// clang-format on

	enum class EView : uint8
	{
		Picture,
		/** Which side shall it be? */
		Choice,
		Hub
	};
	FSimpleDelegate OnBoxerSelected;
	FSimpleDelegate OnOfferClosed;

	void SetupBoxer(bool bRight);
	void RefreshVisuals(EView View);

	UFUNCTION()
	void OnBoxerButtonRealeased();
	UFUNCTION()
	void OnBuyButtonRealeased();

protected:
	virtual void NativeOnInitialized() override;

private:
	bool bIsRightBoxer = false;

	UPG2ControllerRoadToGlory& GetRoad() const;
};
