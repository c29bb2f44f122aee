#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "World/TimerManager.h"
#include "PG2PanelTournaments.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlImageContent;
class UPG2ControlTimer;
class UPG2ControlTournamentProgressBar;
class UPG2ControlTournamentRewards;
class UPG2ControllerTournaments;
class UTWHUDTextBox;

/** The tournament that the player has joined: his place in it, what each place wins, and the way to the next fight. */
UCLASS()
class UPG2PanelTournaments : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void HandleBack() override;

	/** As the player's own tap would. */
	void PressFightButton();

private:
	// clang-format off
	UPROPERTY() UPG2ControlImageContent* Icon;
	/** In place of the icon, where a boxer stands for the tournament. */
	UPROPERTY() UPG2ControlImageContent* BoxerImage;
	/** What only the best get, above all other rewards. */
	UPROPERTY() UTWHUDObject* SpecialRewardGroup;
	UPROPERTY() UTWHUDTextBox* SpecialRewardText;
	UPROPERTY() UTWHUDTextBox* HeaderText;
	UPROPERTY() UPG2ControlTimer* JoinTimer;
	/** In place of the time, once nobody can fight any more. */
	UPROPERTY() UTWHUDTextBox* OverText;
	UPROPERTY() UPG2ControlTournamentProgressBar* ProgressBar;
	UPROPERTY() TArray<UPG2ControlTournamentRewards*> Rewards;
	UPROPERTY() UTWHUDButton* FightButton;
	UPROPERTY() UPG2ControlButtonRhomboid* LeaderboardsButton;
	// clang-format on

	FTimerHandle EndTimer;
	/** The player has asked for it before his rivals were known. */
	bool bFightWanted = false;

	UPG2ControllerTournaments* GetTournaments() const;
	void MakeTexts(UTWHUDObject* Edges);
	void MakeSpecialReward(UTWHUDObject* Edges);
	void MakeButtons(const UTWHUDObject* Frame);
	void MakeFightButton();
	void StartFight();
	void ShowRewards();
	void ShowFace();
	void ShowPlace();
	void CloseFights(bool bClosed);
	void OnAnswer(bool bSuccess);
};
