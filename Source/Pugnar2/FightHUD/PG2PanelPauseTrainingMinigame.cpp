#include "FightHUD/PG2PanelPauseTrainingMinigame.h"

#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "Training/PG2MinigameTraining.h"

void UPG2PanelPauseTrainingMinigame::MakeRows()
{
	MakeSoundRow(TEXT("area_btn_controls"));
	MakeSurrenderRow(TEXT("area_btn_replays"), TEXT("GIVE UP"));
}

FString UPG2PanelPauseTrainingMinigame::GetSurrenderQuestion() const
{
	return GetText(TEXT("PAUSE"), TEXT("GIVE UP MINIGAME"));
}

void UPG2PanelPauseTrainingMinigame::Surrender()
{
	GetNavigation()->CloseCurrentPanel();
	if (APG2MinigameTraining* Minigame = APG2MinigameTraining::Find(Owner))
		Minigame->GiveUp();
}
