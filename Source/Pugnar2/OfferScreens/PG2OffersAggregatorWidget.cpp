#include "OfferScreens/PG2OffersAggregatorWidget.h"

#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Offers/PG2ControllerOffers.h"
#include "OfferScreens/PG2OfferBaseWidget.h"
#include "OfferScreens/PG2OfferSale.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UI/Widgets/NamedSlot.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PageDots.h"

void UPG2OffersAggregatorWidget::Open()
{
	bClosableByBack = true;
	const UPG2ControllerOfferWidgets& Screens = *GetPG2GameInstance()->GetControllerOfferWidgets();
	OfferNames = Screens.FindOpenOffers().FilterByPredicate(
		[&Screens](const FString& Name) { return Screens.HasOfferWidget(Name); });
	if (OfferNames.Num() < 2)
		return Dismiss();
	OnClick(NextOfferButtonRef, &UPG2OffersAggregatorWidget::NextOfferButtonReleased);
	OnClick(PreviousOfferButtonRef, &UPG2OffersAggregatorWidget::PreviousOfferButtonReleased);
	ShowCurrentOffer();
	GetPG2GameInstance()->GetControllerGameEvents()->SendEvent(EGameEvent::OffersEntered);
}

void UPG2OffersAggregatorWidget::ShowCurrentOffer()
{
	UPG2ControllerWidgets* Widgets = GetPG2GameInstance()->GetControllerWidgets();
	if (UPG2OfferBaseWidget* Before = std::exchange(CurrentOfferWidget, nullptr))
		Widgets->ReleaseWidget(Before);
	FOfferRequest Request;
	Request.Offer = OfferNames[CurrentIndex];
	Request.Trigger = EOfferTrigger::OffersAggregator;
	Request.Place = UPG2ControllerOffers::GetOfferTriggerName(EOfferTrigger::OffersAggregator);
	Request.OnClosed = FSimpleDelegate::CreateUObject(this, &UPG2OffersAggregatorWidget::Dismiss);
	CurrentOfferWidget = GetPG2GameInstance()->GetControllerOfferWidgets()->CreateOfferWidget(Request);
	if (!CurrentOfferWidget || !OfferWidgetRef)
		return Dismiss();
	OfferWidgetRef->SetContent(CurrentOfferWidget);
	MarkDot();
}

void UPG2OffersAggregatorWidget::MarkDot()
{
	PageDots::Show(DotsContainerRef, OfferNames.Num(), CurrentIndex);
}

void UPG2OffersAggregatorWidget::Turn(int32 Step)
{
	if (!CurrentOfferWidget || CurrentOfferWidget->GetSale()->IsBusy())
		return;
	GetPG2GameInstance()->GetControllerOfferWidgets()->TurnOffers(OfferNames, CurrentIndex, Step);
	ShowCurrentOffer();
}

void UPG2OffersAggregatorWidget::OnCloseRequested()
{
	if (CurrentOfferWidget)
		CurrentOfferWidget->OnCloseRequested();
	else
		Dismiss();
}

void UPG2OffersAggregatorWidget::OnPopupClosed()
{
	Super::OnPopupClosed();
	GetPG2GameInstance()->GetControllerOfferWidgets()->OfferAggregatorWidget = nullptr;
}
