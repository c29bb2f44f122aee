#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelFriends.generated.h"

/** The screen of friends: the boxer, and beside him a widget with all the rest. */
UCLASS()
class UPG2PanelFriends : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void Destroy() override;
	/** To where the player came from. */
	virtual void HandleBack() override;

private:
	UPROPERTY()
	UTWHUDObject* PreviousPanel;

	void CloseWidget() const;
};
