#pragma once

#include "Object/SubclassOf.h"
#include "World/Actor.h"
#include "GameMode.generated.h"

class AGameState;
class AHUD;
class APawn;
class APlayerController;

/** The rules of a level: what is played there and with which classes. */
UCLASS()
class AGameMode : public AActor
{
	GENERATED_BODY()

public:
	AGameMode();

	UPROPERTY()
	TSubclassOf<AGameState> GameStateClass;
	UPROPERTY()
	TSubclassOf<APlayerController> PlayerControllerClass;
	/** What the player gets to control from the start; may be empty. */
	UPROPERTY()
	TSubclassOf<APawn> DefaultPawnClass;
	UPROPERTY()
	TSubclassOf<AHUD> HUDClass;

	/** What followed the level's name when it was opened: "?Listen?Round=3". */
	UPROPERTY()
	FString OptionsString;

	/** Whether two machines can play here. */
	virtual bool IsOpenToGuests() const { return false; }
	/** Why the player at another machine can't come in now; empty when he can. */
	virtual FString PreLogin() const { return FString(); }
	/** Lets a player in, with HUD and pawn. One at another machine has his HUD there. */
	APlayerController* Login(bool bRemote = false);
	/** He has left. */
	virtual void Logout(APlayerController* Player);
	APlayerController* SpawnPlayer(UWorld& World, bool bRemote) const;
	/** The player is complete, but the match hasn't started when the level is only just opening. */
	virtual void PostLogin(APlayerController* NewPlayer) {}

	void StartMatch();
	bool HasMatchStarted() const { return bMatchStarted; }
	/** All actors have begun play. */
	virtual void HandleMatchHasStarted() {}

private:
	bool bMatchStarted = false;
};
