#include "FightHUD/PG2PanelPause.h"

#include "Boxer/PG2BoxerFight.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2GameModeController.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Menu/PG2PanelMainHub.h"
#include "MenuHUD/PG2HUD.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2EconomyEvent.h"
#include "TWAudioStatics.h"

void UPG2PanelPause::AskToSurrender()
{
	FFightMode::Chosen(*GetGameInstance()).AskToGiveUp(*GetHUD(), [this] { Surrender(); });
}

void UPG2PanelPause::Surrender()
{
	if (GetGameInstance()->GetGameModeController()->EndsFightItself())
	{
		ReportSurrender();
		Resume();
		return GetGameStateFight(Owner)->Surrender();
	}
	Hush();
	RecordLoss();
	OnSurrendered.Broadcast();
	ReportSurrender();
	LeaveFight();
}

void UPG2PanelPause::Hush()
{
	constexpr float AtOnce = 0.01f, UntilMenuOpens = 2.0f;
	UTWAudioStatics::StopAllMusic(AtOnce);
	if (UPG2ControllerSound* Sound = GetGameInstance()->GetControllerSound())
	{
		Sound->BlockAllSounds(UntilMenuOpens);
		Sound->MuteSounds(AtOnce, true);
	}
}

void UPG2PanelPause::RecordLoss()
{
	APG2GameStateFight* Fight = GetGameStateFight(Owner);
	UPG2CurrentFightController* CurrentFight = UPG2CurrentFightController::Get();
	if (CurrentFight && Fight && Fight->IsFightPossible())
	{
		Fight->UpdateRoundStatistics(true);
		CurrentFight->SetRoundStatistics(CurrentFight->GetCurrentRound(), Fight->GetBoxerPlayer()->FightStatistic,
			Fight->GetBoxerOpponent()->FightStatistic);
	}

	GetGameInstance()->GetControllerPostFight()->GiveUpFight();
}

void UPG2PanelPause::ReportSurrender()
{
	const UPG2GameInstance& Game = *GetGameInstance();
	Game.GetControllerGameEvents()->SendEvent(EGameEvent::FightGivenUp);
	if (Game.IsOfflineMode())
		return;
	FPG2EventParameters Parameters;
	Parameters.Integers.Add(TEXT("round"), Game.GetFightController()->GetCurrentRound() + 1);
	const FString Event = FFightMode::Chosen(Game).ReportGiveUp(Game, Parameters);
	if (!Event.IsEmpty())
		Game.GetControllerAnalytics()->LogEvent(Event, Parameters);
}

void UPG2PanelPause::LeaveFight()
{
	if (const APG2GameStateFight* Fight = GetGameStateFight(Owner))
	{
		for (const APG2BoxerFight* Boxer : {Fight->GetBoxerPlayer(), Fight->GetBoxerOpponent()})
			if (Boxer && Boxer->FighterProfile)
				Boxer->FighterProfile->ClearBoosts();
	}
	// After a lesson, nothing would count for the day's tasks.
	GetGameInstance()->GetControllerCareer()->ClearEventOverride();
	// Without the game's server there is only the next fight.
	if (GetGameInstance()->IsOfflineMode())
		GetGameInstance()->GetMenuManager()->SetInitialPanelToShow(UPG2PanelMenuCarrierFight::StaticClass(), false);
	else
		GetGameInstance()->GetMenuManager()->SetInitialPanelToShow(UPG2PanelMainHub::StaticClass(), true);
	GetNavigation()->CloseCurrentPanel();
	if (UPG2CurrentFightController* CurrentFight = UPG2CurrentFightController::Get())
		CurrentFight->BackToMenuLevel();
}
