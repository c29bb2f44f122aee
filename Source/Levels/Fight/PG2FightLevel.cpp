/*
 * Brings in the boxers, cameras and helpers of a fight and leads it from state to state. BeginPlay
 * sets everything up and binds the handlers; after that, OnFightStateChanged starts the steps that
 * belong to a new state. Steps follow each other through the one StepTimer, and the last of them
 * asks Fight for the next state, which comes back through the same handler. The scenes after the
 * fight wait for Postfight to report that it is ready, and end in LeaveArena.
 */
#include "Fight/PG2FightLevel.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshActor.h"
#include "Boxer/PG2BoxerFight.h"
#include "Cameras/PG2CameraFight.h"
#include "Cameras/PG2CameraFightArm.h"
#include "Cameras/PG2CameraFightFpp.h"
#include "Cameras/PG2CameraFightKD.h"
#include "Cameras/PG2CameraFightSide.h"
#include "Customization/BoxerPortrait.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2CrowdManager.h"
#include "Fight/PG2EntranceLights.h"
#include "Fight/PG2FightBreak.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2FightSounds.h"
#include "Fight/PG2GameFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2PlayerController.h"
#include "Fight/PG2IngameInteractions.h"
#include "Fight/PG2Postfight.h"
#include "Fight/PG2PrefightAnimationsManager.h"
#include "Fight/PG2Ring.h"
#include "Fight/PG2RingGirl.h"
#include "Fight/PlayMontage.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2PanelBoosts.h"
#include "PostFight/PG2PanelPostFight.h"
#include "PostFight/PG2PanelPostFightResult.h"
#include "Profile/PG2PlayerProfile.h"
#include "Training/PG2FightHints.h"
#include "Training/PG2TutorialManager.h"
#include "World/CameraActor.h"
#include "World/CapsuleComponent.h"
#include "World/StaticMeshActor.h"
#include "World/World.h"

namespace
{
/** From the middle of the ring. */
constexpr float StartDistance = 90.0f;
/** From there he walks to the middle, while he is presented. */
constexpr float EntranceDistance = 222.0f;

/** Who comes to spar when nobody chose an opponent. */
void InviteSparringPartner(UPG2PlayerProfile& Profile)
{
	constexpr int32 Level = 50;
	UPG2FighterProfile* Fighter = Profile.GetCurrentFighter();
	if (!Fighter)
		return;
	// A fighter who still has the default name is renamed in any case. Whether somebody chose him
	// is judged by his AIPersonality: if it differs from the class default, his level and looks
	// stay as they are.
	if (Fighter->GetName().Equals(FFighterBasicInfo().Name))
		Fighter->SetName(NSLOCTEXT("INGAME", "SPARRING_PARTNER", "SPARRING PARTNER").ToString());
	if (Fighter->AIPersonality != GetDefault<UPG2FighterProfile>()->AIPersonality)
		return;
	Profile.RandomizeCurrentFighter(Level);
	Fighter->AIPersonality = TEXT("Hard1");
}
}

// --- Who takes part

void APG2FightLevel::BeginPlay()
{
	Super::BeginPlay();
	Fight = GetGameStateFight(this);
	UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	if (!Fight || !Game)
		return;
	Game->BeginHere();
	// The order matters: SetUpEntrance needs the boxers from SetUpFight, and the handlers bound
	// below use Interactions and Break.
	SetUpFight();
	SetUpEntrance();
	Interactions = FindOrSpawn<APG2IngameInteractions>();
	// The newest listener hears of a change first: the game has changed its state when the entrance hears of it.
	Fight->OnFightStateChanged.AddDynamic(this, &APG2FightLevel::OnFightStateChanged);
	Fight->OnPlayerSkip.AddDynamic(this, &APG2FightLevel::OnPlayerSkip);
	Fight->OnEndStage0.AddDynamic(this, &APG2FightLevel::PlayFirstVictory);
	GetWorldTimerManager().SetTimerForNextTick(this, &APG2FightLevel::StartWhenLoaded);
}

