#pragma once

#include "World/GameMode.h"
#include "PG2GameMode.generated.h"

class APG2BoxerFight;
class APG2PlayerController;

/** What the game's levels have in common: who plays them, and with which boxer. */
UCLASS()
class APG2GameMode : public AGameMode
{
	GENERATED_BODY()

public:
	APG2GameMode();

	/** Every player who has none gets a free boxer. */
	UFUNCTION(BlueprintCallable)
	void AssignAllPlayersBoxers();
	/** The view goes over to this camera within a second. */
	UFUNCTION(BlueprintCallable)
	void SetAllPlayerCamera(AActor* Camera);
	UFUNCTION(BlueprintImplementableEvent)
	void OnAssignPlayerBoxer(APG2PlayerController* PG2PlayerController);

	virtual void PostLogin(APlayerController* NewPlayer) override;
	virtual void Logout(APlayerController* Player) override;

protected:
	/** Who can be played; null for nobody. */
	virtual void GetBoxers(APG2BoxerFight*& OutFirst, APG2BoxerFight*& OutSecond) const {}

private:
	UPROPERTY()
	TArray<APG2PlayerController*> PlayersLogged;

	void AssignBoxer(APG2PlayerController& Player);
};
