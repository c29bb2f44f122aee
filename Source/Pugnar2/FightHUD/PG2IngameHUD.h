#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2IngameHUD.generated.h"

class UPG2ClinchMinigameBar;
class UPG2KnockdownMinigameBar;
class UPG2PanelIngameBarHP;
class UPG2PanelIngameControls;
class UPG2PanelSelectedBoost;
class UPG2PanelTapToSkip;
class UPG2PanelTutorial;
class UPG2PanelTVStripe;
class UTWHUDTextBox;

/** All that is seen during a fight, each part while it is of use. */
UCLASS()
class UPG2IngameHUD : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;

	UPG2PanelIngameBarHP* GetBars() const { return Bars; }

private:
	// clang-format off
	UPROPERTY() UPG2PanelTVStripe* Stripe;
	UPROPERTY() UPG2PanelTapToSkip* TapToSkip;
	UPROPERTY() UPG2PanelIngameBarHP* Bars;
	UPROPERTY() UPG2PanelIngameControls* Controls;
	UPROPERTY() UPG2PanelSelectedBoost* SelectedBoosts;
	UPROPERTY() UPG2KnockdownMinigameBar* KnockdownBar;
	UPROPERTY() UPG2ClinchMinigameBar* ClinchBar;
	UPROPERTY() UPG2PanelTutorial* Tutorial;
	/** Why nobody moves, or who boxes now. */
	UPROPERTY() UTWHUDTextBox* NewsText;
	// clang-format on
	bool bWasRound = false;

	void ReadPicturesAhead();
	/** Nothing covers it. */
	bool IsWatchingScene() const;
	void ShowRound(const APG2GameStateFight& Fight, bool bRound);
	/** Of the line, and of the player at the other end. */
	void ShowNews(const APG2GameStateFight& Fight);
};
