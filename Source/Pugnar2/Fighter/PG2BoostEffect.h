#pragma once

#include "Fighter/PG2BoostEffectTypes.h"
#include "World/TimerManager.h"
#include "PG2BoostEffect.generated.h"

class UPG2FighterProfile;

/** While it is active, its value is added to one of its owner's fight modifiers. */
UCLASS()
class UPG2BoostEffect : public UObject
{
	GENERATED_BODY()

public:
	/** It ends with the owner's next landed punch. */
	UPROPERTY()
	bool isOnHitReset = false;
	UPROPERTY()
	bool isActive = false;
	UPROPERTY()
	EBoostEffect Effect = EBoostEffect::EBE_StaminaStopConsumption;
	/** Seconds; 0 lasts until it is stopped, and a time below 0 begins that long before the round ends. */
	UPROPERTY()
	float Time = 0.0f;
	UPROPERTY()
	float Value = 0.0f;

	TWeakObjectPtr<UPG2FighterProfile> Owner;

	void Start(UWorld* World, float RoundLength);
	void Activate();
	void Deactivate();
	/** The fight takes its value as soon as it can, and nothing of it is left then. */
	bool IsTakenAtOnce() const;

private:
	FTimerHandle Timer;
};
