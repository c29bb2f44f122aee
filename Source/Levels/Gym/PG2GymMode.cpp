#include "Gym/PG2GymMode.h"

#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "MenuHUD/PG2LevelHUDs.h"

void APG2GymMode::PostInitializeComponents()
{
	Super::PostInitializeComponents();
	const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	if (!Game || !Game->GetMenuManager())
		return;
	switch (Game->GetMenuManager()->MinigameType)
	{
	case EMinigameType::MT_HeavyBag:
		HUDClass = APG2HUD_TrainingMinigameHeavyBag::StaticClass();
		return;
	case EMinigameType::MT_JumpingRope:
		HUDClass = APG2HUD_TrainingMinigameJumpingRope::StaticClass();
		return;
	case EMinigameType::MT_SpeedBag:
		HUDClass = APG2HUD_TrainingMinigameSpeedBag::StaticClass();
		return;
	}
}
