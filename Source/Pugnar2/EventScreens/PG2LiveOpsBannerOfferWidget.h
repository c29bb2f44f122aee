#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2LiveOpsBannerOfferWidget.generated.h"

class UPG2Image;
class UPG2LiveOpsWidget;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** An offer beside the tasks of a live event. The player may ask for the next one. */
UCLASS()
class UPG2LiveOpsBannerOfferWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2RhomboidButtonWidget* ExclusiveOfferButtonRef;
	UPROPERTY() UPG2Button* ExclusiveOfferAreaButtonRef;
	/** Only around an offer that can be had. */
	UPROPERTY() UWidget* OfferBlinkingFrameWidgetRef;
	UPROPERTY() UWidget* ExclusiveOfferDimmingImageRef;
	UPROPERTY() UPG2Image* BoxerOfferImageRef;
	UPROPERTY() UPG2Image* BoxerRewardsImageRef;
	/** The offer is a set, with something on top. */
	UPROPERTY() UWidget* SetBonusOverlay;
	UPROPERTY() UPG2TextBlock* SetTextRef;
	UPROPERTY() UPG2TextBlock* BonusTextRef;
	UPROPERTY() UPG2Image* BGImageRef;
	UPROPERTY() UPG2Image* WavingFlagRef;
	UPROPERTY() UWidgetAnimation* FlagWavingAnimationRef;
	UPROPERTY() UPG2TextBlock* HeadlineTextRef;
	UPROPERTY() UPG2TextBlock* DescriptionTextRef;
	UPROPERTY() UPG2Button* RefreshButtonRef;
	UPROPERTY() UPG2TextBlock* RefreshTextRef;
	UPROPERTY() UPG2TextBlock* CurrencyAmountTextRef;
	UPROPERTY() UPG2Image* CurrencyImageRef;
	UPROPERTY() UPG2LiveOpsWidget* LiveOpsWidget;
	// clang-format on

	/** Its name, as the shop knows it. */
	void ShowOffer(const FString& Offer);
	/** What the player has had stays where it was, but dark. */
	void SetAvailable(bool bAvailable);
	/** What the next offer costs; nothing for an event that has no other. Dim where the player can't have it. */
	void ShowRefreshPrice(int32 Amount, const TCHAR* Picture, bool bVideo, bool bUseful);
	/** The first is the headline. */
	void SetBannerStrings(const TArray<FString>& BannerStrings);

	UFUNCTION()
	void OfferButtonReleased();
	UFUNCTION()
	void RefreshButtonReleased();

protected:
	virtual void NativeOnInitialized() override;

private:
	FString OfferName;

	void FillBannerStrings();
	void ShowPictures();
};
