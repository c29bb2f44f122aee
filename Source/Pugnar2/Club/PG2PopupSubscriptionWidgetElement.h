#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2PopupSubscriptionWidgetElement.generated.h"

class UPG2Button;
class UPG2Image;
class UPG2TextBlock;

DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FOnSubscriptionWidgetElementButtonReleased, uint8, Period);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FOnSubscriptionWidgetElementStartButtonReleased, uint8, Period);

/** What a plan costs. Period 0 is the week, 1 the month and 2 the year. */
struct FSubscriptionPlanOffer
{
	uint8 Period = 0;
	/** Percent. */
	int32 Discount = 0;
	bool bFreeTrial = false;
	/** The platform's store has a price for it. */
	bool bOnSale = false;
	FString PeriodText;
	/** How long it is free at first. */
	FString TrialText;
	FString CurrentPrice;
	/** Without the discount. */
	FString RegularPrice;
	/** For a week or a day. */
	FString OnlyPerText;
	FString FakeOffText;
};

/** A plan of the club, to be chosen or bought. */
UCLASS()
class UPG2PopupSubscriptionWidgetElement : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() int32 Discount = 0;
	UPROPERTY() FOnSubscriptionWidgetElementButtonReleased OnButtonReleased;
	UPROPERTY() FOnSubscriptionWidgetElementStartButtonReleased OnStartButtonReleased;
	UPROPERTY() UPG2Button* MainButtonRef;
	UPROPERTY() UPG2Button* StartButtonRef;
	UPROPERTY() UPG2TextBlock* StartButtonTextRef;
	UPROPERTY() UPG2TextBlock* GreenBadgeTextRef;
	UPROPERTY() UPG2TextBlock* RedBadgeTextRef;
	UPROPERTY() UPG2TextBlock* DiscountValueTextRef;
	UPROPERTY() UPG2TextBlock* DiscountBadgeTextRef;
	UPROPERTY() UPG2TextBlock* PeriodTextRef;
	UPROPERTY() UPG2TextBlock* TrialTextRef;
	UPROPERTY() UPG2TextBlock* RegularPriceTextRef;
	UPROPERTY() UPG2TextBlock* CurrentPriceTextRef;
	UPROPERTY() UPG2TextBlock* CurrentPricePerPeriodTextRef;
	UPROPERTY() UPG2Image* BackgroundChangeableImageRef;
	UPROPERTY() UPG2Image* ActiveTriangleImageRef;
	UPROPERTY() UPG2Image* Star1ImageRef;
	UPROPERTY() UPG2Image* Star2ImageRef;
	UPROPERTY() UWidget* BestValueBadgeCanvasPanelRef;
	UPROPERTY() UWidget* MostPopularBadgeCanvasPanelRef;
	UPROPERTY() UWidget* DiscountBadgeCanvasPanelRef;
	UPROPERTY() UWidget* DiscountPercentBadgeCanvasPanelRef;
	UPROPERTY() UWidget* RegularPriceCanvasPanelRef;
	/** The frame around the chosen plan. */
	UPROPERTY() UWidget* FrameRef;
	UPROPERTY() UWidgetAnimation* Star1AnimationRef;
	UPROPERTY() UWidgetAnimation* Star2AnimationRef;
	UPROPERTY() UWidgetAnimation* ScaleUpDownAnimationRef;
	UPROPERTY() UWidgetAnimation* ArrowAnimationRef;
	// clang-format on

	virtual void SetDiscount(int32 Percent);
	/** Not for plans that are cheaper anyway. */
	virtual void SetMostPopular(bool bNewMostPopular);
	virtual void SetBestValue(bool bNewBestValue);
	virtual void SetOfferData(const FSubscriptionPlanOffer& Offer);
	void SetSelected(bool bNewSelected);

protected:
	int32 Period = 0;
	bool bSelected = false;
	/** How fast their animations play. */
	float SelectAnimationSpeed = 1.0f;
	float ArrowAnimationSpeed = 1.0f;

	virtual void NativeOnInitialized() override;
	virtual void UpdateSelectionVisuals();

	// clang-format off
	UFUNCTION() void ButtonReleased() { OnButtonReleased.Broadcast(static_cast<uint8>(Period)); }
	UFUNCTION() void StartButtonReleased() { OnStartButtonReleased.Broadcast(static_cast<uint8>(Period)); }
	// clang-format on
};
