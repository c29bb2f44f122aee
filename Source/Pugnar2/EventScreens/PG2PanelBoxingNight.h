#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelBoxingNight.generated.h"

class APG2HUD;
class UPG2BoxingNightMenu;

/** The screen of the boxing nights. Widgets show what is on it. */
UCLASS()
class UPG2PanelBoxingNight : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	/** For who enters, or comes from a fight of the night. Nothing comes while the screen isn't there. */
	static void ShowOffer(const APG2HUD* HUD, bool bAfterFight);
	/** Its opponents, for who comes back from there. False without a screen for them. */
	static bool ShowNight(const APG2HUD* HUD, int32 Night);

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override;
	virtual void HandleBack() override;

private:
	UPROPERTY()
	UPG2BoxingNightMenu* BoxingNightUMGPanel;
};
