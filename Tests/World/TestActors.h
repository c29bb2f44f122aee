#pragma once

#include "World/CameraShake.h"
#include "World/GameInstance.h"
#include "World/GameMode.h"
#include "World/HUD.h"
#include "World/Pawn.h"
#include "World/PlayerController.h"
#include "TestActors.generated.h"

/** Keeps a journal of what happens in its levels. */
UCLASS()
class UTestGameInstance : public UGameInstance
{
	GENERATED_BODY()

public:
	TArray<FString> Journal;

	void Note() { Journal.Add(TEXT("note")); }
	FString TakeJournal();

	UFUNCTION(Exec)
	void Shout(const FString& Words) { Journal.Add(TEXT("game: ") + Words); }

	virtual void Init() override { Journal.Add(TEXT("Init")); }
	virtual void Shutdown() override { Journal.Add(TEXT("Shutdown")); }
};

UCLASS()
class UTestComponent : public USceneComponent
{
	GENERATED_BODY()

public:
	virtual void InitializeComponent() override;
	virtual void BeginPlay() override;
	virtual void TickComponent(float DeltaTime) override;
	virtual void EndPlay(const EEndPlayReason::Type Reason) override;
};

/** Writes into the journal whatever the engine tells it. */
UCLASS()
class ATestActor : public AActor
{
	GENERATED_BODY()

public:
	ATestActor();

	UPROPERTY()
	int32 Rounds = 3;
	UPROPERTY()
	FVector Corner;

	float Age = 0.0f;

	void Note(const TCHAR* Event);

	virtual void PostInitializeComponents() override;
	virtual void BeginPlay() override;
	virtual void Tick(float DeltaSeconds) override;
	virtual void EndPlay(const EEndPlayReason::Type Reason) override;
	virtual void Destroyed() override;
};

/** Writes down what the player does and what is typed. */
UCLASS()
class ATestPlayer : public APlayerController
{
	GENERATED_BODY()

public:
	TArray<FString> Journal;

	virtual bool InputTouch(int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force) override;
	virtual bool InputKey(const FKey& Key, EInputEvent Event) override;
	virtual void TickPlayerInput(float DeltaTime, bool bGamePaused) override;

	UFUNCTION(Exec)
	void Whisper(const FString& Words) { Journal.Add(TEXT("player: ") + Words); }
};

UCLASS()
class ATestPawn : public APawn
{
	GENERATED_BODY()

public:
	TArray<FString> Journal;

	UFUNCTION(Exec)
	void Shout(const FString& Words) { Journal.Add(TEXT("pawn: ") + Words); }
};

UCLASS()
class ATestGameMode : public AGameMode
{
	GENERATED_BODY()

public:
	ATestGameMode();

	virtual void PostLogin(APlayerController* NewPlayer) override;
	virtual void HandleMatchHasStarted() override;
};

/** Up and down by a centimetre. */
UCLASS()
class UTestShake : public UCameraShake
{
	GENERATED_BODY()

public:
	UTestShake() { LocationAmplitude = FVector(0.0f, 0.0f, 1.0f); }
};
