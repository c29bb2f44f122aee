#pragma once

#include "World/CheatManager.h"
#include "PG2CheatManager.generated.h"

enum class ESocialServiceType : uint8;
enum class ESocialServiceState : uint8;

/** What developers type into the console to get on faster. */
UCLASS()
class UPG2CheatManager : public UCheatManager
{
	GENERATED_BODY()

public:
	/** One good answer in the minigame that runs. */
	UFUNCTION(Exec)
	void MinigameAutoHit();
	/** The lessons of the shop go on from there. */
	UFUNCTION(Exec)
	void SetStoreTutorial(int32 Step);
	/** Says on the screen how it ended. */
	UFUNCTION(Exec)
	void ExtendedFacebookLogin();

private:
	void OnSocialServiceStateChanged(ESocialServiceType Type, ESocialServiceState State);
};
