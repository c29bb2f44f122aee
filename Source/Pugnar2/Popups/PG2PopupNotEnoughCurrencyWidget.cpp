#include "Popups/PG2PopupNotEnoughCurrencyWidget.h"

#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2ControllerRefillEnergyWidgets.h"
#include "Popups/PG2PopupController.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"

namespace
{
constexpr uint8 ShopKinds = 3;

struct FShortage
{
	const TCHAR* NotEnoughKey;
	const TCHAR* NeedMoreKey;
	/** What statistics call the case, and the player's answer. */
	const TCHAR* CaseName;
	const TCHAR* EventName;
	const TCHAR* Picture;
	FLinearColor Light;
	FLinearColor Rays;
};
/** By ENotEnoughPopups. */
constexpr FShortage Shortages[] = {
	{TEXT("YOUDONTHAVECOINS"), TEXT("NEEDMORE"), TEXT("Lack of Coins"), TEXT("popup.unspentCoins"), TEXT("IT_sc_big"),
		{0.5f, 0.5f, 0.9f, 0.5f}, {0.09f, 0.33f, 0.58f, 0.7f}},
	{TEXT("NOTENOUGHDIAMONDS"), TEXT("NEEDMORE"), TEXT("Lack of Diamonds"), TEXT("popup.unspentDiamonds"),
		TEXT("IT_hc_big"), {0.2f, 0.12f, 0.4f, 1.0f}, {0.2f, 0.12f, 0.4f, 1.0f}},
	{TEXT("XP POINTS UNSPENT 1"), TEXT("XP POINTS UNSPENT 2"), TEXT("XP Unspent Coins"), TEXT("popup.unspentXp"),
		TEXT("IT_xp_big"), {0.5f, 0.5f, 0.9f, 0.5f}, {0.09f, 0.33f, 0.58f, 0.7f}},
};

/** To where something was too dear for him, and to the popup that sells it. */
FSimpleDelegate MakeWayBack(const APG2HUD& HUD)
{
	UPG2HUDNavigation* Navigation = HUD.GetNavigation();
	UTWHUDObject* Panel = Navigation->GetCurrentPanel();
	if (!Panel || Panel->IsA<UPG2PanelShopAndInventory>())
		return {};
	const UPG2GameInstance* Game = HUD.GetGameInstance<UPG2GameInstance>();
	const bool bRefill = Game->GetControllerRefillEnergyWidgets()->PopupConditionWidget != nullptr;
	const bool bEvent = Game->GetControllerLiveOpsWidgets()->LiveOpsMainWidget != nullptr;
	return FSimpleDelegate::CreateWeakLambda(Panel,
		[=]
		{
			Navigation->ShowPanel(Panel);
			if (bRefill)
				Navigation->OpenEnergyRefill();
			if (bEvent)
				Game->GetControllerLiveOpsWidgets()->ShowEvent(TEXT("Shop"));
		});
}
}

void UPG2PopupNotEnoughCurrencyWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnRelease(NoButtonRef, &UPG2PopupNotEnoughCurrencyWidget::NoButtonReleased);
	OnRelease(YesButtonRef, &UPG2PopupNotEnoughCurrencyWidget::YesButtonReleased);
	NoButtonRef->SetButtonColor(PaletteSlate);
}

void UPG2PopupNotEnoughCurrencyWidget::SetPopupType(ENotEnoughPopups Type)
{
	const uint8 Kind = static_cast<uint8>(Type);
	const FShortage& Shortage = Shortages[Kind];
	HeaderTextRef->SetString(GetText(TEXT("POPUPS"), TEXT("POP IMPORTANT")));
	NoButtonRef->SetButtonText(GetText(TEXT("PAUSE"), TEXT("PAUSE NO")));
	YesButtonRef->SetButtonText(GetText(TEXT("PAUSE"), TEXT("YES")));
	NotEnoughTextRef->SetString(GetText(TEXT("POPUPS"), Shortage.NotEnoughKey));
	NeedMoreTextRef->SetString(GetText(TEXT("POPUPS"), Shortage.NeedMoreKey));
	CurrencyMainImageRef->ShowAtlasItem(Shortage.Picture);
	LightBackgroundRef->SetColorAndOpacity(Shortage.Light);
	LightSplendorBackgroundRef->SetColorAndOpacity(Shortage.Rays);
	const bool bShop = Type != ENotEnoughPopups::PopType_XP && GetPG2GameInstance()->IsShopInventoryEnabled();
	PopupKind = bShop ? Kind + ShopKinds : Kind;
}

void UPG2PopupNotEnoughCurrencyWidget::Decide(bool bAccepted)
{
	if (!GetHUD())
		return;
	Dismiss();
	ReportDecision(bAccepted);
	if (!bAccepted)
		return;
	GoThere();
	OnPopupChangesLocationOnClose.Broadcast(PopupKind);
}

void UPG2PopupNotEnoughCurrencyWidget::ReportDecision(bool bAccepted) const
{
	UPG2ControllerShopInventory* Shop = GetPG2GameInstance()->GetControllerShopInventory();
	if (!Shop)
		return;
	GetPG2GameInstance()->GetControllerAnalytics()->LogDesignEvent(
		FString::Printf(TEXT("[Popup] %s"), Shortages[PopupKind % ShopKinds].CaseName),
		{{TEXT("Decision"), bAccepted ? TEXT("Accept") : TEXT("Back")}});
	FPG2EventParameters Parameters;
	Parameters.Texts = {{TEXT("decision"), bAccepted ? TEXT("Yes") : TEXT("No")}};
	Shop->OnReport.Broadcast(Shortages[PopupKind % ShopKinds].EventName, Parameters);
}

void UPG2PopupNotEnoughCurrencyWidget::GoThere() const
{
	if (PopupKind == static_cast<uint8>(ENotEnoughPopups::PopType_XP))
		return GetHUD()->GetNavigation()->OpenPanel(TEXT("gym"));
	const bool bCoins = PopupKind % ShopKinds == 0;
	UPG2PanelShopAndInventory::Open(*GetHUD(), bCoins ? ESIS_SHOP_COINS : ESIS_SHOP_DIAMONDS,
		bCoins ? TEXT("coinNeedMore") : TEXT("diamondNeedMore"), MakeWayBack(*GetHUD()));
}
