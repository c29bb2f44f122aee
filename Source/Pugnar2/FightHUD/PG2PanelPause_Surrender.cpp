#include "FightHUD/PG2PanelPause.h"

#include "Boxer/PG2BoxerFight.h"
#include "Career/PG2ControllerCareer.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerWinStreak.h"
#include "EventScreens/PG2PopupBoxingNightGiveUp.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "Menu/PG2PanelMainHub.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Popups/PG2PopupController.h"

void UPG2PanelPause::AskToSurrender()
{
	const UPG2ControllerBoxingNight* BoxingNight = GetGameInstance()->GetControllerBoxingNight();
	if (!BoxingNight || !BoxingNight->IsBoxingNightFight())
		return Surrender();
	UPG2PopupController* Popups = GetHUD()->GetPopupController();
	Popups->ShowPopup(UPG2PopupBoxingNightGiveUp::Create(Popups, [this] { Surrender(); }));
}

void UPG2PanelPause::Surrender()
{
	if (UPG2ControllerSound* Sound = GetGameInstance()->GetControllerSound())
		Sound->MuteSounds(0.01f, true);
	RecordLoss();
	OnSurrendered.Broadcast();
	LeaveFight();
}

void UPG2PanelPause::RecordLoss()
{
	const APG2GameStateFight* Fight = GetGameStateFight(Owner);
	UPG2CurrentFightController* CurrentFight = UPG2CurrentFightController::Get();
	if (CurrentFight && Fight && Fight->GetBoxerPlayer() && Fight->GetBoxerOpponent())
		CurrentFight->SetRoundStatistics(CurrentFight->GetCurrentRound(), Fight->GetBoxerPlayer()->FightStatistic,
			Fight->GetBoxerOpponent()->FightStatistic);

	if (UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer())
	{
		Career->SetLastFightResult(EFightResult::EFR_Lose);
		GetGameInstance()->GetControllerPostFight()->RecordSurrender();
	}
	UPG2ControllerOnlineFight* OnlineFight = GetGameInstance()->GetControllerOnlineFight();
	if (OnlineFight && OnlineFight->IsOnlineFightInProgress())
	{
		OnlineFight->FinishFight(EFightResult::EFR_Lose, {});
		OnlineFight->ReportGiveUp(CurrentFight ? CurrentFight->GetCurrentRound() + 1 : 0);
	}
	if (UPG2ControllerWinStreak* WinStreak = GetGameInstance()->GetControllerWinStreak())
		WinStreak->ResetStreak();
	// A score needs the result, and the kind of fight is forgotten with the level.
	if (UPG2ControllerGameDifficulty* Difficulty = GetGameInstance()->GetControllerGameDifficulty())
		Difficulty->ComputePlayerSkillScore(Difficulty->GetFightKind());
}

void UPG2PanelPause::LeaveFight()
{
	if (const APG2GameStateFight* Fight = GetGameStateFight(Owner))
	{
		for (const APG2BoxerFight* Boxer : {Fight->GetBoxerPlayer(), Fight->GetBoxerOpponent()})
			if (Boxer && Boxer->FighterProfile)
				Boxer->FighterProfile->ClearBoosts();
	}
	GetGameInstance()->GetMenuManager()->SetInitialPanelToShow(UPG2PanelMainHub::StaticClass(), true);
	GetNavigation()->CloseCurrentPanel();
	if (UPG2CurrentFightController* CurrentFight = UPG2CurrentFightController::Get())
		CurrentFight->BackToMenuLevel();
}
