#include "OfferScreens/PG2PopupUnlimitedEnergyWidget.h"

#include "Game/PG2GameInstance.h"
#include "Offers/PG2ControllerOffers.h"
#include "Online/PlatformStore.h"
#include "Popups/PopupReport.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2ControllerStore.h"
#include "Store/SubscriptionTexts.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

UPG2ControllerStore& UPG2PopupUnlimitedEnergyWidget::GetStore() const
{
	return *GetPG2GameInstance()->GetControllerStore();
}

void UPG2PopupUnlimitedEnergyWidget::SetupOffer(const FOfferRequest& Request)
{
	using F = UPG2PopupUnlimitedEnergyWidget;
	Super::SetupOffer(Request);
	Where = Request.Place;
	OnRelease(BuySubscriptionButtonRef, &F::OnStartButtonReleased);
	OnRelease(TermsOfServiceButtonRef, &F::OnTermsOfServiceReleased);
	OnRelease(TOSCloseButton, &F::OnCloseTOS);
	OnRelease(OpenWWWButtonWidget, &F::LaunchTermsOfServiceWebsite);
	OnRelease(ManageSubscriptionButtonRef, &F::ManageSubscriptionButtonReleased);
	SetTexts();
	OnCloseTOS();
	GetStore().OnPricesReceived.AddUObject(this, &F::ShowPrice);
	GetStore().OnPurchaseResult.AddUObject(this, &F::OnPurchaseResult);
	GetStore().TriggerQuery();
}

void UPG2PopupUnlimitedEnergyWidget::SetTexts()
{
	using WidgetHelpers::SetText;
	SetText(TitleUnlimitedTextBlockRef, SubscriptionTexts::Get(TEXT("TEXT_UNLIMITED")));
	SetText(TitleEnergyTextBlockRef, GetText(TEXT("POPUPS"), TEXT("ENERGY")));
	SetText(DescriptionTextBlockRef, GetText(TEXT("POPUPS"), TEXT("UNLIMITED_ENERGY_REFILL")));
	TermsOfServiceButtonRef->SetButtonText(SubscriptionTexts::Get(TEXT("ToS_PP")));
	TermsOfServiceButtonRef->SetButtonColor(PaletteSlate);
	OpenWWWButtonWidget->SetButtonText(SubscriptionTexts::Get(TEXT("ToS_PP")));
	ManageSubscriptionButtonRef->SetButtonText(SubscriptionTexts::Get(TEXT("MANAGE_SUBS")));
	WidgetHelpers::Show(ManageSubscriptionButtonRef, GetStore().IsSubscriptionActive(StoreSubscription_Any));
	BuySubscriptionButtonRef->SetButtonText(GetText(TEXT("POPUPS"), TEXT("BUY_NOW")));
	ShowPrice();
}

void UPG2PopupUnlimitedEnergyWidget::ShowPrice()
{
	const FString Price = GetStore().GetSubscriptionPrice(StoreSubscription_Micro);
	WidgetHelpers::SetText(TopTextBlockRef,
		Price.IsEmpty() ? GetStore().GetMissingPriceText()
						: Price + TEXT("/") + SubscriptionTexts::Get(TEXT("PER_MONTH")));
	WidgetHelpers::SetText(TosFullText,
		SubscriptionTexts::GetLegalText(SubscriptionTexts::Get(TEXT("TEXT_UNLIMITED")), Price, TEXT("APPSTORE")));
}

void UPG2PopupUnlimitedEnergyWidget::OnStartButtonReleased()
{
	GetStore().BuySubscriptionByType(StoreSubscription_Micro);
}

void UPG2PopupUnlimitedEnergyWidget::OnTermsOfServiceReleased()
{
	WidgetHelpers::Show(TermsRef, true);
}

void UPG2PopupUnlimitedEnergyWidget::OnCloseTOS()
{
	WidgetHelpers::Show(TermsRef, false);
}

void UPG2PopupUnlimitedEnergyWidget::LaunchTermsOfServiceWebsite()
{
	SubscriptionTexts::OpenTerms(*GetPG2GameInstance());
}

void UPG2PopupUnlimitedEnergyWidget::ManageSubscriptionButtonReleased()
{
	IPlatformStore::Get().ShowSubscriptions();
}

void UPG2PopupUnlimitedEnergyWidget::OnCloseRequested()
{
	if (TermsRef && TermsRef->IsVisible())
		return OnCloseTOS();
	PopupReport::SendUnlimitedDecision(*GetPG2GameInstance(), false, Where);
	CloseOffer(TEXT("Exit"));
}

void UPG2PopupUnlimitedEnergyWidget::OnPurchaseResult(
	EStoreResult Result, const FStorePurchase& Purchase, bool bRestored)
{
	if (!IsStoreSuccess(Result) || !PG2StoreSubscriptions::IsProductOfType(Purchase.ProductId, StoreSubscription_Micro))
		return;
	PopupReport::SendUnlimitedDecision(*GetPG2GameInstance(), true, Where);
	CloseOffer(TEXT("Buy"));
}

void UPG2PopupUnlimitedEnergyWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	GetStore().OnPricesReceived.RemoveAll(this);
	GetStore().OnPurchaseResult.RemoveAll(this);
	Super::ReleaseSlateResources(bReleaseChildren);
}
