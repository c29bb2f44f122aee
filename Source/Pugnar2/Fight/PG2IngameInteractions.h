#pragma once

#include "World/Actor.h"
#include "PG2IngameInteractions.generated.h"

enum class EFightState : uint8;

/** Pauses a fight for everybody who is in it, and lets it go on. */
UCLASS()
class APG2IngameInteractions : public AActor
{
	GENERATED_BODY()

public:
	/** Whoever leaves before a round or between two must not leave the others waiting. */
	void ResumeFromPause();

	UFUNCTION(Server, Reliable)
	void ServerSetPause(bool newIsPaused, bool ByServer);
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetPause(bool newIsPaused, bool ByServer);
	UFUNCTION()
	void OnFightStateChanged(EFightState NewState);

	virtual void BeginPlay() override;
};
