#pragma once

#include "Events/PG2TournamentTypes.h"
#include "EventScreens/PG2PopupTournament.h"
#include "PG2PopupTournamentIsOver.generated.h"

class UPG2ControllerItems;

/** How the last tournament ended for the player, and what he has won. */
UCLASS()
class UPG2PopupTournamentIsOver : public UPG2PopupTournament
{
	GENERATED_BODY()

public:
	static void Open(APG2HUD& HUD);

	/** The reward waits for its button. */
	virtual void OnCloseRequested() override { OnClaimClicked(); }

private:
	FTournamentEndSettings Result;

	void Init(UTWHUDObject* NewParent);
	void ShowRewards();
	/** Between the heading and the usual rewards. */
	void ShowSpecialReward(UTWHUDTextBox& Heading);
	void OnClaimClicked();
};
