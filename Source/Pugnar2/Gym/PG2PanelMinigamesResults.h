#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PanelMinigamesResults.generated.h"

class APG2HUD;
class UPG2ControlLevelBar;
class UPG2ControllerMinigames;
class UPG2HUDAssets;
struct FMinigameResult;

/** What a run in the gym has brought. The player may go on training right away. */
UCLASS()
class UPG2PanelMinigamesResults : public UPG2Popup
{
	GENERATED_BODY()

public:
	/** Shows the last run's, once. */
	static void OpenIfThereAreAny(APG2HUD& HUD);

	void Init(UTWHUDObject* NewParent);
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnCloseRequested() override { Close(); }

private:
	UPROPERTY()
	UPG2ControlLevelBar* ExperienceBar;

	static UPG2ControllerMinigames* GetMinigames(const ATWHUD& HUD);
	const FMinigameResult* GetResult() const;
	void MakeTexts(const FMinigameResult& Result);
	void MakeStatistic(const FMinigameResult& Result);
	void MakeButtons(const FMinigameResult& Result);
	void PlayAgain();
	void Close();
};
