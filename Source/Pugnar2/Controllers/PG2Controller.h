#pragma once

#include "CoreMinimal.h"
#include "PG2Controller.generated.h"

class UPG2ControllerOnlineSettings;
class UPG2GameInstance;
struct FAnalyticsEventValues;
using FPG2EventParameters = FAnalyticsEventValues;

/** Something that statistics outside the game want to know, by its name. */
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnReport, const FString&, const FPG2EventParameters&);

UINTERFACE()
class UPG2Controller : public UInterface
{
	GENERATED_BODY()
};

/** What the game instance knows about each of its controllers: it starts and ticks them. */
class IPG2Controller
{
	GENERATED_BODY()

public:
	/** Analytics hears it. */
	FPG2OnReport OnReport;

	// What the game instance calls.
	/** Once, right after the controller was made. Overrides begin by calling this, and know their settings then. */
	virtual void Init(UPG2GameInstance* InGameInstance);
	/** In every frame. Who has nothing to do there doesn't override it, and isn't asked again. */
	virtual void Tick(float DeltaTime) { bNeedsTick = false; }
	/**
	 * Reads all that the controller keeps of the configuration, in the place of what it had. It comes again whenever
	 * the configuration changes, or the player's group, which may have settings of its own.
	 */
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) {}
	/** The player's profile holds something else now: whatever was read from it has to be read anew. */
	virtual void OnProfileReplaced() {}

	bool NeedsTick() const { return bNeedsTick; }
	UPG2GameInstance* GetGameInstance() const { return GameInstance.Get(); }

protected:
	/** Outlives every controller. */
	TWeakObjectPtr<UPG2GameInstance> GameInstance;

private:
	bool bNeedsTick = true;
};
