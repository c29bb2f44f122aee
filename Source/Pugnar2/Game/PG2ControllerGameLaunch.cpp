#include "Game/PG2ControllerGameLaunch.h"

#include "Core/Config/ConfigCache.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

DEFINE_LOG_CATEGORY_STATIC(LogLaunch, Log, All);

namespace
{
constexpr float StateTimeout = 60.0f;
/** Tries that the player doesn't hear of. */
constexpr int32 SilentRetries = 3;
const TCHAR* const ConfigSection = TEXT("KELP.Configurations");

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
	PG_LOG(LogLaunch, Log, TEXT("Entering launch state: %s"), *StaticEnum<ELaunchState>()->GetNameStringByValue(static_cast<int64>(NewState)));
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
		GameInstance->GetMenuManager()->OnPreloadTutorialAssets.RemoveDynamic(this, &UPG2ControllerGameLaunch::OnPreloadTutorialAssets);
		break;
	case ELaunchState::LS_PreloadingMenuAssets:
		ShowProgress(0.5f);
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
		ShowProgress(0.4f);
		break;
	case ELaunchState::LS_PreloadingTutorialAssets:
		ShowProgress(0.5f);
		GameInstance->GetMenuManager()->OnPreloadTutorialAssets.AddDynamic(this, &UPG2ControllerGameLaunch::OnPreloadTutorialAssets);
		GameInstance->GetMenuManager()->PreloadTutorialAssets();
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
	if (bConfigUpdated)
		return OnConfigUpdated(true);
	bMaintenance = false;
	bVersionTooOld = false;
	ShowProgress(0.2f);
	UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings();
	ConfigUpdatedHandle = Settings->OnInitializedNative.AddWeakLambda(this, [this](bool bHasValues, bool) { OnConfigUpdated(bHasValues); });
	Settings->downloadOnlineSettings();
}

void UPG2ControllerGameLaunch::OnConfigUpdated(bool bSuccess)
{
	if (CurrentState != ELaunchState::LS_UpdatingSwrve)
		return;
	if (GameInstance->IsOfflineMode())
		return ChangeState(ELaunchState::LS_UpdatedSwrve);

	if (bSuccess)
	{
		bMaintenance = GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("ShouldDisplayMaintenancePopup"), ConfigSection);
		bVersionTooOld = !bMaintenance && IsVersionTooOld();
	}
	ChangeState(bSuccess && !bMaintenance && !bVersionTooOld ? ELaunchState::LS_UpdatedSwrve : ELaunchState::LS_ConnectionError);
}

bool UPG2ControllerGameLaunch::IsVersionTooOld() const
{
	const UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings();
	const int32 Version = VersionStringToNumber(GetGameVersion());
	const int32 Minimum = VersionStringToNumber(Settings->GetString(TEXT("MinIOSVersion"), ConfigSection, TEXT("0.0.0.0")));
	return Minimum > Version
		|| Settings->GetStringArray(TEXT("VersionsToUpdate_iOS"), ConfigSection).ContainsByPredicate([Version](const FString& Outdated) {
			   return VersionStringToNumber(Outdated) == Version;
		   });
}

void UPG2ControllerGameLaunch::Tick(float DeltaTime)
{
	if (CurrentState == ELaunchState::LS_None || CurrentState == ELaunchState::LS_ConnectionError || CurrentState == ELaunchState::LS_Finished)
		return;
	if (!GameInstance->IsNetReachable() && !GameInstance->IsOfflineMode())
		return ChangeState(ELaunchState::LS_ConnectionError);

	if (CurrentState == ELaunchState::LS_PreloadingTutorialAssets && LoadingProgress >= 0.5f)
		ShowProgress(FMath::Max(0.5f + 0.5f * GameInstance->GetMenuManager()->GetLoadingFraction(), LoadingProgress));
	TickState(DeltaTime);
}

void UPG2ControllerGameLaunch::TickState(float DeltaTime)
{
	switch (CurrentState)
	{
	case ELaunchState::LS_UpdatingSwrve:
	case ELaunchState::LS_UpdatingProfile:
		StateTime += DeltaTime;
		if (StateTime >= StateTimeout)
			ChangeState(ELaunchState::LS_ConnectionError);
		else if (CurrentState == ELaunchState::LS_UpdatingProfile)
			WaitForProfile();
		break;
	case ELaunchState::LS_AboutToFinish:
		if (bLoadingSequenceFinished)
			ChangeState(ELaunchState::LS_Finished);
		break;
	default:
		bConfigUpdated |= CurrentState == ELaunchState::LS_UpdatedSwrve;
		bProfileUpdated |= CurrentState == ELaunchState::LS_UpdatedProfile;
		ChangeState(NextState(CurrentState));
		break;
	}
}

void UPG2ControllerGameLaunch::WaitForProfile()
{
	if (GameInstance->IsOfflineMode() || !GameInstance->GetControllerServer())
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
	if (!bVersionTooOld && GameInstance->IsNetReachable() && ReconnectAttempts < SilentRetries)
	{
		++ReconnectAttempts;
		return ChangeState(ELaunchState::LS_UpdatingSwrve);
	}
	ReconnectAttempts = 0;
}

void UPG2ControllerGameLaunch::Finish()
{
	UPG2MenuManager* MenuManager = GameInstance->GetMenuManager();
	// A new player begins with a fight, once there are fights.
	MenuManager->OpenLevel(TEXT("Menu_Back"), FindType<UClass>(TEXT("PG2PanelMainHub")), true);
	bFinished = true;
	GameLaunchFinihsed.Broadcast();
	ShowProgress(1.0f);
}

void UPG2ControllerGameLaunch::ShowProgress(float Progress)
{
	LoadingProgress = Progress;
}

FString UPG2ControllerGameLaunch::GetGameVersion()
{
	FString Version = TEXT("0.0.0.0");
	GConfig->GetString(TEXT("GameInfo"), TEXT("GameVersion_IOS"), Version, GGameIni);
	return Version;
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
