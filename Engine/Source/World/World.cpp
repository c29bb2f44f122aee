#include "World/World.h"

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
	return WorldSettings && WorldSettings->bPaused;
}

void UWorld::Open(UGameInstance* InGameInstance, const FLevelFile& File, const FString& Options)
{
	GameInstance = InGameInstance;
	WorldSettings = SpawnActor<AWorldSettings>(File.WorldSettingsClass);
	GameMode = SpawnActor<AGameMode>(File.GameModeClass);
	GameMode->OptionsString = Options;
	GameState = SpawnActor<AGameState>(GameMode->GameStateClass);
	File.SpawnActors(*this);

	bActorsInitialized = true;
	for (AActor* Actor : TArray<AActor*>(Actors))
		Actor->RouteInitialize();
	GameMode->Login();

	bHasBegunPlay = true;
	for (AActor* Actor : TArray<AActor*>(Actors))
		Actor->RouteBeginPlay();
	GameMode->StartMatch();
}

void UWorld::Close(EEndPlayReason::Type Reason)
{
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
	const bool bPaused = IsPaused();
	RealTimeSeconds += DeltaTime;
	DeltaTimeSeconds = DeltaTime * WorldSettings->TimeDilation;
	if (!bPaused)
	{
		TimeSeconds += DeltaTimeSeconds;
		TimerManager.Tick(DeltaTimeSeconds);
	}

	TickActors(TG_Input, TG_PostUpdateWork, bPaused);
	if (PlayerController && PlayerController->PlayerCameraManager && !bPaused)
		PlayerController->PlayerCameraManager->UpdateCamera(DeltaTimeSeconds);
	TickActors(TG_HUD, TG_HUD, bPaused);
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
