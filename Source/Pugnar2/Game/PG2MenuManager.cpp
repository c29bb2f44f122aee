#include "Game/PG2MenuManager.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "World/GameplayStatics.h"
#include "World/World.h"

namespace
{
/** Long enough for the loading screen to cover everything. */
constexpr float SecondsBeforeLevel = 1.0f;
}

void UPG2MenuManager::SetInitialPanelToShow(TSubclassOf<UTWHUDObject> InPanelToShow, bool InShowTopBar)
{
	PanelToShow = InPanelToShow;
	ShowTopBar = InShowTopBar;
}

void UPG2MenuManager::OpenLevel(FName InLevelName, TSubclassOf<UTWHUDObject> InPanelToShow, bool InShowTopBar)
{
	SetInitialPanelToShow(InPanelToShow, InShowTopBar);
	if (!GameInstance->GetFirstLocalPlayerController())
		return;
	LevelToOpen = InLevelName;
	GameInstance->GetWorld()->GetTimerManager().SetTimer(OpenLevelTimer, this, &UPG2MenuManager::OpenPendingLevel, SecondsBeforeLevel);
}

void UPG2MenuManager::OpenPendingLevel()
{
	UGameplayStatics::OpenLevel(GameInstance.Get(), LevelToOpen);
}

bool UPG2MenuManager::IsProfileCreated() const
{
	const UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	return Profile && Profile->IsCreated();
}

void UPG2MenuManager::PreloadTutorialAssets()
{
	OnPreloadTutorialAssets.Broadcast();
}
