#pragma once

#include "Fight/PG2DebugHUD.h"
#include "PG2LevelHUDs.generated.h"

// Levels name one of these in their game mode. They differ only in what they show.

/** The first level: nothing but the loading screen. */
UCLASS()
class APG2HUD_InitLoadingScreen : public APG2HUD
{
	GENERATED_BODY()

public:
	APG2HUD_InitLoadingScreen() { SetMenuInitializeFlag(EInitializeHUD::InitLoadingScreen); }
};

UCLASS()
class APG2HUD_NotInitiLoadingScreen : public APG2HUD
{
	GENERATED_BODY()

public:
	APG2HUD_NotInitiLoadingScreen() { SetMenuInitializeFlag(EInitializeHUD::NotInitiLoadingScreen); }
};

UCLASS()
class APG2HUD_LoadingMainMenu : public APG2HUD
{
	GENERATED_BODY()

public:
	APG2HUD_LoadingMainMenu() { SetMenuInitializeFlag(EInitializeHUD::LoadingMainMenu); }
};

UCLASS()
class APG2HUD_InGameControlls : public APG2DebugHUD
{
	GENERATED_BODY()

public:
	APG2HUD_InGameControlls() { SetMenuInitializeFlag(EInitializeHUD::InGameControlls); }
};

UCLASS()
class APG2HUD_SimpleFight : public APG2HUD
{
	GENERATED_BODY()

public:
	APG2HUD_SimpleFight() { SetMenuInitializeFlag(EInitializeHUD::SimpleFight); }
};

UCLASS()
class APG2HUD_TrainingMinigameHeavyBag : public APG2HUD
{
	GENERATED_BODY()

public:
	APG2HUD_TrainingMinigameHeavyBag() { SetMenuInitializeFlag(EInitializeHUD::TrainingMinigameHeavyBag); }
};

UCLASS()
class APG2HUD_TrainingMinigameSpeedBag : public APG2HUD
{
	GENERATED_BODY()

public:
	APG2HUD_TrainingMinigameSpeedBag() { SetMenuInitializeFlag(EInitializeHUD::TrainingMinigameSpeedBag); }
};

UCLASS()
class APG2HUD_TrainingMinigameJumpingRope : public APG2HUD
{
	GENERATED_BODY()

public:
	APG2HUD_TrainingMinigameJumpingRope() { SetMenuInitializeFlag(EInitializeHUD::TrainingMinigameJumpingRope); }
};
