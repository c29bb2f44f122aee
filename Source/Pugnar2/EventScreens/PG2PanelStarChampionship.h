#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelStarChampionship.generated.h"

/** The star championship. A widget shows it beside the boxer who takes part. */
UCLASS()
class UPG2PanelStarChampionship : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override;
	virtual void OnProfileChanged() override;
	/** Who has something to fetch there comes by himself, and goes on to another menu. */
	void OpenOnTheWayTo(UTWHUDObject* NextPanel);
	virtual void HandleBack() override;

private:
	/** Where the player was at home when he came for the first time. */
	UPROPERTY()
	UTWHUDObject* ReturnPanel;
};