template <typename T>
T* APG2FightLevel::FindOrSpawn() const
{
	// Takes the first actor that is a T or derives from it, so a level may bring its own, and
	// asking again yields the same one. It goes through all actors, which is fine for setting up
	// but not for every frame.
	for (AActor* Actor : GetWorld()->GetActors())
	{
		if (T* Found = Cast<T>(Actor))
			return Found;
	}
	return GetWorld()->SpawnActor<T>();
}

APG2BoxerFight* APG2FightLevel::SpawnBoxer(float Side) const
{
	// Half the capsule's height puts the feet at Z 0. Side 1 stands at X -90 with yaw 0, side -1
	// at X 90 with yaw 180, so they face each other.
	const float Height = GetDefault<APG2BoxerFight>()->CapsuleComponent->GetScaledCapsuleHalfHeight();
	return GetWorld()->SpawnActor<APG2BoxerFight>(APG2BoxerFight::StaticClass(),
		FVector(-Side * StartDistance, 0.0f, Height), FRotator(0.0f, Side > 0.0f ? 0.0f : 180.0f, 0.0f));
}

void APG2FightLevel::SetUpFight()
{
	// A host without two boxers has no fight to offer, so this machine makes its own.
	if (GetNetMode() == NM_Client && !Fight->IsFightPossible())
		GetWorld()->LeaveNetGame();
	// A guest finds the boxers in the ring, and the second one is his.
	const bool bGuest = GetNetMode() == NM_Client;
	// The net mode is asked again after LeaveNetGame, so a machine that has left the host spawns
	// both boxers itself. First and Second mean the same boxers on both machines; PlayerBoxer and
	// OpponentBoxer depend on whose machine it is.
	APG2BoxerFight* const First = bGuest ? Fight->Boxer1 : SpawnBoxer(1.0f);
	APG2BoxerFight* const Second = bGuest ? Fight->Boxer2 : SpawnBoxer(-1.0f);
	PlayerBoxer = bGuest ? Second : First;
	OpponentBoxer = bGuest ? First : Second;
	APG2CameraFight* Camera = FindOrSpawn<APG2CameraFight>();
	Camera->AddCameraMode(ECameraMode::CM_Side, UPG2CameraFightSide::StaticClass());
	Camera->AddCameraMode(ECameraMode::CM_Arm, UPG2CameraFightArm::StaticClass());
	Camera->AddCameraMode(ECameraMode::CM_Head, UPG2CameraFightFpp::StaticClass());
	UPG2CurrentFightController* Config = UPG2CurrentFightController::Get();
	if (Config && GetNetMode() == NM_ListenServer)
	{
		// Works on a copy, so that every setting but the mode goes back unchanged.
		FFightConfig Live = Config->ServerFightConfig;
		Live.FightMode = EFightMode::EFM_Multi;
		Config->SetConfig(Live);
	}
	const bool bLesson = Config && Config->ServerFightConfig.TutorialNumber != 0;
	Fight->SetFight(First, Second, FindOrSpawn<APG2Ring>(), FindOrSpawn<APG2FightClinchMinigame>(),
		FindOrSpawn<APG2FightKDMinigame>(), Camera, FindOrSpawn<APG2CameraFightKD>(),
		bLesson ? GetWorld()->SpawnActor<APG2TutorialManager>() : nullptr);
	if (Config && !bLesson && Config->ServerFightConfig.FightMode == EFightMode::EFM_Career)
		GetWorld()->SpawnActor<APG2FightHints>();
	FindOrSpawn<APG2CrowdManager>()->SetBoxers(PlayerBoxer, OpponentBoxer);
	// Listen asks Fight for its boxers and skips those that are null, so it has to come after
	// SetFight.
	FindOrSpawn<APG2FightSounds>()->Listen(*Fight);
	// Clients have no game mode; there the cast gives null and nothing is assigned.
	if (APG2GameFight* Mode = GetWorld()->GetAuthGameMode<APG2GameFight>())
		Mode->AssignAllPlayersBoxers();

	const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	// Has to be done before the opponent's boxer gets his profile below, so that he gets the
	// finished sparring partner.
	InviteSparringPartner(*Game->GetOpponentProfile());
	Game->GetFightController()->HealBoxers();
	PlayerBoxer->SetProfile(Game->GetPlayerProfile()->GetCurrentFighter());
	OpponentBoxer->SetProfile(Game->GetOpponentProfile()->GetCurrentFighter());
}

