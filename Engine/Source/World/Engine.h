#pragma once

#include "Core/SharedPointer.h"
#include "Object/SubclassOf.h"
#include "World/EndPlayReason.h"
#include "World/GameInstance.h"
#include "Engine.generated.h"

class FNetDriver;
class UCanvas;
class UGameViewportClient;
struct FLevelFile;

/**
 * The running game. The host makes it, ticks it, and ends it:
 *
 *	UEngine* Engine = NewObject<UEngine>();
 *	Engine->GameViewport = NewObject<UGameViewportClient>(Engine); // Unless there is no screen.
 *	Engine->Start();
 *	while (!GEngine->IsExitRequested())
 *		GEngine->Tick(DeltaSeconds);
 *	GEngine->Shutdown();
 */
UCLASS(Config = Engine)
class UEngine : public UObject
{
	GENERATED_BODY()

public:
	/** Where the game begins and where "?closed" leads. */
	UPROPERTY(Config)
	FString GameDefaultMap = TEXT("/Game/Maps/Start");
	UPROPERTY(Config)
	TSubclassOf<UGameInstance> GameInstanceClass;

	UPROPERTY()
	UGameInstance* GameInstance;
	/** Null when the game runs without a screen. */
	UPROPERTY()
	UGameViewportClient* GameViewport;

	/** Makes the game instance and opens its first level: the start map, unless the address names another. */
	void Start(const FString& Url = FString());
	void Tick(float DeltaSeconds);
	void Draw(UCanvas* Canvas);
	void Shutdown();

	virtual UWorld* GetWorld() const override { return GameInstance ? GameInstance->GetWorld() : nullptr; }

	/**
	 * Opens a level when the frame is over: "Name?Option=1". Without a name, as in "?closed", it is the start map. An
	 * address, such as "192.168.0.5:7777", leads into the level of another machine once that lets the player in.
	 */
	void SetClientTravel(UWorld* World, const TCHAR* Url) { TravelUrl = Url; }

	/**
	 * Runs a typed line. It goes to the first that knows it: player controller, pawn, HUD, cheat manager, world, game
	 * mode, game state, game instance, console. False when nobody does.
	 */
	bool Exec(UWorld* World, const TCHAR* Command);

	/** Collects garbage when the frame is over. */
	void ForceGarbageCollection() { SecondsToCollection = 0.0f; }

	void RequestExit() { bExitRequested = true; }
	bool IsExitRequested() const { return bExitRequested; }
	/** Not before the first one: another machine is asked for it, or it can't be opened. */
	bool HasLevel() const;
	/** The first level couldn't be opened, and there is nothing to see nor to do. */
	bool IsNowhere() const { return !Host && !HasLevel(); }

private:
	FString TravelUrl;
	/** Whom the player has asked to be let in. */
	TSharedPtr<FNetDriver> Host;
	float SecondsToCollection = 0.0f;
	bool bExitRequested = false;

	void OpenLevel(FString Url);
	void WaitForHost();
	void ChangeWorld(const FLevelFile& File, const FString& Options);
	void CloseLevel(EEndPlayReason::Type Reason);
};

/** Null when no game runs. */
extern UEngine* GEngine;
