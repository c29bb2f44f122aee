#include "Game/PG2GameInstance.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Core/Clock.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Console.h"
#include "Core/Culture/Internationalization.h"
#include "Events/PG2ControllerWinStreak.h"
#include "Fight/PG2GameStateFight.h"
#include "FirebaseKit.h"
#include "Game/PG2Consent.h"
#include "Game/PG2MenuManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MenuHUD/PG2HUD.h"
#include "MultiMobileAds.h"
#include "Net/NetDriver.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "OnlineSubsystemExtendedFacebook.h"
#include "Platform/CoreDelegates.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerRemoteMLChurn.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/PayingTap.h"
#include "TWIOSPlatformMisc.h"
#include "World/Engine.h"
#include "World/PlayerController.h"
#include "World/Ticker.h"
#include "World/World.h"

namespace
{
void LogDesignEvent(UPG2ControllerAnalytics* Analytics, const TCHAR* Name)
{
	if (Analytics)
		Analytics->LogDesignEvent(Name);
}

const TCHAR* const EndedByShutdown[] = {
	TEXT("ControllerGameLaunch"),
	TEXT("ControllerServer"),
	TEXT("ControllerContent"),
	TEXT("ControllerGameplayConfig"),
	TEXT("ControllerPushNotifications"),
	TEXT("ControllerItems"),
	TEXT("ControllerTournaments"),
	TEXT("ControllerMinigames"),
	TEXT("ControllerDailyTasks"),
	TEXT("ControllerShopInventory"),
	TEXT("ControllerShopMicropayments"),
};
}

void UPG2GameInstance::Init()
{
	Super::Init();
	FFirebaseKitCore::Get().Log(TEXT("Game started"));
	FFirebaseKitCore::Get().SetCustomKey(TEXT("State"), TEXT("Loading"));
	ChooseCulture();
	GConfig->GetString(TEXT("GameInfo"), TEXT("GameVersion"), GameVersion, GGameIni);
	ContentScaleFactor = GetContentScaleFactor();
	NetIsReachable = FTWIOSPlatformMisc::IsInternetReachable();

	SetUpCoreDelegates();
	CoreTickerHandle =
		FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateUObject(this, &UPG2GameInstance::TickCore));
	bNotchedIPhone = IsNotchedDevice();
	ConsentState.bNoConsentFile =
		LoadRecordFile(ConsentState, FPG2ConsentState::FileName, FPG2ConsentState::FileVersion)
		!= ERecordLoadResult::Loaded;
	CreateLaunchControllers();
}

void UPG2GameInstance::ChooseCulture()
{
	// Whose device doesn't say which Chinese it means reads English more easily than the wrong script.
	if (FInternationalization::Get().GetCurrentCulture()->GetName() == TEXT("zh"))
		FInternationalization::Get().SetCurrentCulture(TEXT("en"));
}

void UPG2GameInstance::Shutdown()
{
	Super::Shutdown();
	ClearCoreDelegates();
	FTicker::GetCoreTicker().RemoveTicker(CoreTickerHandle);
	if (ProfilesManager)
		ProfilesManager->Flush();
	if (ControllerServer)
		ControllerServer->Shutdown();
	for (const TCHAR* Controller : EndedByShutdown)
		DestroyController(Controller);
}

void UPG2GameInstance::FinishFrame()
{
	Super::FinishFrame();
	if (MenuManager)
		MenuManager->FitHubToWindow();
}

/** The date has run on by more than was played: the machine slept, or somebody set it. */
static bool HasSleptSinceLastFrame()
{
	constexpr double LeastSleep = 60.0;
	const double Lead = static_cast<double>(FClock::GetUtc().ToUnixTimestamp()) - FClock::GetSeconds();
	static double LastLead = Lead;
	return FMath::Abs(std::exchange(LastLead, Lead) - Lead) > LeastSleep;
}

bool UPG2GameInstance::TickCore(float DeltaTime)
{
	FPayingTap::PassFrame();
	CheckReachability();
	// Timers count played seconds, so whoever waits for a date has to look at the clock again.
	if (HasSleptSinceLastFrame() && bHasControllers && !bIsInBackground)
		OnApplicationHasReactivated.Broadcast();
	TickControllers(DeltaTime);
	return true;
}

void UPG2GameInstance::CheckReachability()
{
	if (NetIsReachable == FTWIOSPlatformMisc::IsInternetReachable())
		return;
	NetIsReachable = !NetIsReachable;
	FFirebaseKitCore::Get().Log(NetIsReachable ? TEXT("Network reachable") : TEXT("Network NOT reachable"));
	// The player may give up and end the game. A new player has nothing to lose yet.
	if (!NetIsReachable && bHasControllers)
		GetPlayerProfile()->Save();

	// Offline mode has chosen to do without the network, so its return changes nothing.
	if (NetIsReachable && bOfflineMode)
		return;
	if (NetIsReachable && ControllerServer)
		ControllerServer->Start();
	OnNetReachabilityChanged.Broadcast(NetIsReachable);
}

bool UPG2GameInstance::IsNetMissing() const
{
	return !NetIsReachable && !bOfflineMode && UPG2ControllerServer::IsServerExpected(*this);
}

void UPG2GameInstance::SetUpCoreDelegates()
{
	WillDeactivateHandle = FCoreDelegates::ApplicationWillDeactivateDelegate.AddUObject(
		this, &UPG2GameInstance::ApplicationWillDeactivate);
	EnteredBackgroundHandle = FCoreDelegates::ApplicationWillEnterBackgroundDelegate.AddUObject(
		this, &UPG2GameInstance::ApplicationDidEnterBackground);
	HasReactivatedHandle = FCoreDelegates::ApplicationHasReactivatedDelegate.AddUObject(
		this, &UPG2GameInstance::ApplicationHasReactivated);
}

