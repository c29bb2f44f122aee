#pragma once

#include "Core/SharedPointer.h"
#include "Object/Cast.h"
#include "Object/MulticastDelegate.h"
#include "Object/SubclassOf.h"
#include "World/Actor.h"
#include "World/TimerManager.h"
#include "World.generated.h"

class AGameMode;
class AGameState;
class APlayerController;
class AWorldSettings;
class FNetDriver;
struct FLevelFile;

struct FActorSpawnParameters
{
	FName Name;
	AActor* Owner = nullptr;
};

/** An open level with its actors and its time. The next level is another world. */
UCLASS()
class UWorld : public UObject
{
	GENERATED_BODY()

public:
	virtual UWorld* GetWorld() const override { return const_cast<UWorld*>(this); }

	/** The level's short name. */
	FString GetMapName() const { return GetName(); }

	UGameInstance* GetGameInstance() const { return GameInstance; }
	AWorldSettings* GetWorldSettings() const { return WorldSettings; }
	template <typename T = AGameMode>
	T* GetAuthGameMode() const
	{
		return Cast<T>(GameMode);
	}
	template <typename T = AGameState>
	T* GetGameState() const
	{
		return Cast<T>(GameState);
	}
	APlayerController* GetFirstPlayerController() const { return PlayerController; }

	/** Null for a class that is missing or abstract. The actor has begun play on return, unless the level hasn't yet.
	 */
	AActor* SpawnActor(
		UClass* Class, const FTransform& Transform = FTransform(), const FActorSpawnParameters& Parameters = {});
	template <typename T>
	T* SpawnActor(UClass* Class = T::StaticClass(), const FVector& Location = FVector(),
		const FRotator& Rotation = FRotator(), const FActorSpawnParameters& Parameters = {})
	{
		return Cast<T>(SpawnActor(Class, FTransform(Rotation, Location), Parameters));
	}
	/** In the order in which they came. Those that go leave the list at once. */
	const TArray<AActor*>& GetActors() const { return Actors; }

	FTimerManager& GetTimerManager() const { return TimerManager; }
	/** Seconds of play since the level began: they slow down and stop with the world. */
	float GetTimeSeconds() const { return static_cast<float>(TimeSeconds); }
	/** Seconds since the level began. */
	float GetRealTimeSeconds() const { return static_cast<float>(RealTimeSeconds); }
	/** What this frame lasts for the world, paused or not. */
	float GetDeltaSeconds() const { return DeltaTimeSeconds; }
	/** How fast this frame passes. What somebody sets meanwhile begins with the next one. */
	float GetFrameDilation() const { return FrameDilation; }
	bool IsPaused() const;

	/** Null while nobody else can play here. */
	FNetDriver* GetNetDriver() const { return NetDriver.Get(); }
	ENetMode GetNetMode() const;
	/** The level stays as it is, and from now on it is this machine's own. */
	void LeaveNetGame();
	/** Whoever played at the other machine is gone. */
	FSimpleMulticastDelegate OnConnectionLost;

	/**
	 * Fills the world from its file, lets the player in and begins play. With a host, the level is his. False, and
	 * nothing has begun, for one that shall have guests but can't.
	 */
	bool Open(UGameInstance* InGameInstance, const FLevelFile& File, const FString& Options,
		const TSharedPtr<FNetDriver>& Host = nullptr);
	void Close(EEndPlayReason::Type Reason);
	void Tick(float DeltaTime);

private:
	friend class AActor;

	UPROPERTY()
	UGameInstance* GameInstance;
	UPROPERTY()
	AWorldSettings* WorldSettings;
	UPROPERTY()
	AGameMode* GameMode;
	UPROPERTY()
	AGameState* GameState;
	UPROPERTY()
	APlayerController* PlayerController;
	UPROPERTY()
	TArray<AActor*> Actors;

	TSharedPtr<FNetDriver> NetDriver;
	mutable FTimerManager TimerManager;
	double TimeSeconds = 0.0;
	double RealTimeSeconds = 0.0;
	float DeltaTimeSeconds = 0.0f;
	float FrameDilation = 1.0f;
	bool bActorsInitialized = false;
	bool bHasBegunPlay = false;

	void RemoveActor(AActor* Actor);
	void TickActors(ETickingGroup First, ETickingGroup Last, bool bPaused);
};