void APG2FightLevel::SetUpEntrance()
{
	constexpr float SceneFOV = 60.0f;
	SceneCamera = GetWorld()->SpawnActor<ACameraActor>();
	SceneCamera->GetCameraComponent()->SetFieldOfView(SceneFOV);
	Prefight = FindOrSpawn<APG2PrefightAnimationsManager>();
	Break = FindOrSpawn<APG2FightBreak>();
	Postfight = FindOrSpawn<APG2Postfight>();
	// AwaitResult sets off the preparation, and this brings the answer to StartPostfight.
	Postfight->OnInitReady.AddDynamic(this, &APG2FightLevel::StartPostfight);
	// She must exist before the loop below, which adds her to the props of the scenes that want
	// her.
	SpawnRingGirl();

	APG2EntranceManager* Entrance = Fight->SpawnEntranceManager();
	// He starts 222 before the middle on his own side, at the height of his capsule's centre
	// rather than on the floor.
	Entrance->Initialize(PlayerBoxer, OpponentBoxer,
		FTransform(FRotator(), FVector(-EntranceDistance, 0.0f, PlayerBoxer->GetActorLocation().Z)));
	for (const FEntranceScene& Scene : EntranceScenes)
	{
		FEntrancePhaseSetting Setting;
		Setting.Matinee = GetWorld()->SpawnActor<AMatineeActor>();
		Setting.Matinee->InterpLength = Scene.Length;
		Setting.Matinee->Keys = Scene.Keys;
		Setting.BoxerAnimation = Scene.BoxerAnimation;
		if (Scene.Lights != FLinearColor::Black)
			Setting.Props.Add(SpawnEntranceLights(Scene));
		if (Scene.bRingGirl)
			Setting.Props.Add(RingGirl);
		Setting.Cloak = Scene.Cloak;
		Entrance->AddPhaseSettings(Scene.Phase, Setting);
	}
}

AActor* APG2FightLevel::SpawnEntranceLights(const FEntranceScene& Scene) const
{
	APG2EntranceLights* Lights = GetWorld()->SpawnActor<APG2EntranceLights>();
	Lights->SetUp(Scene.Lights, Scene.Fog);
	Lights->SetActorHiddenInGame(true);
	return Lights;
}

ASkeletalMeshActor* APG2FightLevel::SpawnCameraHandler() const
{
	ASkeletalMeshActor* Handler = GetWorld()->SpawnActor<ASkeletalMeshActor>();
	Handler->GetSkeletalMeshComponent()->SetSkeletalMesh(CameraHandlerMesh);
	return Handler;
}

void APG2FightLevel::SpawnRingGirl()
{
	const FVector2D BesideTheBoxer(-115.0f, 92.0f);
	const FVector2D ToTheCamera(1.0f, -0.2f);
	RingGirl = GetWorld()->SpawnActor<APG2RingGirl>();
	RingGirl->SetActorHiddenInGame(true);
	USkeletalMeshComponent* Body = RingGirl->GetSkeletalMeshComponent();
	Body->SetSkeletalMesh(RingGirlMesh);
	RingGirl->ShowRound(1);
	RingGirl->PlaceOnFloor(BesideTheBoxer, ToTheCamera);
	PlayMontage(RingGirl, RingGirlShow);
	// This is what ends a break: GoToCorners sets no step of its own, so the boxers stay in their
	// corners until her montage is over or a player skips.
	if (UAnimInstance* Animation = Body->GetAnimInstance())
		Animation->OnMontageEnded.AddUObject(this, &APG2FightLevel::OnRingGirlStopped);
}

