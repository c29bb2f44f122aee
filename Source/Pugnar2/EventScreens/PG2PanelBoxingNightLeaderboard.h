#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelBoxingNightLeaderboard.generated.h"

class UPG2BoxingNightLeaderboardScore;
class UPG2ControlLoadingIndicator;
class UPG2ControlStandardScrollbox;
class UTWHUDTextBox;
struct FPG2Standing;
struct FPG2StandingsQuery;

/** Who has won a boxing night in the shortest time. The server knows that. */
UCLASS()
class UPG2PanelBoxingNightLeaderboard : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	/** Counted from 0. Before the panel is shown. */
	void SetBoxingNight(int32 NewNight) { Night = NewNight; }

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnProfileReplaced() override { OnShow(); }
	virtual void HandleBack() override;

private:
	UPROPERTY()
	UTWHUDImage* Continent;
	/** Its name. */
	UPROPERTY()
	UTWHUDImage* Sign;
	UPROPERTY()
	UTWHUDTextBox* Title;
	UPROPERTY()
	UTWHUDTextBox* MessageText;
	UPROPERTY()
	UPG2ControlStandardScrollbox* ListBox;
	UPROPERTY()
	UPG2ControlLoadingIndicator* LoadingIndicator;
	UPROPERTY()
	UTWHUDButton* TopButton;
	/** Made as they are needed. */
	UPROPERTY()
	TArray<UPG2BoxingNightLeaderboardScore*> Rows;
	int32 Night = 0;
	int32 MostRows = 0;
	/** Answers to earlier questions don't count. */
	int32 RequestNumber = 0;

	void MakeHead(const TCHAR* Area, const TCHAR* Key);
	void Request(const TCHAR* Context, const FPG2StandingsQuery& Query);
	void ShowStandings(const TArray<FPG2Standing>& Standings, bool bFromTop);
};
