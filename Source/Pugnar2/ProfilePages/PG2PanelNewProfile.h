#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelNewProfile.generated.h"

class UPG2NewProfileBaseWidget;

/** A player's profile: the player's own, or that of somebody else. A widget shows it beside the boxer. */
UCLASS()
class UPG2PanelNewProfile : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	/** Before the panel is shown; otherwise it shows the player's own. From tells where the player came from. */
	void SetProfile(int32 AccountId, const FString& From);

	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void Destroy() override;
	/** To where the profile was opened. */
	virtual void HandleBack() override;

private:
	UPROPERTY()
	UPG2NewProfileBaseWidget* NewProfileBaseWidget;
	UPROPERTY()
	UTWHUDObject* SavedPreviousPanel;
	/** -1 for the player's own. */
	int32 RequestedAccountId = INDEX_NONE;
	FString OpenedFrom;

	void RemoveWidget();
};