void APG2FightLevel::StartWhenLoaded()
{
	APG2PlayerController* Player = Cast<APG2PlayerController>(GetWorld()->GetFirstPlayerController());
	if (!Player)
		return;
	if (GetNetMode() == NM_Client)
		Player->IntroduceFighter();
	Player->SynchronizeLoading();
}

// --- The phases

void APG2FightLevel::OnFightStateChanged(uint8 NewState, bool force, bool onlyBroadcast)
{
	if (onlyBroadcast)
		return;
	// A state can change while a step still waits, as when a player skips the entrance. Without
	// this, the old step would run in the new state.
	GetWorldTimerManager().ClearTimer(StepTimer);
	GetWorldTimerManager().ClearTimer(BoxerTimer);
	for (AStaticMeshActor* Stool : Stools)
		Stool->Destroy();
	Stools.Empty();
	// Called at every change of state, whether or not a break went before.
	Break->OnBreakEnd();
	const EFightState State = static_cast<EFightState>(NewState);
	// A boxer who gets ready for a round travels back to the fight with the view, unless it is there already.
	if (State == EFightState::FS_Greeting)
		ShowFight();
	Fight->ChangeStateEventCodeSide(State, force);
	Interactions->OnFightStateChanged(State);
	switch (State)
	{
	case EFightState::FS_PreFight:
		return StartPrefight();
	case EFightState::FS_Greeting:
		return StartGreeting();
	case EFightState::FS_Break:
		return StartBreak();
	case EFightState::FS_Summary:
		// The blow that ended it is worth a look.
		return RunStep(&APG2FightLevel::AwaitResult, 3.0f);
	// FS_Fight, for one, ends up here: no step is set, and the boxing itself decides when it is
	// over.
	default:
		return;
	}
}

void APG2FightLevel::OnPlayerSkip()
{
	// What a skip means depends on the state, and in the others it means nothing. EndScene relies
	// on this too, so it can close both the entrance and a break.
	if (Fight->FightState == EFightState::FS_PreFight)
		Fight->ChangeFightState(EFightState::FS_Greeting);
	else if (Fight->FightState == EFightState::FS_Break)
		EndBreak();
	else if (Fight->FightState == EFightState::FS_Summary)
		ChangeLastView();
}

void APG2FightLevel::RunStep(void (APG2FightLevel::*Step)(), float Seconds)
{
	// All steps share one timer, so a new step replaces the one still waiting. BoxerTimer is
	// separate because the corner animations run alongside the steps.
	GetWorldTimerManager().SetTimer(StepTimer, this, Step, Seconds);
}

void APG2FightLevel::ShowScene() const
{
	if (APlayerController* Player = GetWorld()->GetFirstPlayerController())
		Player->SetViewTarget(SceneCamera);
}

void APG2FightLevel::ShowFight() const
{
	if (APG2PlayerController* Player = Cast<APG2PlayerController>(GetWorld()->GetFirstPlayerController()))
		Player->SetCameraState(nullptr, ECameraState::CS_CameraFight, FViewTargetTransitionParams());
}

// --- Before the fight

void APG2FightLevel::StartPrefight()
{
	// Sequences are added once, even if the state is entered again.
	if (!Prefight->isInit)
	{
		Prefight->Init(PlayerBoxer, OpponentBoxer, SceneCamera, SpawnCameraHandler(), nullptr);
		// The three shots use consecutive enum values from the one drawn: 3 would give 3, 4 and 5.
		// The value drawn must therefore leave room for two more. The middle shot differs in its
		// last argument.
		for (int32 Index = 0, Variant = Prefight->RandomAnimation(); Index < 3; ++Index)
			Prefight->AddSequence(static_cast<PrefightCameraAnims>(Variant + Index),
				static_cast<PrefightBoxersAnimations>(Variant + Index), Index != 1);
	}
	ShowScene();
	PlayNextShot();
}

