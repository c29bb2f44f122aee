#pragma once

#include "EventScreens/PG2PopupTournament.h"
#include "PG2PopupTournamentsPostFight.generated.h"

/** What a fight of a tournament brought: points for the standings, and a reward. */
UCLASS()
class UPG2PopupTournamentsPostFight : public UPG2PopupTournament
{
	GENERATED_BODY()

public:
	/** The player has earned all of it already. */
	static void Open(APG2HUD& HUD);

	virtual void OnCloseRequested() override { OnClaimClicked(); }

private:
	/** By their source, as they are kept for him. */
	TMap<FString, TArray<FString>> Rewards;

	void Init(UTWHUDObject* NewParent);
	/** Too late, a fight brings none. */
	void ShowPoints();
	void ShowRewards();
	void OnClaimClicked();
};
