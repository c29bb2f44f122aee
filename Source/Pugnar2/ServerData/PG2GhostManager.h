#pragma once

#include "CoreMinimal.h"
#include "PG2GhostManager.generated.h"

class UPG2ControllerServer;

/** Tells the server how strong the player's fighter is, so that it finds fitting opponents for others. */
UCLASS()
class UPG2GhostManager : public UObject
{
	GENERATED_BODY()

public:
	void Init(UPG2ControllerServer* InServer);
	void Tick(float DeltaTime) { TimeLock = FMath::Max(TimeLock - DeltaTime, 0.0f); }
	/** After a fight. Not too often. */
	void UpdateGhostParams();

private:
	UPROPERTY()
	UPG2ControllerServer* Server;
	/** Seconds. */
	float SuccessLock = 0.0f;
	float FailLock = 0.0f;
	float TimeLock = 0.0f;
	bool bWaiting = false;
};
