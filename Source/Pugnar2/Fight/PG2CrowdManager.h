#pragma once

#include "World/Actor.h"
#include "PG2CrowdManager.generated.h"

class APG2BoxerFight;
class UParticleSystem;
enum class EActionResultType : uint8;
enum class EBoxerShowOffType : uint8;

/** The people around the ring: they cheer, whistle and take pictures when the boxers give them a reason. */
UCLASS()
class APG2CrowdManager : public AActor
{
	GENERATED_BODY()

public:
	APG2CrowdManager();

	/** Cameras that flash all around the ring. */
	UPROPERTY(EditDefaultsOnly)
	UParticleSystem* Flashes;

	UFUNCTION(BlueprintCallable)
	void SetBoxers(APG2BoxerFight* First, APG2BoxerFight* Second);
	void OnBoxerShowOff(APG2BoxerFight* Boxer, EBoxerShowOffType Type);

	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	TArray<APG2BoxerFight*> Boxers;
	/** Seconds in which only more exciting things are noticed. */
	float Afterglow = 0.0f;
	int32 Excitement = 0;

	void OnBoxerFightEvent(APG2BoxerFight* Boxer, uint8 Event);
	void OnActionResult(APG2BoxerFight* Boxer, EActionResultType Result);
	bool IsBored() const;
};
