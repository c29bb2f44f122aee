#include "Game/PG2ControllerGameLaunch.h"

#include "Career/OpponentFighter.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/App.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Console.h"
#include "Core/Files/Paths.h"
#include "Core/Log.h"
#include "Debug/PG2ControllerAutomation.h"
#include "Fighter/PG2FighterProfile.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Game/PG2Consent.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/TypeRegistry.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerContent.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Training/PG2ControllerFlexTutorials.h"
#include "UMG/Common/PG2SimpleMessagePopupWidget.h"

DEFINE_LOG_CATEGORY_STATIC(LogLaunch, Log, All);

namespace
{
constexpr float StateTimeout = 60.0f;
/** Tries that the player doesn't hear of. */
constexpr int32 SilentRetries = 3;
const TCHAR* const ConfigSection = TEXT("KELP.Configurations");

TAutoConsoleVariable<int32> CVarFirstFight(
	TEXT("pg2.FirstFight"), 0, TEXT("A play begins with the fight that teaches a new player, too."));

/** Where a new player gets his boxer. */
const TCHAR* const FighterChoice = TEXT("PG2PanelChooseFighter");
const TCHAR* const IsOver = TEXT("Over");

FKeyedRecord& GetFirstFight(const UPG2GameInstance& Game)
{
	return Game.GetPlayerProfile()->GetNamedRecord(TEXT("FirstFight"));
}

/** Where the sequence goes once a state has done its work. The others wait for an answer. */
ELaunchState NextState(ELaunchState State)
{
	switch (State)
	{
	case ELaunchState::LS_UpdatedSwrve:
		return ELaunchState::LS_InitializingFacebook;
	case ELaunchState::LS_InitializingFacebook:
		return ELaunchState::LS_InitializedFacebook;
	case ELaunchState::LS_InitializedFacebook:
		return ELaunchState::LS_UpdatingProfile;
	case ELaunchState::LS_UpdatedProfile:
		return ELaunchState::LS_PreloadingMenuAssets;
	case ELaunchState::LS_PreloadingMenuAssets:
		return ELaunchState::LS_PreloadedMenuAssets;
	case ELaunchState::LS_PreloadedMenuAssets:
		return ELaunchState::LS_PreloadingTutorialAssets;
	case ELaunchState::LS_PreloadedTutorialAssets:
		return ELaunchState::LS_AboutToFinish;
	default:
		return State;
	}
}
}

void UPG2ControllerGameLaunch::StartSequence()
{
	ChangeState(ELaunchState::LS_UpdatingSwrve);
	if (UPG2MenuManager* MenuManager = GameInstance->GetMenuManager())
		MenuManager->SetInitialPanelToShow(FindType<UClass>(TEXT("PG2PanelLoadingScreen")), false);
}

void UPG2ControllerGameLaunch::ChangeState(ELaunchState NewState)
{
	if (NewState == CurrentState)
		return;
	PG_LOG(LogLaunch, Log, TEXT("Entering launch state: %s"),
		*StaticEnum<ELaunchState>()->GetNameStringByValue(static_cast<int64>(NewState)));
	PreviousState = CurrentState;
	CurrentState = NewState;
	// Both may change the state again. They are done when they return.
	LeaveState();
	if (CurrentState == NewState)
		EnterState();
}

void UPG2ControllerGameLaunch::LeaveState()
{
	switch (PreviousState)
	{
	case ELaunchState::LS_ConnectionError:
		LoadingProgress = 0.0f;
		break;
	case ELaunchState::LS_UpdatingSwrve:
		GameInstance->GetControllerOnlineSettings()->OnInitializedNative.Remove(ConfigUpdatedHandle);
		break;
	case ELaunchState::LS_PreloadingTutorialAssets:
		LoadingProgress = 1.0f;
		GameInstance->GetMenuManager()->OnPreloadTutorialAssets.RemoveDynamic(
			this, &UPG2ControllerGameLaunch::OnPreloadTutorialAssets);
		break;
	case ELaunchState::LS_PreloadingMenuAssets:
		LoadingProgress = 0.5f;
		break;
	default:
		break;
	}
}

void UPG2ControllerGameLaunch::EnterState()
{
	StateTime = 0.0f;
	switch (CurrentState)
	{
	case ELaunchState::LS_ConnectionError:
		OnConnectionError();
		break;
	case ELaunchState::LS_UpdatingSwrve:
		UpdateConfig();
		break;
	case ELaunchState::LS_UpdatingProfile:
		if (bProfileUpdated)
		{
			CurrentState = ELaunchState::LS_UpdatedProfile;
			break;
		}
		GameInstance->InitControllers();
		LoadingProgress = 0.4f;
		break;
	case ELaunchState::LS_PreloadingTutorialAssets:
		LoadingProgress = 0.5f;
		GameInstance->GetControllerContent()->BuildStageList();
		GameInstance->GetMenuManager()->OnPreloadTutorialAssets.AddDynamic(
			this, &UPG2ControllerGameLaunch::OnPreloadTutorialAssets);
		GameInstance->GetMenuManager()->PreloadTutorialAssets();
		break;
	case ELaunchState::LS_AboutToFinish:
		PG2Consent::AskAtStart(*GameInstance);
		break;
	case ELaunchState::LS_Finished:
		Finish();
		break;
	default:
		break;
	}
}