void APG2FightLevel::PlayNextShot()
{
	constexpr float ShotLength = 2.5f;
	// As long as this returns false there is another shot, and the method calls itself again after
	// 2.5 seconds. When it returns true the scene ends, unless the boosts panel is open: then no
	// step is set, and the state lasts until something else changes it.
	if (!Prefight->ChangeBoxerAnimation())
	{
		Fight->FadeStillAndIn(0.25f, 0.05f);
		RunStep(&APG2FightLevel::PlayNextShot, ShotLength);
	}
	else if (!UPG2PanelBoosts::IsOpen(*this))
		EndScene();
}

void APG2FightLevel::EndScene()
{
	if (GetNetMode() == NM_Standalone)
		OnPlayerSkip();
	else
		Fight->RequestSkip();
}

void APG2FightLevel::StartGreeting()
{
	constexpr float GreetingLength = 3.0f;
	// A skip can break off the scenes at any moment, so both boxers are shown again, whatever
	// those scenes did with them.
	PlayerBoxer->SetActorHiddenInGame(false);
	OpponentBoxer->SetActorHiddenInGame(false);
	for (const APG2BoxerFight* Boxer : {PlayerBoxer, OpponentBoxer})
	{
		if (Boxer->FighterProfile)
			BoxerPortrait::Prepare(*Boxer->FighterProfile);
	}
	RunStep(&APG2FightLevel::EndGreeting, GreetingLength);
}

void APG2FightLevel::EndGreeting()
{
	Fight->ChangeFightState(EFightState::FS_Fight);
}

// --- Between two rounds

void APG2FightLevel::StartBreak()
{
	constexpr float RoundEndLength = 2.0f;
	// RoundIndex is that of the round just boxed. Of 3 rounds, index 2 leads to the corners, where
	// the ring girl shows 3; index 3 skips them and goes on to the summary.
	const bool bOver = Fight->RoundIndex >= Fight->FightConfig.RoundsCount;
	RunStep(bOver ? &APG2FightLevel::EndBreak : &APG2FightLevel::GoToCorners, RoundEndLength);
}

void APG2FightLevel::GoToCorners()
{
	constexpr float CornerDistance = 205.0f;
	const FVector2D FreeCorner(-170.0f, 170.0f);
	// The player gets the corner at (-205, -205) and looks along yaw 45, the opponent the one at
	// (205, 205) with yaw -135, so both face the middle. The ring girl takes one of the two
	// corners left.
	const FVector Corner(CornerDistance, CornerDistance, 0.0f);
	const FVector Middle(0.0f, 0.0f, PlayerBoxer->GetActorLocation().Z);
	PlayerBoxer->TeleportTo(Middle - Corner, Corner.Rotation());
	OpponentBoxer->TeleportTo(Middle + Corner, (-Corner).Rotation());
	// Stools are placed by the boxers' position and direction, so the boxers have to be in their
	// corners first.
	PlaceStools();
	RingGirl->ShowRound(Fight->RoundIndex + 1);
	RingGirl->PlaceOnFloor(FreeCorner, FreeCorner * -1.0f);
	Break->Init(PlayerBoxer, OpponentBoxer, RingGirl, SceneCamera);
	PlayBreakAnimations();
	ShowScene();
	Fight->FadeStillAndIn(0.3f, 0.2f);
}

