#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelTournamentLeaderboards.generated.h"

class UPG2ControlImageContent;
class UPG2ControlLoadingIndicator;
class UPG2ControlStandardScrollbox;
class UPG2ControllerTournaments;
class UPG2FrameLeaderboards;

/** The standings of the tournament that the player has joined. */
UCLASS()
class UPG2PanelTournamentLeaderboards : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void HandleBack() override;

private:
	/** The tournament's, faintly. */
	UPROPERTY()
	UPG2ControlImageContent* Logo;
	UPROPERTY()
	UPG2ControlStandardScrollbox* ListBox;
	UPROPERTY()
	UPG2ControlLoadingIndicator* LoadingIndicator;
	UPROPERTY()
	UPG2FrameLeaderboards* Rows;
	/** How often the player's own place was asked for, this time. */
	int32 PlaceRequests = 0;

	UPG2ControllerTournaments* GetTournaments() const;
	void OnAnswer(bool bSuccess);
	/** The server has told of tournaments again. */
	void OnTournamentsChanged(bool bSuccess);
	void OnPlayerData(bool bSuccess);
	/** The circle turns in place of the list. */
	void SetLoading(bool bLoading) const;
	void RequestRows() const;
	void AskForPlace();
	void FillRows();
};
