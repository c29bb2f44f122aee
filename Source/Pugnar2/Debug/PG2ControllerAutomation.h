#pragma once

#include "Controllers/PG2Controller.h"
#include "World/TimerManager.h"
#include "PG2ControllerAutomation.generated.h"

class APG2GameStateFight;

/** Plays what a test laboratory asks for. While it does, nobody answers questions, so the game asks none. */
UCLASS()
class UPG2ControllerAutomation : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;

	UFUNCTION(BlueprintCallable)
	bool IsTestActive() const { return Scenario > 0; }
	/** Some scenarios begin with a fight. False when there is nothing to start. */
	UFUNCTION(BlueprintCallable)
	bool StartTestScenario();
	/** The test ends a while after the first round has begun. */
	void RegisterFight(APG2GameStateFight& Fight);
	UFUNCTION(BlueprintCallable)
	void OnRoundStart();
	UFUNCTION(BlueprintCallable)
	void FinishTest();

private:
	int32 Scenario = 0;
	FTimerHandle FinishTimer;
};
