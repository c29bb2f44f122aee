#include "Popups/PG2PopupConditionRefill.h"

#include "Career/PG2PanelMenuCarrierFight.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"

void UPG2PopupConditionRefill::PlayPointSound() const
{
	const bool bFull = GetProfile().GetCondition() >= GetProfile().GetMaxCondition();
	const TCHAR* const Sound = bFull ? TEXT("CUE_GUI_UPGRADE_STARS_FINAL") : TEXT("CUE_GUI_UPGRADE_STARS_PROGRESS");
	Owner->PlayUISound(Owner->Images->GetSound(UPG2HUDAssets::Get()->FindSound(Sound)));
}

void UPG2PopupConditionRefill::Refill(int32 Points)
{
	GetProfile().RefillCondition(Points);
	UpdateCondition();
	GetProfile().SetServerValue(FirstRefillValue, 1);
	GetProfile().Save();
	PlayPointSound();
}

bool UPG2PopupConditionRefill::Pay(const FRefillPrice& Price, const TCHAR* Item) const
{
	return GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(Price.Amount, Price.Currency, Item);
}

void UPG2PopupConditionRefill::RefillOne()
{
	if (GetOffer().bSingle && (GetProfile().SpendFreeRefills(1) || Pay(GetPrice(false), TEXT("Slot condition refill"))))
		Refill(1);
}

void UPG2PopupConditionRefill::RefillAll()
{
	if (GetOffer().bFull && (GetProfile().SpendFreeFullRefills(1) || Pay(GetPrice(true), TEXT("Max condition Refill"))))
		Refill(GetProfile().GetMaxCondition());
}

FConditionOffer UPG2PopupConditionRefill::GetOffer() const
{
	const int32 Missing = GetProfile().GetMaxCondition() - GetProfile().GetCondition();
	const FRefillPrice Single = GetProfile().GetFreeRefills() > 0 ? FRefillPrice() : GetPrice(false);
	const FRefillPrice Full = GetProfile().GetFreeFullRefills() > 0 ? FRefillPrice() : GetPrice(true);
	// Nobody shall pay more for less.
	const bool bCheaper = Single.Amount < Full.Amount || Single.Currency != Full.Currency;
	const bool bFree = Single.Amount == 0 || Full.Amount == 0;
	return {Missing > 0 && (bFree || (Missing > 1 && bCheaper)), Single, Missing > 0, Full};
}

void UPG2PopupConditionRefill::ThanksClicked()
{
	bLevelUpShown = false;
	Close();
}

void UPG2PopupConditionRefill::FightClicked()
{
	Close();
	GoToFight();
}

void UPG2PopupConditionRefill::GoToFight()
{
	UPG2HUDNavigation* Navigation = GetHUD()->GetNavigation();
	if (UPG2PanelMenuCarrierFight* Fight = Cast<UPG2PanelMenuCarrierFight>(Navigation->GetCurrentPanel()))
		Fight->OnFightClicked();
	else if (Navigation->GetCurrentMenuName() != TEXT("careerMap"))
		Navigation->OpenPanel(TEXT("careerMap"));
}

void UPG2PopupConditionRefill::Close()
{
	GetHUD()->GetPopupController()->ClosePopup(this);
}

void UPG2PopupConditionRefill::OnHide()
{
	GetHUD()->GetPopupController()->SetUseWidgetBlocker(
		GetHUD()->GetNavigation()->GetCurrentMenuName() == TEXT("careerMap"));
	// Closing has stopped the countdown.
	UpdateCondition();
}
