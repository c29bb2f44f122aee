#include "Fight/PG2GameStateFight.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Boxer/PG2BoxerFight.h"
#include "Cameras/PG2CameraFight.h"
#include "Cameras/PG2CameraFightKD.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Core/OnScreenMessages.h"
#include "Debug/PG2ControllerAutomation.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2CustomModesManager.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameModeController.h"
#include "Fight/PG2PlayerController.h"
#include "Fight/PG2Ring.h"
#include "Fight/PG2TWUberPostProcessComponent.h"
#include "Fighter/PG2FighterProfile.h"
#include "FirebaseKit.h"
#include "FightTuning/PG2ControllerGameplayConfig.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Marketing/PG2ControllerANZU.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "MenuHUD/PG2HUD.h"
#include "Net/NetDriver.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Profile/OthersProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ServerAccount.h"
#include "Training/PG2TutorialManager.h"
#include "World/World.h"
#include "World/WorldSettings.h"

namespace
{
void ClearBoosts(const UPG2PlayerProfile* Profile)
{
	if (UPG2FighterProfile* Fighter = Profile ? Profile->GetCurrentFighter() : nullptr)
		Fighter->ClearBoosts();
}
}

APG2GameStateFight* GetGameStateFight(const UObject* Context)
{
	const UWorld* World = Context ? Context->GetWorld() : nullptr;
	return World ? World->GetGameState<APG2GameStateFight>() : nullptr;
}

APG2GameStateFight::APG2GameStateFight()
{
	PrimaryActorTick.bCanEverTick = true;
}

void APG2GameStateFight::BeginPlay()
{
	Super::BeginPlay();
	UPG2GameInstance* Game = GetPG2GameInstance();
	if (!Game)
		return;
	const bool bChosen = std::exchange(Game->bFightLevelRequested, false);
	if (!bChosen && GetNetMode() != NM_Standalone && Game->GetControllerCareer())
		ForgetChosenFight(*Game);
	GetWorld()->OnConnectionLost.AddUObject(this, &APG2GameStateFight::OnPartnerLost);
	FFirebaseKitCore& CrashReports = FFirebaseKitCore::Get();
	CrashReports.Log(TEXT("Entered in-game"));
	CrashReports.SetCustomKeyBool(TEXT("InGame"), true);
	if (UPG2PlayerProfile* Player = Game->GetPlayerProfile())
		CrashReports.SetCustomKeyBool(TEXT("Blood"), Player->GetOptions().bBloodShown);
	if (UPG2ControllerANZU* Adverts = Game->GetControllerANZU())
		Adverts->ResetChannelStatistics();
	if (UPG2ControllerGameplayConfig* Config = Game->GetControllerGameplayConfig())
		Config->LoadSelectFightConfig();
	ClearBoosts(Game->GetPlayerProfile());
	ClearBoosts(Game->GetOpponentProfile());
	if (UPG2CustomModesManager* Modes = Game->GetCustomModesManager())
	{
		Modes->SelectMode(FFightMode::Chosen(*Game).GetRules(*Game));
		Modes->BindToFight(this);
	}
	if (UPG2ControllerAutomation* Automation = Game->GetControllerAutomation())
		Automation->RegisterFight(*this);
}

void APG2GameStateFight::OnPartnerLost()
{
	if (FightState != EFightState::FS_Loading || !HasAuthority())
		return GetPG2GameInstance()->CleanupNetworking();
	// Whoever only looked in leaves his place to the one who is waited for.
	ReadyPlayers.RemoveAll([](const auto& Player) { return !Player.IsValid(); });
	SynchronizedPlayers = ReadyPlayers.Num();
}

void APG2GameStateFight::ForgetChosenFight(const UPG2GameInstance& Game)
{
	Game.GetControllerCareer()->SetCurrentEventOverride(FCareerEventSettings());
	Game.GetFightController()->SetConfig(FFightConfig());
}