void UPG2ControllerGameLaunch::UpdateConfig()
{
	// What is known already counts from the next frame on: a level that is just beginning couldn't tell of a problem.
	if (bConfigUpdated)
		return;
	bMaintenance = false;
	bVersionTooOld = false;
	LoadingProgress = 0.2f;
	UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings();
	ConfigUpdatedHandle = Settings->OnInitializedNative.AddWeakLambda(
		this, [this](bool bHasValues, bool) { OnConfigUpdated(bHasValues); });
	Settings->Refresh();
}

void UPG2ControllerGameLaunch::OnConfigUpdated(bool bSuccess)
{
	if (CurrentState != ELaunchState::LS_UpdatingSwrve)
		return;
	if (GameInstance->IsOfflineMode())
		return ChangeState(ELaunchState::LS_UpdatedSwrve);

	if (bSuccess)
	{
		bMaintenance =
			GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("ShouldDisplayMaintenancePopup"), ConfigSection);
		bVersionTooOld = !bMaintenance && IsVersionTooOld();
		// Whoever tries again asks again: it may be over by then.
		bConfigUpdated &= !bMaintenance && !bVersionTooOld;
	}
	ChangeState(bSuccess && !bMaintenance && !bVersionTooOld ? ELaunchState::LS_UpdatedSwrve
															 : ELaunchState::LS_ConnectionError);
}

bool UPG2ControllerGameLaunch::IsVersionTooOld() const
{
	const UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings();
	const int32 Version = VersionStringToNumber(GetGameVersion());
	return VersionStringToNumber(Settings->GetString(TEXT("MinIOSVersion"), ConfigSection, TEXT("0.0.0.0"))) > Version
		|| Settings->GetStringArray(TEXT("VersionsToUpdate_iOS"), ConfigSection)
			   .ContainsByPredicate(
				   [Version](const FString& Outdated) { return VersionStringToNumber(Outdated) == Version; });
}

void UPG2ControllerGameLaunch::Tick(float DeltaTime)
{
	// The loading screen may have come after the last step.
	if (APG2HUD* LoadingHud = GameInstance->GetMenuHUD(); LoadingHud && CurrentState != ELaunchState::LS_None)
		LoadingHud->ShowLoadingProgress(LoadingProgress);
	if (CurrentState == ELaunchState::LS_None || CurrentState == ELaunchState::LS_ConnectionError
		|| CurrentState == ELaunchState::LS_Finished)
		return;
	if (GameInstance->IsNetMissing())
		return ChangeState(ELaunchState::LS_ConnectionError);

	if (CurrentState == ELaunchState::LS_PreloadingTutorialAssets && LoadingProgress >= 0.5f)
		LoadingProgress =
			FMath::Max(0.5f + 0.5f * GameInstance->GetMenuManager()->GetLoadingFraction(), LoadingProgress);
	TickState(DeltaTime);
}

void UPG2ControllerGameLaunch::TickState(float DeltaTime)
{
	switch (CurrentState)
	{
	case ELaunchState::LS_UpdatingSwrve:
	case ELaunchState::LS_UpdatingProfile:
		if (CurrentState == ELaunchState::LS_UpdatingSwrve && bConfigUpdated)
			return OnConfigUpdated(true);
		if (!IsServerWaiting())
			StateTime += DeltaTime;
		if (StateTime >= StateTimeout)
			GiveUpWaiting();
		else if (CurrentState == ELaunchState::LS_UpdatingProfile)
			WaitForProfile();
		break;
	case ELaunchState::LS_AboutToFinish:
		if (bLoadingSequenceFinished && !PG2Consent::IsAnswerMissing(*GameInstance))
			ChangeState(ELaunchState::LS_Finished);
		break;
	default:
		// Whoever begins offline has both still before him.
		bConfigUpdated |= CurrentState == ELaunchState::LS_UpdatedSwrve && !GameInstance->IsOfflineMode();
		bProfileUpdated |= CurrentState == ELaunchState::LS_UpdatedProfile && !GameInstance->IsOfflineMode();
		ChangeState(NextState(CurrentState));
		break;
	}
}

