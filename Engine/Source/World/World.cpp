#include "World/World.h"

#include "Net/NetDriver.h"
#include "Net/NetUrl.h"
#include "World/GameMode.h"
#include "World/GameState.h"
#include "World/LevelFile.h"
#include "World/PlayerCameraManager.h"
#include "World/PlayerController.h"
#include "World/WorldSettings.h"

AActor* UWorld::SpawnActor(UClass* Class, const FTransform& Transform, const FActorSpawnParameters& Parameters)
{
	if (!Class || !Class->IsChildOf(AActor::StaticClass()))
		return nullptr;
	AActor* Actor = NewObject<AActor>(this, Class, Parameters.Name);
	if (!Actor)
		return nullptr;

	Actors.Add(Actor);
	if (!PlayerController)
		PlayerController = Cast<APlayerController>(Actor);
	Actor->SetOwner(Parameters.Owner);
	// A root may have a scale of its own, which the place comes on top of.
	Actor->SetActorTransform(Actor->GetActorTransform() * Transform);
	if (bActorsInitialized)
		Actor->RouteInitialize();
	if (bHasBegunPlay)
		Actor->RouteBeginPlay();
	return Actor;
}

bool UWorld::IsPaused() const
{
	// Nobody boxes on against somebody who can't move.
	return (WorldSettings && WorldSettings->bPaused) || FNetDriver::IsSilentIn(*this);
}

ENetMode UWorld::GetNetMode() const
{
	if (!NetDriver)
		return NM_Standalone;
	return NetDriver->IsHost() ? NM_ListenServer : NM_Client;
}

void UWorld::LeaveNetGame()
{
	if (!NetDriver)
		return;
	NetDriver->Close();
	NetDriver.Reset();
	for (AActor* Actor : Actors)
		Actor->SetRole(ROLE_Authority);
}

bool UWorld::Open(
	UGameInstance* InGameInstance, const FLevelFile& File, const FString& Options, const TSharedPtr<FNetDriver>& Host)
{
	GameInstance = InGameInstance;
	NetDriver = Host;
	if (FNetUrl::HasOption(Options, TEXT("Listen")) && File.IsOpenToGuests())
	{
		NetDriver = FNetDriver::Listen(*this, File.Name, Options);
		if (!NetDriver)
			return false;
	}
	WorldSettings = SpawnActor<AWorldSettings>(File.WorldSettingsClass);
	// The rules of a guest's level are kept by its host.
	if (!Host)
	{
		GameMode = SpawnActor<AGameMode>(File.GameModeClass);
		GameMode->OptionsString = Options;
	}
	const AGameMode& Rules = GameMode ? *GameMode : *File.GameModeClass->GetDefaultObject<AGameMode>();
	GameState = SpawnActor<AGameState>(Rules.GameStateClass);
	File.SpawnActors(*this);

	bActorsInitialized = true;
	for (AActor* Actor : TArray<AActor*>(Actors))
		Actor->RouteInitialize();
	if (GameMode)
	{
		GameMode->Login();
	}
	else
	{
		Rules.SpawnPlayer(*this, false);
		Host->EnterWorld(*this);
	}

	bHasBegunPlay = true;
	for (AActor* Actor : TArray<AActor*>(Actors))
		Actor->RouteBeginPlay();
	if (GameMode)
		GameMode->StartMatch();
	return true;
}

void UWorld::Close(EEndPlayReason::Type Reason)
{
	NetDriver.Reset();
	while (!Actors.IsEmpty())
	{
		AActor* Actor = Actors[0];
		RemoveActor(Actor);
		Actor->RouteEnd(Reason);
	}
	MarkPendingKill();
}

void UWorld::Tick(float DeltaTime)
{
	// Whoever hears that the other machine is gone may leave the game.
	const TSharedPtr<FNetDriver> Driver = NetDriver;
	if (Driver)
		Driver->Receive();
	const bool bPaused = IsPaused();
	RealTimeSeconds += DeltaTime;
	FrameDilation = WorldSettings->TimeDilation;
	DeltaTimeSeconds = DeltaTime * FrameDilation;
	if (!bPaused)
	{
		TimeSeconds += DeltaTimeSeconds;
		TimerManager.Tick(DeltaTimeSeconds);
	}

	TickActors(TG_Input, TG_PostUpdateWork, bPaused);
	if (PlayerController && PlayerController->PlayerCameraManager && !bPaused)
		PlayerController->PlayerCameraManager->UpdateCamera(DeltaTimeSeconds);
	TickActors(TG_HUD, TG_HUD, bPaused);
	if (NetDriver)
		NetDriver->Send();
}

void UWorld::RemoveActor(AActor* Actor)
{
	Actors.Remove(Actor);
	if (Actor == PlayerController)
		PlayerController = nullptr;
}

void UWorld::TickActors(ETickingGroup First, ETickingGroup Last, bool bPaused)
{
	// Those that come meanwhile start with the next frame.
	const TArray<AActor*> Present = Actors;
	for (int32 Group = First; Group <= Last; ++Group)
	{
		for (AActor* Actor : Present)
		{
			if (!Actor->IsActorBeingDestroyed())
				Actor->RouteTick(static_cast<ETickingGroup>(Group), DeltaTimeSeconds, bPaused);
		}
	}
}