void APG2GameStateFight::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	// A guest has to know it at any moment: the line may break.
	if (GetWorld()->GetNetDriver())
		FollowJury();
	if (std::exchange(bCrowdRemovalPending, false))
		CheckCrowdRemoval();
	const UPG2GameInstance* Game = GetPG2GameInstance();
	UPG2ControllerOnlineFight* OnlineFight = Game ? Game->GetControllerOnlineFight() : nullptr;
	if (OnlineFight && OnlineFight->ShouldEndFight())
		EndFightAsLoss();
}

void APG2GameStateFight::Destroyed()
{
	FFirebaseKitCore::Get().SetCustomKeyBool(TEXT("InGame"), false);
	if (const UPG2GameInstance* Game = GetPG2GameInstance())
	{
		ClearBoosts(Game->GetPlayerProfile());
		ClearBoosts(Game->GetOpponentProfile());
	}
	Super::Destroyed();
}

// --- Who fights

void APG2GameStateFight::SetFight(APG2BoxerFight* FirstBoxer, APG2BoxerFight* SecondBoxer, APG2Ring* RingActor,
	APG2FightClinchMinigame* ClinchActor, APG2FightKDMinigame* KnockdownActor, APG2CameraFight* FightCamera,
	APG2CameraFightKD* KnockdownCamera, APG2TutorialManager* TutManager)
{
	const UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get();
	// A guest's may have come before there was anybody to keep it.
	if (!HasAuthority())
		OnRep_FightConfig();
	else if (Fight)
		FightConfig = Fight->ServerFightConfig;
	Ring = RingActor;
	Boxer1 = FirstBoxer;
	Boxer2 = SecondBoxer;
	if (Boxer1)
		Boxer1->SetOpponent(SecondBoxer, 1);
	if (Boxer2)
		Boxer2->SetOpponent(FirstBoxer, -1);

	Clinch = ClinchActor;
	if (Clinch)
	{
		Clinch->OnStarted.AddUObject(this, &APG2GameStateFight::OnClinchStarted);
		Clinch->OnFinished.AddUObject(this, &APG2GameStateFight::OnClinchFinished);
	}
	Knockdown = KnockdownActor;
	if (Knockdown)
	{
		Knockdown->OnStarted.AddUObject(this, &APG2GameStateFight::OnKnockdownStarted);
		Knockdown->OnFinished.AddUObject(this, &APG2GameStateFight::OnKnockdownFinished);
	}
	FallingCamera = KnockdownCamera;
	DefaultCamera = FightCamera;
	TutorialManager = TutManager;
	if (TutorialManager)
		TutorialManager->StartTutorial(FightConfig.TutorialNumber);
}

APG2BoxerFight* APG2GameStateFight::GetBoxerPlayer() const
{
	return !Boxer1 || Boxer1->IsLocalPlayer() ? Boxer1 : Boxer2;
}

APG2BoxerFight* APG2GameStateFight::GetBoxerOpponent() const
{
	return !Boxer1 || Boxer1->IsLocalPlayer() ? Boxer2 : Boxer1;
}

bool APG2GameStateFight::IsPvP() const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	return Game && Game->GetGameModeController() && Game->GetGameModeController()->IsPvPFight();
}

bool APG2GameStateFight::GetIsInStage0() const
{
	if (TutorialManager)
		return TutorialManager->IsInStage0();
	const UPG2GameInstance* Game = GetPG2GameInstance();
	return Game && !Game->HasProfileProgressCounter();
}

void APG2GameStateFight::ForEachBoxer(TFunctionRef<void(APG2BoxerFight&)> Call) const
{
	for (APG2BoxerFight* Boxer : {GetBoxerPlayer(), GetBoxerOpponent()})
	{
		if (Boxer)
			Call(*Boxer);
	}
}

UPG2GameInstance* APG2GameStateFight::GetPG2GameInstance() const
{
	return GetGameInstance<UPG2GameInstance>();
}

UPG2ControllerSound* APG2GameStateFight::GetSound() const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	return Game ? Game->GetControllerSound() : nullptr;
}