void UPG2ControllerGameLaunch::GiveUpWaiting()
{
	if (CurrentState == ELaunchState::LS_UpdatingProfile)
		GameInstance->GetControllerServer()->Stop();
	ChangeState(ELaunchState::LS_ConnectionError);
}

bool UPG2ControllerGameLaunch::IsServerWaiting() const
{
	const UPG2ControllerServer* Server = GameInstance->GetControllerServer();
	return Server && (Server->IsBlocked() || Server->GetProfileConflict());
}

void UPG2ControllerGameLaunch::AskWhichProfile(const UPG2ControllerServer& Server)
{
	APG2HUD* LoadingHud = GameInstance->GetMenuHUD();
	const TSharedPtr<FPG2ServerAccount> Other = Server.GetProfileConflict();
	if (Other && LoadingHud && !bAskedWhichProfile)
		LoadingHud->ShowPopupProfileDetected(Other);
	bAskedWhichProfile = Other && (LoadingHud || bAskedWhichProfile);
}

void UPG2ControllerGameLaunch::WaitForProfile()
{
	UPG2ControllerServer* Server = GameInstance->GetControllerServer();
	if (GameInstance->IsOfflineMode() || !Server || !Server->IsServerEnabled())
		return ChangeState(ELaunchState::LS_UpdatedProfile);
	Server->Start();
	// Whoever can't be logged in, or doesn't want to, plays all the same.
	if (!std::exchange(bLoginTried, true))
		Server->AutoLogin();
	AskWhichProfile(*Server);
	const UPG2ProfilesManager* Profiles = GameInstance->GetProfilesManager();
	if (Profiles->IsSynchronized() || Profiles->IsChoicePutOff())
		ChangeState(ELaunchState::LS_UpdatedProfile);
}

void UPG2ControllerGameLaunch::OnPreloadTutorialAssets()
{
	ChangeState(ELaunchState::LS_PreloadedTutorialAssets);
}

void UPG2ControllerGameLaunch::OnConnectionError()
{
	if (bConfigUpdated)
		GameInstance->InitControllers();
	if (!bVersionTooOld && !GameInstance->IsNetMissing() && ReconnectAttempts < SilentRetries)
	{
		++ReconnectAttempts;
		return ChangeState(ELaunchState::LS_UpdatingSwrve);
	}
	ReconnectAttempts = 0;
	ShowConnectionError();
}

void UPG2ControllerGameLaunch::ShowConnectionError()
{
	APG2HUD* LoadingHud = GameInstance->GetMenuHUD();
	if (!LoadingHud)
		return;
	if (bVersionTooOld)
		return LoadingHud->ShowPopupGameOutdated();

	const auto GetText = [](const TCHAR* Key) { return ::GetText(TEXT("ERRORMESSAGES"), Key); };
	const FSimpleDelegate Restart = FSimpleDelegate::CreateUObject(this, &UPG2ControllerGameLaunch::RestartSequence);
	const bool bFirstRun = !FPaths::FileExists(UPG2ProfilesManager::GetProfileFilePath());
	if (bFirstRun && !bMaintenance)
		LoadingHud->ShowMessagePopup(true,
			{{SMK_StoredString, TEXT("PG2 REQUIRES NET")}, {SMK_Title, GetText(TEXT("EMSG CONNECTIONERROR_1"))},
				{SMK_CenterButton, GetText(TEXT("START_NO_INTERNET_BUTTON")), Restart},
				{SMK_Message, ::GetText(TEXT("POPUPS"), TEXT("PG2 REQUIRES NET"))}});
	else
		LoadingHud->ShowMessagePopup(true,
			{{SMK_Title, GetText(TEXT("EMSG CONNECTIONERROR"))},
				{SMK_CenterButton, GetText(TEXT("START_TRY_RECONNECT_BUTTON")), Restart},
				{SMK_Message,
					GetText(bMaintenance ? TEXT("EMERGENCY_MAINTENANCE") : TEXT("START_NO_INTERNET_DESCRIPTION"))}});
}

void UPG2ControllerGameLaunch::Finish()
{
	UPG2MenuManager* MenuManager = GameInstance->GetMenuManager();
	const bool bFightsFirst = !FApp::IsUnattended() || CVarFirstFight.GetValueOnGameThread() != 0;
	if (UPG2ControllerAutomation* Automation = GameInstance->GetControllerAutomation())
		Automation->StartTestScenario();
	if (GameInstance->bFightLevelRequested)
		PG_LOG(LogLaunch, Log, TEXT("A test has begun"));
	else if (!MenuManager->IsProfileCreated() && bFightsFirst)
	{
		// Older games have only counted it.
		if (GetFirstFight(*GameInstance).GetInt(IsOver)
			|| GameInstance->GetControllerGameEvents()->SumCountsOfType(EGameEvent::FirstStepsDone) > 0)
			MenuManager->OpenLevel(TEXT("Menu_Back"), FindType<UClass>(FighterChoice), false);
		else
			StartFirstFight();
	}
	else
		MenuManager->OpenLevel(TEXT("Menu_Back"), FindType<UClass>(TEXT("PG2PanelMainHub")), true);
	bFinished = true;
	GameLaunchFinihsed.Broadcast();
	LoadingProgress = 1.0f;
}

