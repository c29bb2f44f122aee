#pragma once

#include "EventScreens/PG2PopupTournament.h"
#include "World/TimerManager.h"
#include "PG2PopupTournamentsJoin.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlLoadingIndicator;

/** Invites the player to the running tournament, and signs him in. */
UCLASS()
class UPG2PopupTournamentsJoin : public UPG2PopupTournament
{
	GENERATED_BODY()

public:
	static void Open(APG2HUD& HUD);

	virtual void OnCloseRequested() override;
	virtual void OnHide() override;

private:
	UPROPERTY()
	UPG2ControlButtonRhomboid* JoinButton;
	UPROPERTY()
	UPG2ControlLoadingIndicator* LoadingIndicator;
	FTimerHandle PlaceTimer;
	/** With a boxer instead of the logo, and with all that the best win. */
	bool bArcade = false;

	void Init(UTWHUDObject* NewParent);
	/** A tournament may have texts of its own. */
	FString ChooseText(const TCHAR* OwnKey, const TCHAR* UsualKey) const;
	void MakeExit();
	void MakeContent();
	void MakeArcadeContent();
	void MakeArcadeRewards();
	void MakePrize(const TCHAR* Area);
	void MakeTimer();
	void SetWaiting(bool bWaiting) const;
	void OnSignInClicked();
	void OnJoinResult(bool bSuccess);
	/** The first places come some time after joining. */
	void WaitForPlace();
	void OnPlayerData(bool bSuccess);
	void StopListening();
	void SendDecision(const TCHAR* Decision) const;
};