APG2PlayerController* APG2GameStateFight::GetPlayerController() const
{
	return Cast<APG2PlayerController>(GetWorld()->GetFirstPlayerController());
}

void APG2GameStateFight::SetLastFightResult(EFightResult Result) const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	if (UPG2ControllerCareer* Career = Game ? Game->GetControllerCareer() : nullptr)
		Career->SetLastFightResult(Result);
}

EFightResult APG2GameStateFight::GetLastFightResult() const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2ControllerCareer* Career = Game ? Game->GetControllerCareer() : nullptr;
	return Career ? Career->GetLastFightResult() : EFightResult::EFR_None;
}

// --- The phases

static void ShowChange(const TCHAR* Call, EFightState From, EFightState To)
{
	const FString Change = FString::Printf(
		TEXT("###   APG2GameStateFight::%s( %d => %d )   ###"), Call, static_cast<int32>(From), static_cast<int32>(To));
	for (const FString& Line : {FString(TEXT(" ")), Change, FString(TEXT(" "))})
		FOnScreenMessages::Get().Add(30.0f, FColor::Yellow, Line);
}

void APG2GameStateFight::MultiChangeFightState_Implementation(EFightState GameState, bool force)
{
	const bool bFinal = FightState == EFightState::FS_Summary || FightState == GameState;
	if (!force && FightState != EFightState::FS_Loading && bFinal)
		return;
	ShowChange(TEXT("MultiChangeFightState_Imp"), FightState, GameState);
	OnFightStateChanged.Broadcast(static_cast<uint8>(GameState), force, false);
}

void APG2GameStateFight::ChangeStateEventCodeSide(EFightState GameState, bool force)
{
	const bool bShowBreakActors = GameState == EFightState::FS_PreFight || GameState == EFightState::FS_Break;
	for (AActor* Actor : BreakActors)
	{
		if (Actor && !bShowBreakActors)
			Actor->SetActorHiddenInGame(true);
	}
	ShowChange(TEXT("ChangeStateEventCodeSide"), FightState, GameState);
	PreviousFightState = FightState;
	FightState = GameState;
	SynchronizedPlayers = 0;
	ReadyPlayers.Empty();
	bReadyToGoOn = false;
	GetWorldTimerManager().ClearTimer(SkipStepTimerHandle);
	if (PreviousFightState == EFightState::FS_Loading && GameState != EFightState::FS_Loading)
		LeaveLoading();
	if (GameState == EFightState::FS_Greeting || GameState == EFightState::FS_Fight)
		ChooseFightCamera();

	const bool bBegins = PreviousFightState < EFightState::FS_Greeting;
	if (GameState == EFightState::FS_Greeting && bBegins)
		LogStep(TEXT("[Ingame] Player begins fight in ring"));

	switch (GameState)
	{
	case EFightState::FS_Entrance:
		return EnterEntrance();
	case EFightState::FS_PreFight:
		if (APG2BoxerFight* Player = GetBoxerPlayer())
			Player->SetupFeatureLocks();
		return;
	case EFightState::FS_Greeting:
		return EnterGreeting();
	case EFightState::FS_Fight:
		return EnterFight();
	case EFightState::FS_Break:
		return EnterBreak();
	case EFightState::FS_Summary:
		return EnterSummary();
	default:
		return;
	}
}

void APG2GameStateFight::LogStep(const TCHAR* Name) const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	if (UPG2ControllerAnalytics* Analytics = Game ? Game->GetControllerAnalytics() : nullptr)
		Analytics->LogDesignEvent(Name);
}

void APG2GameStateFight::LeaveLoading()
{
	if (const UPG2GameInstance* Game = GetPG2GameInstance())
	{
		Game->GetGameModeController()->OnFightStarted();
		// Its level may have come while the player was away. It begins when he is back.
		APlayerController* Player = Game->GetFirstLocalPlayerController();
		if (Game->IsInBackground() && Game->CanPauseFight() && Player)
			Player->SetPause(true);
	}
	SetLastFightResult(EFightResult::EFR_None);
	if (UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get())
		Fight->SetCurrentRound(0);
	ClearBlood();
}

