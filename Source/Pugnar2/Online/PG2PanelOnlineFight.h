#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelOnlineFight.generated.h"

/** The ground behind the screen of online fights, which is a widget. */
UCLASS()
class UPG2PanelOnlineFight : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override;
	/** To where the player comes from, or else to the career, where the fights are chosen. */
	virtual void HandleBack() override;

private:
	UPROPERTY()
	UTWHUDObject* ReturnPanel;
};
