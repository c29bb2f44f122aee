#include "Club/PG2PopupMicroSubscription.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Popups/PopupReport.h"
#include "Profile/PG2PlayerProfile.h"
#include "Store/PG2ControllerStore.h"
#include "Store/SubscriptionTexts.h"

namespace
{
const TCHAR* const Table = TEXT("STORE");
}

UPG2PopupMicroSubscription* UPG2PopupMicroSubscription::Create(UTWHUDObject* Parent, const FString& From)
{
	UPG2PopupMicroSubscription* Popup = NewObject<UPG2PopupMicroSubscription>();
	Popup->From = From;
	Popup->Init(Parent);
	return Popup;
}

UPG2ControllerStore& UPG2PopupMicroSubscription::GetStore() const
{
	return *GetGame().GetControllerStore();
}

void UPG2PopupMicroSubscription::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	bFullScreen = true;
	GetAssets().AppendLayoutPopupMicroSubscription(LayoutsArray);
	UTWHUDImage* Backdrop = MakeImage(this, NAME_None, TEXT("IT_Tournaments_BG"));
	Backdrop->SetSize(Size);
	for (const TCHAR* Picture :
		{TEXT("energy_drink_left_bg"), TEXT("energy_drink_right_bg"), TEXT("unlimited_condition_glow_bg")})
		MakeImage(this, Picture);
	MakeNoAdsRibbon();
	MakeTexts();
	MakeButtons();
	GetStore().OnPurchaseResult.AddUObject(this, &UPG2PopupMicroSubscription::OnPurchaseResult);
	GetStore().OnPricesReceived.AddUObject(this, &UPG2PopupMicroSubscription::ShowPrice);
	GetStore().TriggerQuery();
	ShowPrice();
}

void UPG2PopupMicroSubscription::MakeTexts()
{
	const UPG2HUDAssets& Assets = GetAssets();
	MakeText(this, TEXT("area_text_offer_name_line_1"), GetText(Table, TEXT("TEXT_UNLIMITED")), Assets.FontHandle200,
		PaletteLightOrange);
	MakeText(this, TEXT("area_text_offer_name_line_2"), GetText(TEXT("CONDITION_POPUP_REFILL"), TEXT("CONDITION")),
		Assets.FontHandle100);
	PriceText = MakeText(this, TEXT("area_text_prize"), FString(), Assets.FontHandle52);
	LegalText = MakeText(this, TEXT("area_text_tiny_descrption"), FString(), Assets.FontHandle32);
}

void UPG2PopupMicroSubscription::MakeButtons()
{
	MakeButton(this, TEXT("area_btn_start"), GetText(Table, TEXT("TEXT_START")), PaletteRed,
		[this] { GetStore().BuySubscriptionByType(StoreSubscription_Micro); });
	MakeButton(this, TEXT("area_btn_Terms_of_services"), GetText(Table, TEXT("ToS_PP")), PaletteSlate,
		[this] { SubscriptionTexts::OpenTerms(GetGame()); });
	MakeCross(this, TEXT("icon_x_tap_area"), TEXT("icon_x"),
		[this]
		{
			PopupReport::SendUnlimitedDecision(GetGame(), false, From);
			OnCloseRequested();
		});
}

void UPG2PopupMicroSubscription::ShowPrice()
{
	const FString Price = GetStore().GetSubscriptionPrice(StoreSubscription_Micro);
	PriceText->SetText(
		Price.IsEmpty() ? GetStore().GetMissingPriceText() : Price + TEXT("/") + GetText(Table, TEXT("PER_MONTH")));
	LegalText->SetText(
		SubscriptionTexts::GetLegalText(GetText(Table, TEXT("TEXT_UNLIMITED")), Price, TEXT("APPSTORE")));
}

void UPG2PopupMicroSubscription::OnCloseRequested()
{
	Dismiss();
}

void UPG2PopupMicroSubscription::OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored)
{
	const bool bMicro = PG2StoreSubscriptions::IsProductOfType(Purchase.ProductId, StoreSubscription_Micro)
		|| PG2StoreSubscriptions::IsProductOfType(Purchase.ProductId, StoreSubscription_Micro_Old);
	if (Result != EStoreResult::Success || !bMicro)
		return;
	PopupReport::SendUnlimitedDecision(GetGame(), true, From);
	Dismiss();
}

void UPG2PopupMicroSubscription::OnHide()
{
	Super::OnHide();
	GetStore().OnPurchaseResult.RemoveAll(this);
	GetStore().OnPricesReceived.RemoveAll(this);
}
