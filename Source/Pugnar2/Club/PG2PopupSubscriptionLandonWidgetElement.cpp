#include "Club/PG2PopupSubscriptionLandonWidgetElement.h"

#include "Store/SubscriptionTexts.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2PopupSubscriptionLandonWidgetElement::SetMostPopular(bool bNewMostPopular)
{
	Super::SetMostPopular(bNewMostPopular);
	bMostPopularShown = bNewMostPopular && Discount < 1;
	UpdateSelectionVisuals();
}

void UPG2PopupSubscriptionLandonWidgetElement::SetBestValue(bool bNewBestValue)
{
	Super::SetBestValue(bNewBestValue);
	bBestValueShown = bNewBestValue && Discount < 1;
	UpdateSelectionVisuals();
}

void UPG2PopupSubscriptionLandonWidgetElement::SetOfferData(const FSubscriptionPlanOffer& Offer)
{
	Super::SetOfferData(Offer);
	if (StartButtonRef)
		StartButtonRef->SetVisibility(ESlateVisibility::HitTestInvisible);
	if (Offer.bFreeTrial)
		WidgetHelpers::SetText(StartButtonTextRef, GetText(TEXT("POPUPS"), TEXT("SUB_TRYNOW")));
	WidgetHelpers::SetText(
		YellowBadgeTrialTextRef, SubscriptionTexts::Get(TEXT("X_DAYS_FREE_TRIAL")).Replace(TEXT("<X>"), TEXT("3")));
	if (YellowBadgeCanvasPanelRef)
		YellowBadgeCanvasPanelRef->SetVisibility(
			Offer.bFreeTrial ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Collapsed);
}

void UPG2PopupSubscriptionLandonWidgetElement::UpdateSelectionVisuals()
{
	Super::UpdateSelectionVisuals();
	const FString Bar =
		Discount > 0 ? TEXT("IT_Subscription_landon_bf_bar_right") : TEXT("IT_Subscription_landon_red_bar_right");
	if (BackgroundChangeableImageRef)
		BackgroundChangeableImageRef->ShowAtlasItem(bSelected ? Bar + TEXT("_button") : Bar);
	if (BackgroundChangeableLeftImageRef)
		BackgroundChangeableLeftImageRef->ShowAtlasItem(Discount > 0 ? TEXT("IT_Subscription_landon_bf_bar_left")
				: bBestValueShown	? TEXT("IT_Subscription_landon_bar_left_red_ribbon")
				: bMostPopularShown ? TEXT("IT_Subscription_landon_bar_left_green_ribbon")
									: TEXT("IT_Subscription_landon_bar_plain_left"));
}