void APG2GameStateFight::ChooseFightCamera()
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const bool bFromTheSide = Game && Game->GetControllerCareer() && FFightMode::Chosen(*Game).IsSeenFromTheSide(*Game);
	if (DefaultCamera)
		DefaultCamera->ChangeCamera(bFromTheSide ? ECameraMode::CM_Side : ECameraMode::CM_Arm);
}

void APG2GameStateFight::ClearBlood()
{
	ForEachBoxer(
		[](APG2BoxerFight& Boxer)
		{
			Boxer.bPowerHitShown = false;
			if (Boxer.CustomizationComponent)
				Boxer.CustomizationComponent->SetBloodMaterials();
		});
}

void APG2GameStateFight::EnterEntrance()
{
	if (UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get())
		Fight->ResetRoundStatistics();
	if (!IsPvP())
		return;
	// Who waits for the other player has seen enough of the arena.
	EntrancePhase = EEntrancePhase::EP_PlayerEntrance;
	FadeStillAndIn(0.2f, 0.3f);
}

void APG2GameStateFight::OnRep_FightConfig()
{
	UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get();
	if (!Fight)
		return;
	Fight->SetConfig(FightConfig);
}

void APG2GameStateFight::CloseMenu() const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const APG2HUD* HUD = Game ? Game->GetMenuHUD() : nullptr;
	UPG2HUDNavigation* Navigation = HUD ? HUD->GetNavigation() : nullptr;
	// Whoever sees the loading screen is on his way out.
	if (Navigation && Navigation->GetCurrentMenuName() != TEXT("loading"))
		Navigation->CloseCurrentPanel();
}

void APG2GameStateFight::EnterGreeting()
{
	CloseMenu();
	FadeStillAndIn(0.2f, 0.1f);
	SetLastFightResult(EFightResult::EFR_None);
	ClearBlood();
	// A knockdown may have left its own.
	GetWorld()->GetWorldSettings()->bGlobalGravitySet = false;

	RoundTime = 0;
	if (HasAuthority())
		ForEachBoxer([this](APG2BoxerFight& Boxer) { Boxer.PrepareRound(RoundIndex); });
	if (APG2BoxerFight* Player = GetBoxerPlayer())
		Player->SetupFeatureLocks();
	APG2BoxerFight* Opponent = GetBoxerOpponent();
	if (Opponent && Opponent->HasAuthority() && !Opponent->IsPlayerControlled() && MayOpponentPickBoosts())
		Opponent->AIPickBoosts();
	if (Ring && IsFightPossible() && HasAuthority())
		Ring->PlaceBoxersForGreeting(RoundIndex, Boxer1, Boxer2);
	ForEachBoxer(
		[](APG2BoxerFight& Boxer)
		{
			Boxer.RefreshRoundFeatureLock();
			if (Boxer.UberPostProcess)
				Boxer.UberPostProcess->ClearPostprocesses();
		});
	const UPG2GameInstance* Game = GetPG2GameInstance();
	if (UPG2ControllerAnalyticsHelper* Counters = Game ? Game->GetControllerAnalyticsHelper() : nullptr)
		Counters->ReportFightsWithCurrentBoost();
	if (DefaultCamera)
		DefaultCamera->ResetView();
}

bool APG2GameStateFight::MayOpponentPickBoosts() const
{
	if (!TutorialManager)
		return true;
	const bool bPlayerCouldChoose =
		PreviousFightState == EFightState::FS_PreFight || PreviousFightState == EFightState::FS_Break;
	return bPlayerCouldChoose && !TutorialManager->IsInStage0();
}

