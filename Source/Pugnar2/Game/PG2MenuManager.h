#pragma once

#include "Controllers/PG2Controller.h"
#include "World/TimerManager.h"
#include "PG2MenuManager.generated.h"

class UTWHUDObject;

DECLARE_DYNAMIC_MULTICAST_DELEGATE(FPG2MenuManagerEvent);

/** Goes from level to level, and tells the next menu on which panel to open. */
UCLASS()
class UPG2MenuManager : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPROPERTY()
	TSubclassOf<UTWHUDObject> PanelToShow;
	UPROPERTY()
	bool ShowTopBar = true;
	UPROPERTY()
	FName LevelToOpen;

	UPROPERTY()
	FPG2MenuManagerEvent OnSkipBoost;
	UPROPERTY()
	FPG2MenuManagerEvent OnPreloadTutorialAssets;
	UPROPERTY()
	FPG2MenuManagerEvent OnSkipAIKnockdownMinigame;

	UFUNCTION(BlueprintCallable)
	void SetInitialPanelToShow(TSubclassOf<UTWHUDObject> InPanelToShow, bool InShowTopBar);
	/** A second later. Another call in the meantime takes its place. */
	UFUNCTION(BlueprintCallable)
	void OpenLevel(FName InLevelName, TSubclassOf<UTWHUDObject> InPanelToShow, bool InShowTopBar);
	UFUNCTION(BlueprintPure)
	bool IsProfileCreated() const;
	UFUNCTION(BlueprintCallable)
	void PreloadTutorialAssets();
	/** 0 to 1; 0 when nothing is loading. */
	float GetLoadingFraction() const { return 0.0f; }

private:
	FTimerHandle OpenLevelTimer;

	void OpenPendingLevel();
};
