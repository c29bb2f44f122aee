#include "Club/PG2PopupSubscriptionWidgetElement.h"

#include "Store/SubscriptionTexts.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;

namespace
{
/** What lies behind them can still be touched. */
void ShowUntouchable(UWidget* Widget, bool bShown)
{
	if (Widget)
		Widget->SetVisibility(bShown ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Collapsed);
}
}

void UPG2PopupSubscriptionWidgetElement::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	using F = UPG2PopupSubscriptionWidgetElement;
	OnRelease(StartButtonRef, &F::StartButtonReleased);
	OnRelease(MainButtonRef, &F::ButtonReleased);
	SetText(StartButtonTextRef, SubscriptionTexts::Get(TEXT("TEXT_START")).ToUpper());
	SetText(RedBadgeTextRef, TEXT("BEST VALUE"));
	SetText(GreenBadgeTextRef, TEXT("MOST POPULAR"));
	UpdateSelectionVisuals();
}

void UPG2PopupSubscriptionWidgetElement::SetMostPopular(bool bNewMostPopular)
{
	ShowUntouchable(MostPopularBadgeCanvasPanelRef, bNewMostPopular && Discount < 1);
}

void UPG2PopupSubscriptionWidgetElement::SetBestValue(bool bNewBestValue)
{
	ShowUntouchable(BestValueBadgeCanvasPanelRef, bNewBestValue && Discount < 1);
}

void UPG2PopupSubscriptionWidgetElement::SetDiscount(int32 Percent)
{
	Discount = Percent;
	ShowUntouchable(DiscountBadgeCanvasPanelRef, Discount >= 1);
	ShowUntouchable(DiscountPercentBadgeCanvasPanelRef, Discount >= 1);
	if (Discount < 1)
		return;
	SetText(DiscountValueTextRef, FString::Printf(TEXT("-%d%%"), Discount));
	SetText(DiscountBadgeTextRef, SubscriptionTexts::Get(TEXT("DISCOUNT")));
	SetMostPopular(false);
	SetBestValue(false);
}

void UPG2PopupSubscriptionWidgetElement::SetOfferData(const FSubscriptionPlanOffer& Offer)
{
	Period = Offer.Period;
	SetText(PeriodTextRef, Offer.PeriodText);
	const FString& Promise = Offer.FakeOffText.Len() > 1 ? Offer.FakeOffText : Offer.TrialText;
	SetText(TrialTextRef, Promise);
	ShowUntouchable(TrialTextRef, !Promise.IsEmpty());
	SetText(CurrentPriceTextRef, Offer.CurrentPrice);
	for (UPG2Button* Button : {MainButtonRef, StartButtonRef})
	{
		if (Button)
			Button->SetIsEnabled(Offer.bOnSale);
	}
	// What isn't seen takes no room from the price.
	SetText(RegularPriceTextRef, Offer.Discount > 0 ? Offer.RegularPrice : FString());
	SetText(CurrentPricePerPeriodTextRef, Offer.OnlyPerText);
	if (RegularPriceCanvasPanelRef)
		RegularPriceCanvasPanelRef->SetRenderOpacity(Offer.Discount > 0 ? 1.0f : 0.0f);
}

void UPG2PopupSubscriptionWidgetElement::SetSelected(bool bNewSelected)
{
	if (bSelected == bNewSelected)
		return;
	bSelected = bNewSelected;
	PlayAnimation(ScaleUpDownAnimationRef, 0.0f, 1,
		bSelected ? EUMGSequencePlayMode::Forward : EUMGSequencePlayMode::Reverse, SelectAnimationSpeed);
	UpdateSelectionVisuals();
	for (UWidgetAnimation* Animation : {Star1AnimationRef, Star2AnimationRef, ArrowAnimationRef})
	{
		const float Speed = Animation == ArrowAnimationRef ? ArrowAnimationSpeed : 1.0f;
		if (bSelected)
			PlayAnimation(Animation, 0.0f, 0, EUMGSequencePlayMode::Forward, Speed);
		else
			StopAnimation(Animation);
	}
}

void UPG2PopupSubscriptionWidgetElement::UpdateSelectionVisuals()
{
	if (BackgroundChangeableImageRef)
		BackgroundChangeableImageRef->ShowAtlasItem(
			bSelected ? TEXT("IT_Subscription_gold_bar_right_button") : TEXT("IT_Subscription_gold_bar_right"));
	for (UWidget* Widget : {static_cast<UWidget*>(ActiveTriangleImageRef), static_cast<UWidget*>(Star1ImageRef),
			 static_cast<UWidget*>(Star2ImageRef), FrameRef})
		ShowUntouchable(Widget, bSelected);
}
