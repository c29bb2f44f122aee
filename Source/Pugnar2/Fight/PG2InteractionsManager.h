#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2InteractionsManager.generated.h"

class APG2IngameInteractions;

/** Knows the one who carries pauses between the players of a fight. */
UCLASS()
class UPG2InteractionsManager : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** That of the running game, or null. */
	static UPG2InteractionsManager* Get();

	UPROPERTY()
	APG2IngameInteractions* Interactions;
	bool bInteractionsReady = false;
	bool bFightStarted = false;
	bool bPaused = false;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
};