void APG2GameStateFight::EnterSummary()
{
	// Where nobody can stop the fight, it may have ended behind the menu of a pause.
	CloseMenu();
	// Whoever gives up ends what is still going on.
	if (Knockdown)
		Knockdown->FinishMinigame(0);
	if (Clinch)
		Clinch->Finish();
	ForEachBoxer(
		[](APG2BoxerFight& Boxer)
		{
			if (Boxer.FighterProfile)
				Boxer.FighterProfile->ClearBoosts();
		});
	if (const UPG2GameInstance* Game = GetPG2GameInstance())
		Game->GetGameModeController()->OnFightFinished();
	if (PreviousFightState != EFightState::FS_Break)
		ProcessRoundEnd();
	else if (UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get();
			 Fight && RoundIndex < FightConfig.RoundsCount)
		// The next round doesn't come any more.
		Fight->SetCurrentRound(--RoundIndex);
	ForEachBoxer([](APG2BoxerFight& Boxer) { Boxer.SummarizePlayStyle(); });
	if (UPG2CustomModesManager* Modes = GetPG2GameInstance() ? GetPG2GameInstance()->GetCustomModesManager() : nullptr)
		Modes->ProcessPendingEvents();
	MultiSetFightResult(GetLastFightResult());
}

bool APG2GameStateFight::IsRoundInProgress() const
{
	switch (FightState)
	{
	case EFightState::FS_Fight:
	case EFightState::FS_GettingUp:
	case EFightState::FS_ClinchOut:
	case EFightState::FS_SpecialOut:
		return true;
	default:
		return false;
	}
}

bool APG2GameStateFight::TakeReadiness(const APG2PlayerController& Player)
{
	const int32 Known = ReadyPlayers.Num();
	ReadyPlayers.AddUnique(&Player);
	return ReadyPlayers.Num() > Known;
}

static void Say(const TCHAR* Text)
{
	FOnScreenMessages::Get().Add(5.0f, FColor::Cyan, Text);
}

void APG2GameStateFight::ServerSynchronizeLoading_Implementation()
{
	constexpr float LongestChoice = 15.0f;
	++SynchronizedPlayers;
	const int32 Players = GetNetMode() == NM_Standalone ? 1 : 2;
	if (SynchronizedPlayers < Players)
	{
		if (FightState != EFightState::FS_Loading)
			GetWorldTimerManager().SetTimer(
				SkipStepTimerHandle, this, &APG2GameStateFight::MultiSkipStep, LongestChoice);
		return;
	}
	SynchronizedPlayers = 0;
	Say(TEXT("APG2EntranceManager::ServerSync_Implementation() SYNCED!!!!"));
	if (FightState == EFightState::FS_Entrance)
		Say(TEXT("Server SKIP on both @@@@@@@@@@@@@@@@@@@@@@@@"));
	switch (FightState)
	{
	case EFightState::FS_Loading:
		return MultiChangeFightState(
			TutorialManager ? TutorialManager->GetFirstFightState() : EFightState::FS_Entrance, false);
	case EFightState::FS_Entrance:
	case EFightState::FS_PreFight:
	case EFightState::FS_Break:
		return MultiSkipStep();
	default:
		return;
	}
}

void APG2GameStateFight::RequestSkip()
{
	if (GetNetMode() == NM_Standalone)
		return ServerSkipStep();
	APG2PlayerController* Player = GetPlayerController();
	if (Player && !std::exchange(bReadyToGoOn, true))
		Player->SynchronizeLoading();
}

bool APG2GameStateFight::IsWaitingForOtherPlayer() const
{
	return GetNetMode() != NM_Standalone && (bReadyToGoOn || FightState == EFightState::FS_Loading);
}

bool APG2GameStateFight::IsWaitingForGuest() const
{
	// Whoever needs longer may have closed his laptop.
	constexpr double LongestLoading = 10.0;
	const FNetDriver* Line = GetWorld()->GetNetDriver();
	return FightState == EFightState::FS_Loading && Line && Line->IsHost()
		&& (!Line->HasPartner() || Line->GetLoadingTime() > LongestLoading);
}

