#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelPostFight.generated.h"

/** The first screen in the menu after a fight. A widget shows what it has brought beside the player's boxer. */
UCLASS()
class UPG2PanelPostFight : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	/** Does what the button does, as soon as there is one. */
	virtual void HandleBack() override;

private:
	void ShowBoxer(bool bVictory) const;
	void HideBoxer() const;
	void CloseWidget() const;
};