void UPG2GameInstance::ClearCoreDelegates()
{
	FCoreDelegates::ApplicationWillDeactivateDelegate.Remove(WillDeactivateHandle);
	FCoreDelegates::ApplicationWillEnterBackgroundDelegate.Remove(EnteredBackgroundHandle);
	FCoreDelegates::ApplicationHasReactivatedDelegate.Remove(HasReactivatedHandle);
}

void UPG2GameInstance::ApplicationWillDeactivate()
{
	OnApplicationWillDeactivate.Broadcast();
	// Told twice, it would take its own pause for the player's, and never end it.
	const bool bWasInBackground = std::exchange(bIsInBackground, true);
	if (APlayerController* Player = bWasInBackground ? nullptr : GetFirstLocalPlayerController())
	{
		bWasPausedBeforeBackground = CanPauseFight() && Player->IsPaused();
		if (!bWasPausedBeforeBackground && CanPauseFight())
			Player->SetPause(true);
	}
	LogDesignEvent(ControllerAnalytics, TEXT("[Appstate] Entered background"));
}

void UPG2GameInstance::ApplicationDidEnterBackground()
{
	OnApplicationEnteredBackground.Broadcast();
	FFirebaseKitCore::Get().Log(TEXT("Entered background"));
}

void UPG2GameInstance::ApplicationHasReactivated()
{
	const bool bWasInBackground = std::exchange(bIsInBackground, false);
	APlayerController* Player = GetFirstLocalPlayerController();
	if (Player && bWasInBackground && CanPauseFight())
		Player->SetPause(bWasPausedBeforeBackground);
	LogDesignEvent(ControllerAnalytics, TEXT("[Appstate] Return from background"));
	OnApplicationHasReactivated.Broadcast();
	FFirebaseKitCore::Get().Log(TEXT("Entered to game from background"));
}

void UPG2GameInstance::ApplyAdConsent(bool bDataUse)
{
	// The server gives a new player's device its number only when it first hears of it.
	const int32 Device = ControllerServer ? ControllerServer->GetDeviceId() : 0;
	PlayerIdentifier = Device > 0 ? FString::FromInt(Device) : FString();
	if (ControllerRemoteMlChurn)
		ControllerRemoteMlChurn->SetUserId(bDataUse && !PlayerIdentifier.IsEmpty() ? PlayerIdentifier : TEXT("0"));
	FOnlineSubsystemExtendedFacebook::SetAutoLogAppEventsEnabled(bDataUse);
	UMultiMobileAds* Ads = UMultiMobileAds::Get();
	if (!Ads)
		return;
	static const FString AdsVendor = TEXT("2878");
	Ads->SetConsent(bDataUse && PG2Consent::IsConsentGrantedForVendor(*this, AdsVendor));
	Ads->SetUserId(bDataUse ? PlayerIdentifier : FString());
}

void UPG2GameInstance::StartOfflineMode()
{
	if (bOfflineMode)
		return;
	LogDesignEvent(ControllerAnalytics, TEXT("[Ingame] Start offline mode"));
	bOfflineMode = true;
	if (MenuManager)
		MenuManager->PostponeOnlineOffer();
	ControllerOnlineSettings->BeginWithoutService();
	if (ControllerServer)
		ControllerServer->Stop();
	TravelToStartMap();
}

void UPG2GameInstance::EndOfflineMode()
{
	if (!bOfflineMode)
		return;
	bOfflineMode = false;
	LogDesignEvent(ControllerAnalytics, TEXT("[Ingame] End offline mode"));
	if (ControllerServer)
		ControllerServer->Start();
	TravelToStartMap();
}

void UPG2GameInstance::TravelToStartMap()
{
	// Whoever was boxing, or on his way to the ring, has lost.
	if (ControllerCareer && ControllerCareer->CloseFight())
	{
		ControllerOnlineFight->FinishFight(EFightResult::EFR_Lose, {});
		if (GetPlayerProfile()->IsWinStreakLossPending())
			ControllerWinStreak->ResetStreak();
	}
	if (ControllerCareer)
		ControllerCareer->ClearEventOverride();
	// A ring that was still loading doesn't open any more.
	bFightLevelRequested = false;
	// What the player is told from here on would go with this menu.
	if (APG2HUD* HUD = GetMenuHUD())
		HUD->ShowLoadingScreen();
	if (GetWorld())
		GEngine->SetClientTravel(GetWorld(), TEXT("?closed"));
}

APG2HUD* UPG2GameInstance::GetMenuHUD() const
{
	const APlayerController* Player = GetFirstLocalPlayerController();
	return Player ? Cast<APG2HUD>(Player->GetHUD()) : nullptr;
}

UPG2PlayerProfileManager* UPG2GameInstance::GetPlayerProfileManager() const
{
	APG2HUD* HUD = GetMenuHUD();
	return HUD ? HUD->GetPlayerProfileManager() : nullptr;
}

bool UPG2GameInstance::CanPauseFight() const
{
	const UWorld* World = GetWorld();
	return FFightMode::Chosen(*this).bCanPause && (!World || World->GetNetMode() == NM_Standalone);
}

void UPG2GameInstance::CleanupNetworking()
{
	UWorld* World = GetWorld();
	if (!World || !World->GetNetDriver())
		return;
	const bool bOtherHasLeft = World->GetNetDriver()->HasPartnerLeft();
	World->LeaveNetGame();
	if (APG2GameStateFight* Fight = World->GetGameState<APG2GameStateFight>())
		Fight->GoOnAlone(bOtherHasLeft);
	OnNetworkingCleanedUp.Broadcast();
}
