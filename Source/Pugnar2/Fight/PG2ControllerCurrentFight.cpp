#include "Fight/PG2ControllerCurrentFight.h"

#include "Economy/PG2ControllerDailyTasks.h"
#include "Fight/PG2GameModeController.h"
#include "Fight/PG2GameModeControllerFactory.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2PanelLoadingScreen.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2MultiplayerManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerContent.h"
#include "World/Engine.h"
#include "World/LevelFile.h"
#include "World/PlayerController.h"
#include "World/World.h"

namespace
{
constexpr const TCHAR* MenuLevel = TEXT("/Game/Maps/Menu_Back");
constexpr const TCHAR* GymLevel = TEXT("/Game/Maps/Level04_Low/Level04GymLow__p");

/** Arenas that a developer can ask for. The first word that is found counts. */
constexpr struct
{
	const TCHAR* Word;
	const TCHAR* Level;
} ArenaWords[] = {
	{TEXT("gym"), GymLevel},
	{TEXT("china"), TEXT("/Game/Maps/Level01/Level01China__p")},
	{TEXT("air"), TEXT("/Game/Maps/Level03/Level03Airport__p")},
};
}

UPG2CurrentFightController::UPG2CurrentFightController()
{
	ResetRoundStatistics();
}

UPG2CurrentFightController* UPG2CurrentFightController::Get()
{
	const UPG2GameInstance* Game = GEngine ? Cast<UPG2GameInstance>(GEngine->GameInstance) : nullptr;
	return Game ? Game->GetFightController() : nullptr;
}

FName UPG2CurrentFightController::GetArenaLevel(const FString& Arena)
{
	const FString Level = Arena.Contains(TEXT("Level")) ? Arena : FString(TEXT("Level04/Level04Gym"));
	return FName(TEXT("/Game/Maps/") + Level + TEXT("__p"));
}

FName UPG2CurrentFightController::ChooseArena(const FName& Arena) const
{
	for (const auto& Row : ArenaWords)
	{
		if (GameInstance->GetDebugMapName().Contains(Row.Word))
			return Row.Level;
	}
	// An arena that this version doesn't have is no reason to call off a fight.
	if (GameInstance->GetIsLowEndDevice() || !FLevelFile().Load(Arena.ToString()))
		return GymLevel;
	return Arena;
}

void UPG2CurrentFightController::OpenLevelFight(
	const FName& Arena, EFightMode Mode, int32 Rounds, int32 Length, bool Entrance, bool Travel, int32 TutNumber)
{
	constexpr float SoundFadeTime = 1.8f;
	constexpr float SecondsBeforeLevel = 2.0f;

	GameInstance->bFightLevelRequested = true;
	SetConfig({.TutorialNumber = TutNumber,
		.ExtendedEntrance = Entrance,
		.RoundLength = Length,
		.RoundsCount = Rounds,
		.FightMode = Mode,
		.ArenaName = ChooseArena(Arena)});
	// Nobody waits for the disk between two punches.
	if (UPG2ControllerDailyTasks* Tasks = GameInstance->GetControllerDailyTasks())
		Tasks->SetDirty(true);
	bOpenToOthers = Travel;

	ShowLoadingScreen(SoundFadeTime);
	RunAfter(SecondsBeforeLevel, &UPG2CurrentFightController::OpenStep);
}

void UPG2CurrentFightController::HealBoxers() const
{
	for (const UPG2PlayerProfile* Profile : {GameInstance->GetPlayerProfile(), GameInstance->GetOpponentProfile()})
	{
		if (UPG2FighterProfile* Fighter = Profile->GetCurrentFighter())
			Fighter->ResetFightDamage();
	}
}

void UPG2CurrentFightController::BackToMenuLevel()
{
	constexpr float SecondsBeforeLevel = 1.0f;
	HealBoxers();
	if (UPG2ControllerDailyTasks* Tasks = GameInstance->GetControllerDailyTasks())
		Tasks->SetDirty(false);
	UPG2PanelLoadingScreen::ResetZoomClock();
	ShowLoadingScreen(SecondsBeforeLevel);
	RunAfter(SecondsBeforeLevel, &UPG2CurrentFightController::ReturnStep);
}

void UPG2CurrentFightController::ShowLoadingScreen(float SoundFadeTime) const
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!HUD)
		return;
	HUD->ShowLoadingScreen();
	HUD->FadeOutAllSounds(SoundFadeTime, true, true);
}

void UPG2CurrentFightController::RunAfter(float Seconds, void (UPG2CurrentFightController::*Step)())
{
	if (UWorld* World = GameInstance->GetWorld())
		World->GetTimerManager().SetTimer(TravelTimer, this, Step, Seconds);
}

void UPG2CurrentFightController::OpenStep()
{
	constexpr float SecondsBetweenLooks = 1.0f;
	const UPG2ControllerContent* Content = GameInstance->GetControllerContent();
	if (Content && Content->IsPackageLoading(true))
		return RunAfter(SecondsBetweenLooks, &UPG2CurrentFightController::OpenStep);
	const FString Arena = ServerFightConfig.ArenaName.ToString();
	if (bOpenToOthers)
		GameInstance->GetMultiplayerManager()->LoadMap(Arena, false);
	else if (APlayerController* Player = GameInstance->GetFirstLocalPlayerController())
		Player->ClientTravel(Arena);
}

void UPG2CurrentFightController::ReturnStep()
{
	UWorld* Ring = GameInstance->GetWorld();
	if (LeftRing == Ring)
		return;
	LeftRing = Ring;
	const bool bLive = ServerFightConfig.FightMode == EFightMode::EFM_Multi;
	GameInstance->PrintMessage(bLive ? TEXT("==== LoadMap(Menu_Back) ====") : TEXT("==== ClientTravel(Menu_Back) ===="),
		10.0f, FLinearColor::Red);
	GameInstance->GetMultiplayerManager()->LoadMap(MenuLevel, true);
	GameInstance->GetGameModeController()->OnBackToMenu();
}

void UPG2CurrentFightController::SetConfig(const FFightConfig& Config)
{
	ServerFightConfig = Config;
	bEntranceSkipped = false;
	GameInstance->GetGameModeControllerFactory()->Create(Config.FightMode);
	ResetRoundStatistics();
}

void UPG2CurrentFightController::ResetRoundStatistics()
{
	PlayerRoundStatistics.Empty();
	PlayerRoundStatistics.SetNum(FMath::Max(ServerFightConfig.RoundsCount, 0));
	OpponentRoundStatistics = PlayerRoundStatistics;
}

void UPG2CurrentFightController::SetRoundStatistics(
	int32 Round, const FFightStatistic& Player, const FFightStatistic& Opponent)
{
	if (!PlayerRoundStatistics.IsValidIndex(Round) || !OpponentRoundStatistics.IsValidIndex(Round))
		return;
	PlayerRoundStatistics[Round] = Player;
	OpponentRoundStatistics[Round] = Opponent;
}

void UPG2CurrentFightController::SetCurrentRound(int32 Round)
{
	CurrentRound = FMath::Min(Round, ServerFightConfig.RoundsCount - 1);
}

void UPG2CurrentFightController::SetRoundLabel(const FString& Text)
{
	while (RoundLabels.Num() <= CurrentRound)
		RoundLabels.Add(TEXT("None"));
	if (RoundLabels.IsValidIndex(CurrentRound))
		RoundLabels[CurrentRound] = Text;
}
