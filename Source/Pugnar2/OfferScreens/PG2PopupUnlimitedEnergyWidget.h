#pragma once

#include "OfferScreens/PG2OfferBaseWidget.h"
#include "PG2PopupUnlimitedEnergyWidget.generated.h"

class UPG2ControllerStore;
enum class EStoreResult : int32;
struct FStorePurchase;

/** Sells condition without end, by the month. The terms lie behind a button. */
UCLASS()
class UPG2PopupUnlimitedEnergyWidget : public UPG2OfferBaseWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TitleUnlimitedTextBlockRef;
	UPROPERTY() UPG2TextBlock* TitleEnergyTextBlockRef;
	UPROPERTY() UPG2TextBlock* DescriptionTextBlockRef;
	/** The price. */
	UPROPERTY() UPG2TextBlock* TopTextBlockRef;
	UPROPERTY() UPG2RhomboidButtonWidget* BuySubscriptionButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* TermsOfServiceButtonRef;

	UPROPERTY() UWidget* TermsRef;
	UPROPERTY() UPG2TextBlock* TosFullText;
	UPROPERTY() UPG2Button* TOSCloseButton;
	UPROPERTY() UPG2RhomboidButtonWidget* OpenWWWButtonWidget;
	/** For who has subscribed to something. */
	UPROPERTY() UPG2RhomboidButtonWidget* ManageSubscriptionButtonRef;
	// clang-format on

	virtual void SetupOffer(const FOfferRequest& Request) override;
	virtual void OnCloseRequested() override;

protected:
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;

private:
	FString Where;

	UPG2ControllerStore& GetStore() const;
	void SetTexts();
	void ShowPrice();
	void OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored);
	// clang-format off
	UFUNCTION() void OnStartButtonReleased();
	UFUNCTION() void OnTermsOfServiceReleased();
	UFUNCTION() void OnCloseTOS();
	UFUNCTION() void LaunchTermsOfServiceWebsite();
	UFUNCTION() void ManageSubscriptionButtonReleased();
	// clang-format on
};
