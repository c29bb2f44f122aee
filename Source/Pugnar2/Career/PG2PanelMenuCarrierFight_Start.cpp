#include "Career/PG2PanelMenuCarrierFight.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCondition.h"
#include "Career/PG2NewCareer.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerDevicePerformance.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "HUD/TWHUDButton.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2MultiplayerManager.h"
#include "Popups/PG2PopupConditionRefill.h"
#include "Profile/PG2PlayerProfile.h"

bool UPG2PanelMenuCarrierFight::HasEnoughCondition(bool bSilent) const
{
	if (GetGameInstance()->GetControllerCondition()->IsPlayerRested())
		return true;
	if (!bSilent)
		GetNavigation()->OpenEnergyRefill();
	return false;
}

void UPG2PanelMenuCarrierFight::OnFightClicked()
{
	if (bLeaving)
		return;
	if (!GetMode().bNeedsNoCondition && !HasEnoughCondition(false))
		return;
	if (GetGameInstance()->IsNetMissing())
		return GetHUD()->ShowPopupConnectionLost();
	if (OfferedBoost)
		ReportBoost(false, *OfferedBoost);
	// It hasn't begun before somebody is found, and then the online fights tell it.
	if (IsOnlineFight())
		return StartOnlineFightCountdown();
	ReportFightStart();
	if (IsPvpFight())
		return StartOnlineFightCountdown();
	Leave(true);
}

void UPG2PanelMenuCarrierFight::OnSpecialMovesClicked()
{
	UPG2PanelTrainingMain* Gym = GetNavigation()->FindPanel<UPG2PanelTrainingMain>();
	if (bLeaving || GetGameInstance()->IsOfflineMode() || !Gym)
		return;
	GetGameInstance()->GetControllerGameEvents()->SendEvent(EGameEvent::SpecialMovesBeforeFight);
	Gym->OpenSpecialMoves(this);
}

void UPG2PanelMenuCarrierFight::HandleBack()
{
	// The key on the device does no more than the button.
	if (!bLeaving && BackButton->bActive)
		Leave(false);
}

void UPG2PanelMenuCarrierFight::Leave(bool bToFight)
{
	// The button's own movement is seen first.
	constexpr float SecondsBeforeFight = 0.25f;
	bLeaving = true;
	bStartsFight = bToFight;
	LeaveTime = bToFight ? -SecondsBeforeFight : 0.0f;
}

void UPG2PanelMenuCarrierFight::FinishLeaving()
{
	bLeaving = false;
	if (bStartsFight)
		OpenCareerLevel();
	else
		GoBack();
}

void UPG2PanelMenuCarrierFight::GoBack()
{
	const FFightMode& Mode = GetMode();
	const bool bCareerFight = !GetCareer()->HasEventOverride();
	// Without a connection he boxes in a town that he may not have reached yet.
	const bool bStageFight =
		!GetGameInstance()->IsOfflineMode() && GetCareer()->GetNewCareerManager()->IsRegularStageFight();
	GetCareer()->ClearEventOverride();
	// Nobody returns to a fight that he doesn't want.
	GetNavigation()->LeaveWay(this);
	if (Mode.Return(*GetGameInstance(), false))
		return;
	// The first that there is.
	for (const TCHAR* Menu : {Mode.Menu, bStageFight ? TEXT("careerEvents") : nullptr,
			 bCareerFight ? TEXT("careerMap") : nullptr, TEXT("mainHub")})
	{
		UPG2MenuPanel* Panel = Menu ? GetNavigation()->FindPanelByMenuName(Menu) : nullptr;
		if (!Panel)
			continue;
		GetNavigation()->ShowPanel(Panel);
		break;
	}
	Mode.ShowNews(*GetGameInstance(), false);
}

void UPG2PanelMenuCarrierFight::OpenCareerLevel()
{
	constexpr int32 RoundCount = 3;
	constexpr int32 RoundSeconds = 60;

	UPG2ControllerCareer* Career = GetCareer();
	UPG2CurrentFightController* Ring = GetGameInstance()->GetFightController();
	if (!Ring)
		return GetHUD()->ShowPopupNotOpenYet();
	// The career counts as begun with the first chapter's last opening fight.
	if (Career->GetCurrentChapterIndex() == 0 && Career->GetCurrentStageIndex() == 0
		&& Career->GetCurrentTierIndex() == CareerTierCount - 1)
		GetPlayerProfile()->SetServerValue(EPlayerStep::KnowsCareer, 1);
	if (const UPG2ControllerDevicePerformance* Performance = GetGameInstance()->GetControllerDevicePerformance())
		Performance->SendFpsEvent(TEXT("[FPS] Prefight"));
	OnFightStart.Broadcast();
	CountFightStart();
	if (GetNavigation()->ConditionRefill)
		GetNavigation()->ConditionRefill->RecordFightStart();
	Career->OnFightStarting();
	if (GetMode().bRated)
		GetGameInstance()->GetMultiplayerManager()->RememberFight(
			*GetPlayerProfile()->GetCurrentFighter(), *GetGameInstance()->GetOpponentProfile()->GetCurrentFighter());
	GetPlayerProfile()->Save();
	APG2SceneManager::ClearPreview();
	const FString& Arena = Opponent.Arena.IsEmpty() ? Fight.Arena : Opponent.Arena;
	Ring->OpenLevelFight(UPG2CurrentFightController::GetArenaLevel(Arena),
		GetMode().bAgainstPlayer ? EFightMode::EFM_Multi : EFightMode::EFM_Career, RoundCount, RoundSeconds, false,
		false, GetMode().bLesson ? Fight.TutorialNumber : 0);
}
