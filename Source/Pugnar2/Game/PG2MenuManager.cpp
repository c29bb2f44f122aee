#include "Game/PG2MenuManager.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCondition.h"
#include "Core/Clock.h"
#include "Core/OnScreenMessages.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/TWHUDObject.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2PanelMainHub.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/TypeRegistry.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/GameplayStatics.h"
#include "World/LevelFile.h"
#include "World/World.h"

namespace
{
/** Long enough for the loading screen to cover everything. */
constexpr float SecondsBeforeLevel = 1.0f;
const TCHAR* const MenuLevel = TEXT("Menu_Back");
const TCHAR* const MinigameLevel = TEXT("/Game/Maps/Minigames/TrainingMinigames");
}

void UPG2MenuManager::SetInitialPanelToShow(TSubclassOf<UTWHUDObject> InPanelToShow, bool InShowTopBar)
{
	const FString Panel = InPanelToShow ? InPanelToShow->GetName() : FString(TEXT("None"));
	const FString Line = FString::Printf(TEXT("### UPG2MenuManager::SetInitialPanelToShow( %s ) ###"), *Panel);
	for (const FString& Each : {FString(), Line, FString()})
		FOnScreenMessages::Get().Add(30.0f, FColor::Yellow, Each);
	PanelToShow = InPanelToShow;
	ShowTopBar = InShowTopBar;
}

void UPG2MenuManager::OpenLevel(FName InLevelName, TSubclassOf<UTWHUDObject> InPanelToShow, bool InShowTopBar)
{
	constexpr float FadeTime = 0.1f;
	SetInitialPanelToShow(InPanelToShow, InShowTopBar);
	if (APG2HUD* HUD = GameInstance->GetMenuHUD())
	{
		HUD->FadeOutAllSounds(FadeTime, true, true);
		// Below the loading screen, this menu goes on for a moment.
		HUD->SetUISoundsMuted(true);
	}
	OpenLevelSoon(InLevelName);
}

void UPG2MenuManager::OpenMinigame(EMinigameType InMinigameType, bool isInCareer)
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!FLevelFile().Load(MinigameLevel))
	{
		if (HUD)
			HUD->ShowPopupNotOpenYet();
		return;
	}
	MinigameType = InMinigameType;
	bMinigameInCareer = isInCareer;
	// The rules of an earlier fight, such as that nobody may pause it, don't hold in the gym.
	if (UPG2ControllerCareer* Career = GameInstance->GetControllerCareer())
		Career->ClearEventOverride();
	bRefillDue = isInCareer && !GameInstance->GetControllerCondition()->IsPlayerRested();
	SetInitialPanelToShow(UTWHUDObject::StaticClass(), false);
	OpenLevelSoon(MinigameLevel);
}

void UPG2MenuManager::OnMinigameFinished()
{
	const TCHAR* const Panel = bMinigameInCareer ? TEXT("PG2PanelPostFight") : TEXT("PG2PanelTrainingMain");
	GameInstance->PrintMessage(FString::Printf(TEXT("==== Minigame %s (Menu_Back) ===="),
								   bMinigameInCareer ? TEXT("POSTFIGHT") : TEXT("ELSE")),
		10.0f, FLinearColor::Red);
	OpenLevel(MenuLevel, FindType<UClass>(Panel), true);
}

void UPG2MenuManager::OnMinigameGivenUp()
{
	const TCHAR* const Panel = bMinigameInCareer ? TEXT("PG2PanelCareer") : TEXT("PG2PanelTrainingMain");
	OpenLevel(MenuLevel, FindType<UClass>(Panel), true);
}

void UPG2MenuManager::OpenLevelSoon(FName LevelName)
{
	if (!GameInstance->GetFirstLocalPlayerController())
		return;
	if (APG2HUD* HUD = GameInstance->GetMenuHUD())
		HUD->ShowLoadingScreen();
	LevelToOpen = LevelName;
	GameInstance->GetWorld()->GetTimerManager().SetTimer(
		OpenLevelTimer, this, &UPG2MenuManager::OpenPendingLevel, SecondsBeforeLevel);
}

void UPG2MenuManager::OpenPendingLevel()
{
	UGameplayStatics::OpenLevel(GameInstance.Get(), LevelToOpen);
}

void UPG2MenuManager::FitHubToWindow()
{
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	const UPG2HUDNavigation* Navigation = HUD && HUD->IsOutOfShape() ? HUD->GetNavigation() : nullptr;
	const UPG2PanelMainHub* Hub = Navigation ? Navigation->FindPanel<UPG2PanelMainHub>() : nullptr;
	const UGameViewportClient* Window = GEngine->GameViewport;
	if (!Hub || !Hub->IsAtRest() || !Window || Window->IsTouched() || GameInstance->GetWorld()->IsPaused())
		return;
	bOnlyFitsWindow = true;
	SetInitialPanelToShow(UPG2PanelMainHub::StaticClass(), true);
	UGameplayStatics::OpenLevel(GameInstance.Get(), MenuLevel);
}

void UPG2MenuManager::PostponeOnlineOffer()
{
	constexpr double Patience = 600.0;
	OnlineOfferTime = FClock::GetSeconds() + Patience;
}

bool UPG2MenuManager::IsProfileCreated() const
{
	const UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	return Profile && Profile->IsCreated();
}

void UPG2MenuManager::PreloadTutorialAssets()
{
	UPG2ContentLoader* Loader = GameInstance->GetContentLoader();
	const UPG2FighterProfile* Fighter = GameInstance->GetPlayerProfile()->GetCurrentFighter();
	if (!Loader || !Fighter)
		return OnPreloadTutorialAssets.Broadcast();

	// What is missing is missed later, and no reason to wait now.
	LoaderPackage = Loader->CreatePackage(
		FOnPackageLoaded::CreateWeakLambda(this, [this](UPG2ContentLoaderPackage*) { FinishPreloading(); }),
		FOnPackageFailed::CreateWeakLambda(
			this, [this](UPG2ContentLoaderPackage*, EPG2AssetStatus) { FinishPreloading(); }));
	for (int32 Slot = 0; Slot < static_cast<int32>(ECustomizableAppearanceType::ECAT_Max); ++Slot)
	{
		if (const FCustomizable* Item = Fighter->GetEquippedItem(static_cast<ECustomizableAppearanceType>(Slot)))
			LoaderPackage->AddAssetItem(UPG2AssetItem::Create(*Item));
	}
	AddOpponentAssets();
	LoaderPackage = Loader->AddPackage(LoaderPackage);
}

void UPG2MenuManager::AddOpponentAssets() const
{
	const TArray<FEventOpponent>& Opponents = GameInstance->GetControllerCareer()->GetCurrentStageTier().Opponents;
	for (const FString& Text : Opponents.IsEmpty() ? TArray<FString>() : Opponents[0].ItemIds)
	{
		// Its colours may follow.
		FString ItemUID = Text;
		Text.Split(TEXT("("), &ItemUID, nullptr);
		if (const FCustomizable* Item = GameInstance->GetControllerItems()->FindItem(ItemUID))
			LoaderPackage->AddAssetItem(UPG2AssetItem::Create(*Item));
	}
}

void UPG2MenuManager::FinishPreloading()
{
	LoaderPackage = nullptr;
	OnPreloadTutorialAssets.Broadcast();
}

float UPG2MenuManager::GetLoadingFraction() const
{
	UPG2ContentLoader* Loader = GameInstance->GetContentLoader();
	return Loader && LoaderPackage && Loader->IsPackageLoading(LoaderPackage)
		? Loader->GetPackageProgress(LoaderPackage)
		: 0.0f;
}
