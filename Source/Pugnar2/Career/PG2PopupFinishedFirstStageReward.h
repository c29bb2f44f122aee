#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupFinishedFirstStageReward.generated.h"

class APG2HUD;
class UTWHUDTextBox;

/** Diamonds for the first stage that a new player has won. */
UCLASS()
class UPG2PopupFinishedFirstStageReward : public UPG2Popup
{
	GENERATED_BODY()

public:
	/** Shows it to whom it is due, and has never been given. */
	static void OpenIfEarned(APG2HUD& HUD);

	void Init(UTWHUDObject* NewParent);
	virtual void OnShow() override;
	void ClaimClicked();
	/** The same again for a video. */
	void DoubleClicked();

private:
	APG2HUD* GetHUD() const;
	int32 GetReward() const;
	void Claim(const TCHAR* Decision);
	void MakeTexts();
};
