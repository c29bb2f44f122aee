#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2OfferBaseWidget.generated.h"

class UPG2BonusesFrameWidget;
class UPG2Button;
class UPG2BuyButtonWithDiscount;
class UPG2ControlTimerWidget;
class UPG2Image;
class UPG2NoAdsBadgeWidget;
class UPG2OfferSale;
class UPG2OfferTimerWidget;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
class UPanelWidget;
struct FOfferRequest;
struct FRowContentStruct;

/**
 * An offer: who or what it is, what the player gets, and the buttons with which he does. Each offer is a class of the
 * content, which says what is in it and how it looks.
 */
UCLASS()
class UPG2OfferBaseWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2BuyButtonWithDiscount* DiscountWidget;
	UPROPERTY() UPG2RhomboidButtonWidget* WatchAdButtonRef;
	UPROPERTY() UPG2TextBlock* OrTextRef;
	/** Until the videos count from the start again. */
	UPROPERTY() UPG2ControlTimerWidget* ControlTimerWidgetRef;
	UPROPERTY() UPG2NoAdsBadgeWidget* NoAdsBadgeRef;
	/** Until the offer itself is over. */
	UPROPERTY() UPG2OfferTimerWidget* LimitedOfferTimerRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	/** Over all of it while the store or a video has the word. */
	UPROPERTY() UWidget* InputBlocker;
	UPROPERTY() UPG2TextBlock* NameTextBlockRef;
	UPROPERTY() UPG2BonusesFrameWidget* BonusFrameWidgetRef;
	/** All within it show what the clothes of the offer do. */
	UPROPERTY() UPanelWidget* StatWidgetHorizontalBox;
	UPROPERTY() UPG2TextBlock* DescriptionLine2TextBlockRef;
	UPROPERTY() UPG2TextBlock* DescriptionLine3TextBlockRef;

	/** Its name in the settings. */
	UPROPERTY(EditDefaultsOnly) FString OfferId;
	/** The boxer who comes with it, if any. */
	UPROPERTY(EditDefaultsOnly) FString SkinId;
	/** The boxer's own boost, which has a name and a description. */
	UPROPERTY(EditDefaultsOnly) FString AbilityId;
	/** By the name of the text block: "POPUPS/FIGHT PACK". */
	UPROPERTY(EditDefaultsOnly) TMap<FString, FString> Texts;
	/** By the name of the image: what it shows of the HUD's atlases. */
	UPROPERTY(EditDefaultsOnly) TMap<FString, FString> Pictures;
	// clang-format on

	/** Once, before it is shown. */
	virtual void SetupOffer(const FOfferRequest& Request);
	/** "Exit", "Buy", "BuyForRV" or "Restore". */
	void CloseOffer(const TCHAR* Decision);
	const UPG2OfferSale* GetSale() const { return Sale; }
	/** +20,000 XP */
	static FString FormatXPText(int32 Amount);

	virtual void OnCloseRequested() override;

protected:
	UPROPERTY()
	UPG2OfferSale* Sale;

	void ShowText(const FString& BlockName, const FString& Text) const;
	void ShowPicture(const FString& ImageName, const FString& Picture) const;
	void ShowBoxer(const FString& Skin, const FString& Ability);
	void ShowItemStats() const;
	void ShowRewards() const;
	/** A number and its picture. */
	FString DescribeReward(const FString& Reward) const;

private:
	FSimpleDelegate OnClosed;
	FString Place;
	bool bClosed = false;

	void ShowTimeLeft();
	void BindButtons();
	void UpdateButtons();
	UFUNCTION()
	void OnBuyButtonReleased();
	UFUNCTION()
	void OnWatchAdButtonReleased();
	UFUNCTION()
	void OnCloseButtonPressed() { OnCloseRequested(); }

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;
	/** Whether there are videos is asked once a second. */
	float WatchAdRefreshCountdown = 0.0f;
};
