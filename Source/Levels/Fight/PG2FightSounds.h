#pragma once

#include "World/Actor.h"
#include "PG2FightSounds.generated.h"

class APG2BoxerFight;
class APG2GameStateFight;
class USoundBase;
enum class EActionType : uint8;

/** What is heard of the boxers besides their punches: a fist that is drawn back, a groan, and how they hold each other.
 */
UCLASS()
class APG2FightSounds : public AActor
{
	GENERATED_BODY()

public:
	APG2FightSounds();

	/** Swells as long as somebody holds a haymaker back. */
	UPROPERTY(EditDefaultsOnly)
	USoundBase* Charging;
	UPROPERTY(EditDefaultsOnly)
	USoundBase* ClinchBegins;
	UPROPERTY(EditDefaultsOnly)
	USoundBase* ClinchEnds;
	UPROPERTY(EditDefaultsOnly)
	USoundBase* Step;

	void Listen(APG2GameStateFight& Fight);
	virtual void Tick(float DeltaSeconds) override;

private:
	struct FListenedBoxer
	{
		TWeakObjectPtr<APG2BoxerFight> Boxer;
		/** Of the sound while he holds a punch; 0 when he doesn't. */
		uint32 ChargingSound = 0;
		/** Where he was heard last. */
		FVector LastStep;
	};
	TArray<FListenedBoxer> Boxers;

	UFUNCTION()
	void OnGameplayAction(uint8 Action);
	void PlaySteps(FListenedBoxer& Listened) const;
	void OnHit(const APG2BoxerFight& Boxer, EActionType Punch) const;
	static bool IsCharging(const APG2BoxerFight& Boxer);
};
