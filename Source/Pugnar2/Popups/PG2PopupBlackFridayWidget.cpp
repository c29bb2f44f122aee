#include "Popups/PG2PopupBlackFridayWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupDoubleOffer.h"
#include "Popups/PopupReport.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

static const TCHAR* const Place = TEXT("BlackFridayPopup");

void UPG2PopupBlackFridayWidget::Open(APG2HUD& HUD, const FString& Where)
{
	auto* Popup = Make<UPG2PopupBlackFridayWidget>(
		&HUD, HUD.GetGameInstance<UPG2GameInstance>()->GetControllerWidgets()->PopupBlackFridaydWidgetClass);
	if (!Popup)
		return;
	Popup->Where = Where;
	Popup->Present();
}

void UPG2PopupBlackFridayWidget::NativeOnInitialized()
{
	using WidgetHelpers::SetText;
	using F = UPG2PopupBlackFridayWidget;
	Super::NativeOnInitialized();
	OnRelease(CloseButtonRef, &F::CloseButtonReleased);
	OnRelease(VisitStoreButtonWidgetRef, &F::VisitStoreButtonReleased);
	VisitStoreButtonWidgetRef->SetButtonText(GetText(TEXT("POPUPS"), TEXT("VISIT STORE")));
	OnRelease(SeeOffersButtonWidgetRef, &F::SeeOffersButtonReleased);
	SeeOffersButtonWidgetRef->SetButtonText(GetText(TEXT("POPUPS"), TEXT("SEE_OFFERS")));
	SetText(SaleTextRef, GetText(TEXT("CUSTOMIZATION"), TEXT("SALE")));
	SetText(HCAndSCTextRef, GetText(TEXT("POPUPS"), TEXT("DIAMONDS_AND_COINS_PACKS")));
	SetText(BoxersTextRef, GetText(TEXT("CUSTOMIZATION"), TEXT("BOX_SKINS_1_15")));
	const FString Discounted = GetText(TEXT("POPUPS"), TEXT("DISCOUNTED")) + TEXT("!");
	SetText(Discounted1TextRef, Discounted);
	SetText(Discounted2TextRef, Discounted);
}

void UPG2PopupBlackFridayWidget::Leave(const TCHAR* Decision)
{
	Dismiss();
	PopupReport::SendDecision(*GetPG2GameInstance(), TEXT("popup.BlackFriday"), Decision, Where);
}

void UPG2PopupBlackFridayWidget::VisitStoreButtonReleased()
{
	Leave(TEXT("GoToStore"));
	UPG2PanelShopAndInventory::Open(*GetHUD(), ESIS_SHOP_DIAMONDS, Place);
}

void UPG2PopupBlackFridayWidget::SeeOffersButtonReleased()
{
	Leave(TEXT("GoToDoubleOffer"));
	UPG2PopupDoubleOffer::OpenPopup(*GetPG2GameInstance(), Place);
}
