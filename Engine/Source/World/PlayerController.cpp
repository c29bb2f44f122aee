#include "World/PlayerController.h"

#include "World/CameraShake.h"
#include "World/CheatManager.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/HUD.h"
#include "World/InputComponent.h"
#include "World/Pawn.h"
#include "World/PlayerCameraManager.h"
#include "World/World.h"
#include "World/WorldSettings.h"

APlayerController::APlayerController()
{
	PlayerCameraManagerClass = APlayerCameraManager::StaticClass();
	PrimaryActorTick.bCanEverTick = true;
	PrimaryActorTick.bTickEvenWhenPaused = true;
	PrimaryActorTick.TickGroup = TG_Input;
	SetReplicates(true);
}

void APlayerController::PostInitializeComponents()
{
	Super::PostInitializeComponents();
	FActorSpawnParameters Parameters;
	Parameters.Owner = this;
	PlayerCameraManager =
		Cast<APlayerCameraManager>(GetWorld()->SpawnActor(PlayerCameraManagerClass, FTransform(), Parameters));
	SetViewTarget(this);
	if (CheatClass)
		CheatManager = NewObject<UCheatManager>(this, CheatClass);
}

void APlayerController::Destroyed()
{
	SetHUD(nullptr);
	if (PlayerCameraManager)
		PlayerCameraManager->Destroy();
	Super::Destroyed();
}

void APlayerController::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (!IsLocalController())
		return;
	if (GEngine->GameViewport)
		GEngine->GameViewport->ProcessInput(this);
	TickPlayerInput(DeltaSeconds, IsPaused());
}

void APlayerController::SetHUD(TSubclassOf<AHUD> HUDClass)
{
	if (HUD)
		HUD->Destroy();
	FActorSpawnParameters Parameters;
	Parameters.Owner = this;
	HUD = Cast<AHUD>(GetWorld()->SpawnActor(HUDClass, FTransform(), Parameters));
}

void APlayerController::OnPossess(APawn* NewPawn)
{
	Super::OnPossess(NewPawn);
	if (!IsLocalController())
		return ClientRestart(NewPawn);
	NewPawn->RestartInput();
	SetViewTarget(NewPawn);
}

void APlayerController::ClientRestart_Implementation(APawn* NewPawn)
{
	if (!IsLocalController() || !NewPawn)
		return;
	NewPawn->SetRole(ROLE_AutonomousProxy);
	Possess(NewPawn);
}

UInputComponent* APlayerController::GetPawnInput() const
{
	return GetPawn() ? GetPawn()->InputComponent : nullptr;
}

bool APlayerController::InputKey(const FKey& Key, EInputEvent Event)
{
	UInputComponent* Input = GetPawnInput();
	// A key that goes up during a pause must not stay down for the pawn.
	return Input && (!IsPaused() || Event == IE_Released) && Input->InputKey(Key, Event);
}

void APlayerController::TickPlayerInput(float DeltaTime, bool bGamePaused)
{
	UInputComponent* Input = GetPawnInput();
	if (Input && !bGamePaused)
		Input->TickAxes();
}

void APlayerController::SetViewTarget(AActor* NewTarget, const FViewTargetTransitionParams& Transition)
{
	if (PlayerCameraManager)
		PlayerCameraManager->SetViewTarget(NewTarget, Transition);
}

void APlayerController::SetViewTargetWithBlend(
	AActor* NewTarget, float BlendTime, EViewTargetBlendFunction BlendFunction, float BlendExp, bool bLockOutgoing)
{
	SetViewTarget(NewTarget, {BlendTime, BlendFunction, BlendExp, bLockOutgoing});
}

AActor* APlayerController::GetViewTarget() const
{
	return PlayerCameraManager ? PlayerCameraManager->GetViewTarget() : nullptr;
}

void APlayerController::ClientPlayCameraShake(TSubclassOf<UCameraShake> Shake, float Scale)
{
	if (PlayerCameraManager)
		PlayerCameraManager->PlayCameraShake(Shake, Scale);
}

bool APlayerController::SetPause(bool bPause)
{
	GetWorld()->GetWorldSettings()->bPaused = bPause;
	return true;
}

bool APlayerController::IsPaused() const
{
	return GetWorld()->IsPaused();
}

void APlayerController::ClientTravel(const FString& Url)
{
	GEngine->SetClientTravel(GetWorld(), *Url);
}

bool APlayerController::ConsoleCommand(const FString& Command)
{
	return GEngine->Exec(GetWorld(), *Command);
}