void APG2FightLevel::OnRingGirlStopped(UAnimMontage* Montage, bool bInterrupted)
{
	constexpr float LastLook = 0.8f;
	// She also plays RingGirlShow, and the delegate reports the end of every montage. Only the one
	// of a running break counts, but there it makes no difference whether it was interrupted.
	if (Montage != Break->HostessMontage || !Break->isInited())
		return;
	Break->OnRingGirlAnimEnd();
	RunStep(&APG2FightLevel::LeaveCorners, LastLook);
}

void APG2FightLevel::PlaceStools()
{
	constexpr float Behind = 12.0f;
	for (const APG2BoxerFight* Boxer : {PlayerBoxer, OpponentBoxer})
	{
		FVector Place = Boxer->GetActorLocation() - Boxer->GetActorForwardVector() * Behind;
		// The actor's position is the capsule's centre, so half its height leads down to the
		// floor.
		Place.Z -= Boxer->CapsuleComponent->GetScaledCapsuleHalfHeight();
		AStaticMeshActor* Stool =
			GetWorld()->SpawnActor<AStaticMeshActor>(AStaticMeshActor::StaticClass(), Place, Boxer->GetActorRotation());
		Stool->GetStaticMeshComponent()->SetStaticMesh(StoolMesh);
		Stools.Add(Stool);
	}
}

void APG2FightLevel::PlayBreakAnimations()
{
	constexpr float ShortestAnimation = 0.5f;
	Break->PlayNextAnim(OpponentBoxer);
	// The player's animation sets the pace for both, and the opponent's length is ignored. The
	// minimum keeps this from repeating at once when the length is zero.
	const float Length = FMath::Max(Break->PlayNextAnim(PlayerBoxer), ShortestAnimation);
	GetWorldTimerManager().SetTimer(BoxerTimer, this, &APG2FightLevel::PlayBreakAnimations, Length);
}

void APG2FightLevel::LeaveCorners()
{
	constexpr float StandUpLength = 1.2f;
	// With the boosts panel open no step is set, and the boxers go on with their animations in the
	// corners.
	if (UPG2PanelBoosts::IsOpen(*this))
		return;
	// Otherwise the next corner animation would cut into their standing up.
	GetWorldTimerManager().ClearTimer(BoxerTimer);
	Break->SetAnimStep(BreakBoxerAnimStep::BBAS_ToCenter);
	RunStep(&APG2FightLevel::EndScene, StandUpLength);
}

void APG2FightLevel::EndBreak()
{
	// Tested again, since a skip can come here straight from any moment of the break. After the
	// last round it must lead to the summary, not to another greeting.
	const bool bOver = Fight->RoundIndex >= Fight->FightConfig.RoundsCount;
	Fight->ChangeFightState(bOver ? EFightState::FS_Summary : EFightState::FS_Greeting);
}

// --- After the fight

void APG2FightLevel::PlayFirstVictory()
{
	constexpr float Apart = 70.0f;
	const FVector Middle(0.0f, 0.0f, PlayerBoxer->GetActorLocation().Z);
	for (APG2BoxerFight* Boxer : {PlayerBoxer, OpponentBoxer})
	{
		const float Side = Boxer == PlayerBoxer ? 1.0f : -1.0f;
		// Both are reset and put 140 apart before the montages start, so that nothing left from
		// the fight plays into them.
		Boxer->ResetBoxer();
		Boxer->MultiTeleportTo(
			Middle - FVector(Side * Apart, 0.0f, 0.0f), FRotator(0.0f, Side > 0.0f ? 0.0f : 180.0f, 0.0f));
	}
	PlayMontage(PlayerBoxer, FirstVictory.BoxerAnimation);
	PlayMontage(OpponentBoxer, FirstDefeat);
	// The view stays there until the player goes on.
	AMatineeActor* Scene = GetWorld()->SpawnActor<AMatineeActor>();
	Scene->InterpLength = FirstVictory.Length;
	Scene->Keys = FirstVictory.Keys;
	Scene->Play();
	Fight->FadeStillAndIn(0.3f, 0.3f);
}

