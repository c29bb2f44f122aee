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
	constexpr int32 FirstRefillStep = 18;
	GetProfile().RefillCondition(Points);
	UpdateCondition();
	GetProfile().SetServerValue(FirstRefillStep, 1);
	GetProfile().Save();
	PlayPointSound();
}

void UPG2PopupConditionRefill::FreeRefillClicked()
{
	if (GetProfile().SpendFreeRefills(1))
		Refill(1);
}

void UPG2PopupConditionRefill::FreeFullRefillClicked()
{
	if (GetProfile().SpendFreeFullRefills(1))
		Refill(GetProfile().GetMaxCondition());
}

void UPG2PopupConditionRefill::SingleCashClicked()
{
	if (GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			GetSinglePrice(), ECurrencyType::ECT_Gems, TEXT("Slot condition refill")))
		Refill(1);
}

void UPG2PopupConditionRefill::FullCashClicked()
{
	if (GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			GetFullPrice(), ECurrencyType::ECT_Gems, TEXT("Max condition Refill")))
		Refill(GetProfile().GetMaxCondition());
}

void UPG2PopupConditionRefill::ThanksClicked()
{
	bLevelUpShown = false;
	Close();
}

void UPG2PopupConditionRefill::FightClicked()
{
	// The fight that the player was about to begin goes on from here.
	Close();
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
	GetHUD()->GetPopupController()->SetUseWidgetBlocker(false);
	// Closing has stopped the countdown.
	UpdateCondition();
}
