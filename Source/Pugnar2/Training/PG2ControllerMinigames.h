#pragma once

#include "Controllers/PG2Controller.h"
#include "Fight/PG2FightMinigameParams.h"
#include "PG2ControllerMinigames.generated.h"

/** Reads the numbers of the minigames when the game starts. */
UCLASS()
class UPG2ControllerMinigames : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Null before the first one is ready and after its end. */
	static UPG2ControllerMinigames* Get();

	virtual void Init(UPG2GameInstance* InGameInstance) override;

	const FFightMinigameClinchParams& GetClinchParams() const { return ClinchParams; }
	const FFightMinigameKdParams& GetKdParams() const { return KdParams; }

private:
	FFightMinigameClinchParams ClinchParams;
	FFightMinigameKdParams KdParams;
};
