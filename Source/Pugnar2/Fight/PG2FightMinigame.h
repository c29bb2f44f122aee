#pragma once

#include "World/Actor.h"
#include "PG2FightMinigame.generated.h"

DECLARE_MULTICAST_DELEGATE(FPG2FightMinigameEvent);

/** A game of taps within the fight. The fight's state starts it and hears of its end. */
UCLASS(Abstract)
class APG2FightMinigame : public AActor
{
	GENERATED_BODY()

public:
	FPG2FightMinigameEvent OnStarted;
	FPG2FightMinigameEvent OnFinished;

	APG2FightMinigame();

	UFUNCTION()
	void OnRep_Active();
	UFUNCTION(BlueprintPure)
	bool IsActive() const { return bActive; }
	/** Seconds since it began. */
	float GetCurrentTime() const { return CurrentTime; }

	virtual void Tick(float DeltaSeconds) override;

protected:
	/** A running game starts over. */
	void Begin();
	/** Tells of the end, once. */
	void End();
	/** Every frame of the running game. */
	virtual void Play(float DeltaSeconds) {}

private:
	UPROPERTY(ReplicatedUsing = OnRep_Active)
	bool bActive = false;
	float CurrentTime = 0.0f;
};
