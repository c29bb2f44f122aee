#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/Optional.h"
#include "Fight/PG2FightMinigameParams.h"
#include "Training/PG2MinigameTypes.h"
#include "Training/PG2TrainingMinigameParams.h"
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
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	const FFightMinigameClinchParams& GetClinchParams() const { return ClinchParams; }
	const FFightMinigameKdParams& GetKdParams() const { return KdParams; }

	// The gym's, each with another record for the exercises of the career.

	const FMinigameJumpingropeParams& GetJumpingropeParams() const { return JumpingropeParams; }
	const FMinigameHeavybagParams& GetHeavybagParams() const { return HeavybagParams; }
	const FMinigameSpeedbagParams& GetSpeedbagParams() const { return SpeedbagParams; }
	const FMinigameJumpingropeParams& GetJumpingropeCareerParams() const { return JumpingropeCareerParams; }
	const FMinigameHeavybagParams& GetHeavybagCareerParams() const { return HeavybagCareerParams; }
	const FMinigameSpeedbagParams& GetSpeedbagCareerParams() const { return SpeedbagCareerParams; }

	/** Of the run that has just ended; null once the player has seen it. */
	const FMinigameResult* GetResult() const { return Result ? &*Result : nullptr; }
	void SetResult(const FMinigameResult& NewResult) { Result = NewResult; }
	void ClearResult() { Result.Reset(); }
	/** The player has given up a run in the gym, and is on his way back. */
	bool bReturnsWithoutResult = false;

private:
	TOptional<FMinigameResult> Result;
	FFightMinigameClinchParams ClinchParams;
	FFightMinigameKdParams KdParams;
	FMinigameJumpingropeParams JumpingropeParams;
	FMinigameHeavybagParams HeavybagParams;
	FMinigameSpeedbagParams SpeedbagParams;
	FMinigameJumpingropeParams JumpingropeCareerParams;
	FMinigameHeavybagParams HeavybagCareerParams;
	FMinigameSpeedbagParams SpeedbagCareerParams;
};
