#pragma once

#include "Object/Object.h"
#include "PG2GameModeController.generated.h"

class UPG2GameInstance;

/** What fights against other players do in their own way. This one answers for all others. */
UCLASS()
class UPG2GameModeController : public UObject
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) { GameInstance = InGameInstance; }

	/** Against another player, or what that one left behind. */
	virtual bool IsPvPFight() const { return false; }
	/** The computer leads the opponent. */
	virtual bool IsGhostOpponent() const { return true; }
	/** Whoever gives up sees the end of the fight all the same. */
	virtual bool EndsFightItself() const { return false; }

	virtual void OnFightStarted() {}
	virtual void OnFightFinished() {}
	/** The player at the other machine has given up. */
	virtual void OnOpponentSurrendered() {}
	virtual void OnBackToMenu() {}

protected:
	UPROPERTY()
	UPG2GameInstance* GameInstance;
};