void APG2FightLevel::AwaitResult()
{
	// Nothing is timed here; the sequence goes on in StartPostfight when OnInitReady fires.
	Postfight->PreInit();
}

void APG2FightLevel::StartPostfight()
{
	constexpr float Aside = 55.0f;
	// The fight is over, and each player has his own end of it.
	GetWorld()->LeaveNetGame();
	const FVector Middle(0.0f, 0.0f, PlayerBoxer->GetActorLocation().Z);
	// The cameras after the fight wait on this side.
	const FRotator ToAudience(0.0f, 180.0f, 0.0f);
	ASkeletalMeshActor* Handlers[3];
	// In the order of the handlers: the player's, the opponent's and the middle. Each boxer shares
	// his place with his handler.
	const FVector Places[] = {Middle - FVector(0.0f, Aside, 0.0f), Middle + FVector(0.0f, Aside, 0.0f), Middle};
	for (int32 Index = 0; Index < 3; ++Index)
	{
		Handlers[Index] = SpawnCameraHandler();
		Handlers[Index]->SetActorLocationAndRotation(Places[Index], ToAudience);
	}
	for (APG2BoxerFight* Boxer : {PlayerBoxer, OpponentBoxer})
	{
		Boxer->ResetBoxer();
		Boxer->SetActorHiddenInGame(false);
		Boxer->MultiTeleportTo(Places[Boxer == PlayerBoxer ? 0 : 1], ToAudience);
	}
	Postfight->Init(PlayerBoxer, OpponentBoxer, SceneCamera, Handlers[0], Handlers[1], Handlers[2]);
	ShowScene();
	Fight->FadeStillAndIn(0.3f, 0.3f);
	PlayNextScene();
}

void APG2FightLevel::PlayNextScene()
{
	// Seconds for the state that PlayNextAnim has just reached, with the state as index. It must
	// lie within 0 to 5, so a new state needs an entry here.
	constexpr float SceneLength[] = {0.0f, 1.5f, 1.0f, 1.0f, 3.5f, 4.0f};
	Postfight->PlayNextAnim();
	const EPostfightState State = Postfight->GetState();
	RunStep(State == EPostfightState::EPS_Loop ? &APG2FightLevel::LeaveArena : &APG2FightLevel::PlayNextScene,
		SceneLength[static_cast<int32>(State)]);
}

void APG2FightLevel::ChangeLastView()
{
	constexpr int32 Views = 3;
	// Taps count from EPS_Wait2 on. Once LeaveArena has run no step is waiting, which keeps
	// further taps from leaving a second time.
	if (Postfight->GetState() < EPostfightState::EPS_Wait2 || !GetWorldTimerManager().IsTimerActive(StepTimer))
		return;
	// The first two taps change the camera, the third one leaves.
	if (++LastViews < Views)
		return Postfight->ChangeCamera();
	// Whoever taps on when he has seen them all wants the result. The boxers know it by then.
	GetWorldTimerManager().ClearTimer(StepTimer);
	// Plays through the remaining states at once. It ends only because each call brings the state
	// closer to EPS_Loop.
	while (Postfight->GetState() < EPostfightState::EPS_Loop)
		Postfight->PlayNextAnim();
	LeaveArena();
}

void APG2FightLevel::LeaveArena()
{
	const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	// The first fight has its own way out and is checked first. Otherwise the result opens in the
	// menu HUD if there is one; if not, the panel is chosen before the return to the menu level.
	if (Fight->TutorialManager && Fight->TutorialManager->IsInStage0())
		return Game->GetControllerGameLaunch()->FinishFirstFight();
	if (Game->GetMenuHUD())
		return Game->GetMenuHUD()->ChangeMenuState(UPG2PanelPostFightResult::StaticClass());
	// Nobody is there to tap.
	Game->GetMenuManager()->SetInitialPanelToShow(UPG2PanelPostFight::StaticClass(), true);
	Game->GetFightController()->BackToMenuLevel();
}
