#pragma once

#include "CoreMinimal.h"
#include "PG2Controller.generated.h"

class UPG2GameInstance;

UINTERFACE()
class UPG2Controller : public UInterface
{
	GENERATED_BODY()
};

/** What the game instance knows about each of its controllers: it starts them, and ticks those that need it. */
class IPG2Controller
{
	GENERATED_BODY()

public:
	/** Called once, right after the controller was made. Overrides begin by calling this. */
	virtual void Init(UPG2GameInstance* InGameInstance) { GameInstance = InGameInstance; }
	virtual void Tick(float DeltaTime) {}
	virtual void Refresh(bool bForce) {}
	virtual void Reset() {}
	/** The player's profile holds something else now: whatever was read from it has to be read anew. */
	virtual void OnProfileReplaced() {}

	UPG2GameInstance* GetGameInstance() const { return GameInstance.Get(); }

protected:
	/** Outlives every controller. */
	TWeakObjectPtr<UPG2GameInstance> GameInstance;
};