void UPG2ControllerGameLaunch::StartFirstFight()
{
	constexpr int32 ScriptedLesson = 15;
	constexpr int32 RoundCount = 3;
	// Nobody is rushed while he learns.
	constexpr int32 RoundSeconds = 12000;
	const UPG2ControllerFlexTutorials* Lessons = UPG2ControllerFlexTutorials::Get();
	const FFlexTutorial* Lesson = Lessons ? Lessons->FindStageZero() : nullptr;
	// What somebody else has chosen on this device has rules and opponents of its own.
	GameInstance->GetControllerCareer()->SetCurrentEventOverride({});
	const TArray<FCareerEventSettings>& Fights =
		GameInstance->GetControllerCareer()->GetNewCareerManager()->GetTutorialFights();
	const FString Arena = Fights.IsEmpty() ? FString() : Fights[0].Arena;
	UPG2FighterProfile* Opponent = GameInstance->GetOpponentProfile()->GetCurrentFighter();
	if (Opponent && !Fights.IsEmpty() && !Fights[0].Opponents.IsEmpty())
		SetUpOpponentFighter(*Opponent, Fights[0].Opponents.Last(), *GameInstance->GetControllerOnlineSettings());
	// The player has no boxer of his own yet, so he learns as a champion.
	UPG2FighterProfile* Player = GameInstance->GetPlayerProfile()->GetCurrentFighter();
	if (Player && !Fights.IsEmpty() && Fights[0].Opponents.Num() > 1)
		LookLike(*Player, Fights[0].Opponents[0]);
	GameInstance->GetFightController()->OpenLevelFight(UPG2CurrentFightController::GetArenaLevel(Arena),
		EFightMode::EFM_Career, RoundCount, RoundSeconds, true, false, Lesson ? Lesson->Id : ScriptedLesson);
}

/** What he has bought before the fight stays on. */
static void TakeOffWhatWasLent(UPG2FighterProfile& Player)
{
	FFighterAppearance Own;
	for (int32 Slot = 0; Slot < AppearanceSlotCount; ++Slot)
	{
		const ECustomizableAppearanceType Category = static_cast<ECustomizableAppearanceType>(Slot);
		const FString Worn = Player.Appearance.GetItem(Category);
		if (Player.HasItem(Category, Worn))
			Own.SetItem(Category, Worn);
	}
	Player.Appearance = Own;
}

void UPG2ControllerGameLaunch::FinishFirstFight()
{
	UPG2FighterProfile* Player = GameInstance->GetPlayerProfile()->GetCurrentFighter();
	if (Player && !GameInstance->GetMenuManager()->IsProfileCreated())
		TakeOffWhatWasLent(*Player);
	// Who ends the game here needs no second lesson.
	GetFirstFight(*GameInstance).SetInt(IsOver, 1);
	GameInstance->GetPlayerProfile()->Save();
	GameInstance->GetControllerGameEvents()->SendEvent(EGameEvent::FirstStepsDone);
	GameInstance->GetControllerMarketingAnalyticsAttribution()->SendEvent(TEXT("af_tutorial_completion"));
	GameInstance->GetMenuManager()->SetInitialPanelToShow(FindType<UClass>(FighterChoice), false);
	GameInstance->GetFightController()->BackToMenuLevel();
}

FString UPG2ControllerGameLaunch::GetGameVersion()
{
	FString Version = TEXT("0.0.0.0");
	GConfig->GetString(TEXT("GameInfo"), TEXT("GameVersion_IOS"), Version, GGameIni);
	return Version;
}

FString UPG2ControllerGameLaunch::GetStorePage()
{
	FString Page, AppId;
	GConfig->GetString(TEXT("GameInfo"), TEXT("StorePage"), Page, GGameIni);
	GConfig->GetString(TEXT("/Script/IOSPlatformEditor.IOSTWSettings"), TEXT("AppleAppId"), AppId, GEngineIni);
	return Page + AppId;
}

int32 UPG2ControllerGameLaunch::VersionStringToNumber(const FString& Version)
{
	TArray<FString> Parts;
	Version.ParseIntoArray(Parts, TEXT("."));
	int64 Number = 0;
	for (const FString& Part : Parts)
		Number = FMath::Min<int64>(Number * 100 + FCString::Atoi(*Part), MAX_int32);
	return static_cast<int32>(Number);
}
