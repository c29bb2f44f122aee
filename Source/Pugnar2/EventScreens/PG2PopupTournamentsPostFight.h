#pragma once

#include "EventScreens/PG2PopupTournament.h"
#include "PG2PopupTournamentsPostFight.generated.h"

enum class EFightResult : uint8;

/** What a fight of a tournament brought: points for the standings, and a reward. */
UCLASS()
class UPG2PopupTournamentsPostFight : public UPG2PopupTournament
{
	GENERATED_BODY()

public:
	/** Also counts the points. Once after each fight. */
	static void Open(APG2HUD& HUD);

	virtual void OnCloseRequested() override { OnClaimClicked(); }

private:
	TArray<FString> Rewards;

	void Init(UTWHUDObject* NewParent);
	void ShowPoints(int32 Points);
	void ShowRewards();
	void CountFight(EFightResult Result) const;
	void OnClaimClicked();
};
