#include "Popups/PG2PopupSale.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupBlackFriday.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupStoreDiscount.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Shared/PG2PlayerParameters.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2PanelShopAndInventory.h"

void UPG2PopupSale::OpenIfDue(APG2HUD& HUD)
{
	const UPG2GameInstance& Game = *HUD.GetGameInstance<UPG2GameInstance>();
	UPG2PlayerProfile* Profile = Game.GetPlayerProfile();
	UPG2PopupController* Popups = HUD.GetPopupController();
	const FString Discount =
		FPG2PlayerParameters(Game, TEXT("SegmentationFeatures")).GetText(TEXT("StoreDiamondsDiscountType"));
	const bool bNewDiscount = UPG2PopupStoreDiscount::IsDiscountNewer(Discount, Profile->GetStoreDiscountType());
	if (Discount != Profile->GetStoreDiscountType())
	{
		Profile->SetStoreDiscountType(Discount);
		Profile->Save();
	}
	if (bNewDiscount)
		return Popups->PresentPopup(UPG2PopupStoreDiscount::Create(Popups));
	FKeyedRecord& Seen = Profile->GetNamedRecord(TEXT("SalePopups"));
	const int32 bSeen = Seen.GetInt(TEXT("BlackFriday"));
	const int32 bSale = Game.GetControllerOnlineSettings()->GetBool(TEXT("Enabled"), TEXT("BlackFridayPopupConfig"));
	if (bSeen == bSale)
		return;
	// The next one is news again.
	Seen.SetInt(TEXT("BlackFriday"), bSale);
	Profile->Save();
	if (bSale)
		Popups->PresentPopup(UPG2PopupBlackFriday::Create(Popups));
}

void UPG2PopupSale::MakePicture(const TCHAR* Area, const TCHAR* Picture)
{
	SetSize(Owner->GetScreenSize());
	KeepTogether();
	Background = UTWHUDImage::Create(this, Area, Owner->Images->GetImageId(Picture));
	// The texts leave the right side free.
	UTWHUDImage* Diamonds = UTWHUDImage::Create(Background, NAME_None);
	Diamonds->SetPosition(Background->GetSize() * FVector2D(0.7f, 0.24f));
	Diamonds->SetSize(Background->GetSize() * FVector2D(0.25f, 0.4f));
	Diamonds->SetImageIndex(Owner->Images->GetImageId(TEXT("IT_hc_big")), false, true);
}

void UPG2PopupSale::MakeText(const TCHAR* Area, const FString& Text, int32 FontIndex)
{
	UTWHUDTextBox::Create(Background, Area, Text, {.Font = FontIndex, .Alignment = TBA_Centered});
}

void UPG2PopupSale::MakeButtons()
{
	UPG2ControlButtonRhomboid* Visit = UPG2ControlButtonRhomboid::Create(
		Background, TEXT("area_btn_store"), GetText(TEXT("POPUPS"), TEXT("VISIT STORE")));
	Visit->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Decide(true); });
	UTWHUDButton* Close = UTWHUDButton::Create(Background, TEXT("area_icon_x"));
	UTWHUDImage* Cross = UTWHUDImage::Create(Close, NAME_None, Owner->Images->GetImageId(TEXT("IT_icon_x")));
	Cross->SetSize(Close->GetSize());
	Close->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Decide(false); });
}

void UPG2PopupSale::Decide(bool bVisitStore)
{
	APG2HUD* HUD = CastChecked<APG2HUD>(Owner);
	Dismiss();
	UPG2ControllerShopInventory* Shop = HUD->GetGameInstance<UPG2GameInstance>()->GetControllerShopInventory();
	if (Shop)
	{
		FPG2EventParameters Parameters;
		Parameters.Texts.Add(TEXT("decision"), bVisitStore ? TEXT("VisitStore") : TEXT("Exit"));
		if (GetCurrency())
			Parameters.Texts.Add(TEXT("currency"), GetCurrency());
		Shop->OnReport.Broadcast(GetEventName(), Parameters);
	}
	if (bVisitStore)
		UPG2PanelShopAndInventory::Open(*HUD, ESIS_SHOP_DIAMONDS, TEXT("BlackFridayPopup"));
}
