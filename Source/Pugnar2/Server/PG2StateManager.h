#pragma once

#include "CoreMinimal.h"
#include "PG2StateManager.generated.h"

class UPG2ControllerServer;

/** Tells friends what the player is doing: in the menu, in a fight. */
UCLASS()
class UPG2StateManager : public UObject
{
	GENERATED_BODY()

public:
	void Init(UPG2ControllerServer* InServer);
	/** While checked in. */
	void Tick();

	const FString& GetState() const { return State; }
	/** Players on slow devices are always "LowEnd", and so nobody invites them to a fight. */
	void SetState(const FString& NewState);
	/** A server that lets the player in anew knows nothing of it. */
	void Renew() { bChanged = true; }

private:
	UPROPERTY()
	UPG2ControllerServer* Server;
	FString State;
	bool bChanged = false;
};
