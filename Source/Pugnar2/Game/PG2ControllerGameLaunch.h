#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerGameLaunch.generated.h"

class UPG2ControllerServer;

UENUM()
enum class ELaunchState : uint8
{
	LS_None,
	LS_ConnectionError,
	LS_UpdatingSwrve,
	LS_UpdatedSwrve,
	LS_UpdatingProfile,
	LS_UpdatedProfile,
	LS_PreloadingTutorialAssets,
	LS_PreloadedTutorialAssets,
	LS_PreloadingMenuAssets,
	LS_PreloadedMenuAssets,
	LS_InitializingFacebook,
	LS_InitializedFacebook,
	LS_AboutToFinish,
	LS_Finished
};

DECLARE_DYNAMIC_MULTICAST_DELEGATE(FPG2ControllerGameLaunchFinished);

/**
 * Takes the program from its first frame to the menu, or a new player to the first fight: configuration, profile,
 * assets, consent. The start map begins it with StartSequence and calls LoadingSequenceFinished when its loading
 * screen may go.
 */
UCLASS()
class UPG2ControllerGameLaunch : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FPG2ControllerGameLaunchFinished GameLaunchFinihsed;

	UFUNCTION(BlueprintCallable)
	void StartSequence();
	UFUNCTION(BlueprintCallable)
	void LoadingSequenceFinished() { bLoadingSequenceFinished = true; }
	/** What the button of the connection error does. */
	UFUNCTION()
	void RestartSequence() { ChangeState(ELaunchState::LS_UpdatingSwrve); }

	/** A new player learns to box before he sees the menu. */
	void StartFirstFight();
	void FinishFirstFight();

	bool IsLaunchFinished() const { return bFinished; }
	ELaunchState GetState() const { return CurrentState; }

	virtual void Tick(float DeltaTime) override;

	static FString GetGameVersion();
	/** Where the platform's store has the game. */
	static FString GetStorePage();
	/** "1.2.3" is 10203. */
	static int32 VersionStringToNumber(const FString& Version);

private:
	ELaunchState CurrentState = ELaunchState::LS_None;
	ELaunchState PreviousState = ELaunchState::LS_None;
	/** 0 to 1. */
	float LoadingProgress = 0.0f;
	float StateTime = 0.0f;
	int32 ReconnectAttempts = 0;
	bool bLoadingSequenceFinished = false;
	bool bAskedWhichProfile = false;
	bool bMaintenance = false;
	bool bVersionTooOld = false;
	bool bConfigUpdated = false;
	bool bProfileUpdated = false;
	bool bLoginTried = false;
	bool bFinished = false;
	FDelegateHandle ConfigUpdatedHandle;

	void ChangeState(ELaunchState NewState);
	void LeaveState();
	void EnterState();
	/** Goes on to the next state, unless nothing more is to be waited for there. */
	void TickState(float DeltaTime);
	void GiveUpWaiting();
	/** For the player to choose between two profiles, or for the end of its maintenance. */
	bool IsServerWaiting() const;
	void AskWhichProfile(const UPG2ControllerServer& Server);
	void WaitForProfile();

	void UpdateConfig();
	void OnConfigUpdated(bool bSuccess);
	bool IsVersionTooOld() const;

	UFUNCTION()
	void OnPreloadTutorialAssets();

	void OnConnectionError();
	void ShowConnectionError();
	void Finish();
};