void APG2GameStateFight::SetOpponentFighter(const FString& PackedProfile)
{
	UPG2GameInstance* Game = GetPG2GameInstance();
	APG2BoxerFight* Opponent = GetBoxerOpponent();
	if (!Game || !Opponent || FightState != EFightState::FS_Loading)
		return;
	UPG2PlayerProfile* Profile = OthersProfile::Unpack(PackedProfile);
	if (!Profile || !Profile->GetCurrentFighter())
		return;
	Game->SetOpponentProfile(Profile);
	Opponent->SetProfile(Profile->GetCurrentFighter());
}

void APG2GameStateFight::GoOnAlone(bool bOtherHasLeft)
{
	APG2BoxerFight* Opponent = GetBoxerOpponent();
	if (Opponent)
		Opponent->AISetMode(EAIMode::AILM_Play, true);
	if (FightState >= EFightState::FS_Greeting)
		return bOtherHasLeft ? WinBySurrender() : EndUnfinished();
	bStandIn = true;
	if (APG2BoxerFight* Player = GetBoxerPlayer())
		Player->TakeUnheardBoost();
	// Nobody has waited for nothing: before the first round the computer takes over.
	const bool bStillChooses = FightState == EFightState::FS_PreFight && !bReadyToGoOn;
	if (!bStillChooses)
		ServerSynchronizeLoading();
}

void APG2GameStateFight::EndUnfinished()
{
	if (FightState == EFightState::FS_Summary)
		return;
	const APG2BoxerFight* Player = GetBoxerPlayer();
	bHostHasJudged = Player == Boxer2;
	const bool bPlayerDown =
		Player->IsKnockedDown() || (IsKnockdownActive() && Knockdown->GetKnockedDownBoxer() == Player);
	if (IsAnybodyDown())
		SetLastFightResult(bPlayerDown ? EFightResult::EFR_LoseByKD : EFightResult::EFR_WinByKD);
	MultiChangeFightState(EFightState::FS_Summary, false);
}

void APG2GameStateFight::WinBySurrender()
{
	// A guest hears of it when his host has ended the fight already.
	if (FightState == EFightState::FS_Summary && HasAuthority())
		return;
	SetLastFightResult(EFightResult::EFR_WinBySurrender);
	MultiChangeFightState(EFightState::FS_Summary, false);
}

void APG2GameStateFight::Surrender()
{
	APG2BoxerFight* Player = GetBoxerPlayer();
	if (!Player || FightState == EFightState::FS_Summary)
		return;
	SetLastFightResult(EFightResult::EFR_Lose);
	if (!HasAuthority())
	{
		// Time stands still until he is heard again.
		if (GetWorld()->IsPaused())
			return LeaveSilentHost();
		constexpr float LongestAnswer = 5.0f;
		FTimerHandle Timer;
		GetWorldTimerManager().SetTimer(Timer, this, &APG2GameStateFight::LeaveSilentHost, LongestAnswer);
		return Player->ServerSendSurrenderAction();
	}
	// He shall know why he has won.
	GetBoxerOpponent()->ClientSendSurrenderAction();
	MultiChangeFightState(EFightState::FS_Summary, false);
}

void APG2GameStateFight::LeaveSilentHost()
{
	if (HasAuthority() || FightState == EFightState::FS_Summary)
		return;
	GetWorld()->LeaveNetGame();
	MultiChangeFightState(EFightState::FS_Summary, false);
}

void APG2GameStateFight::EndFightAsLoss()
{
	if (FightState == EFightState::FS_Loading || FightState == EFightState::FS_Summary
		|| GetLastFightResult() == EFightResult::EFR_Lose)
		return;
	SetLastFightResult(EFightResult::EFR_Lose);
	MultiChangeFightState(EFightState::FS_Summary, false);
	if (UPG2ControllerOnlineFight* OnlineFight = GetPG2GameInstance()->GetControllerOnlineFight())
		OnlineFight->OnFightEndedByTime();
}
