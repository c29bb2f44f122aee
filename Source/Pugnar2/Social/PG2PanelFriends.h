#pragma once

#include "MenuHUD/PG2VisitedPanel.h"
#include "PG2PanelFriends.generated.h"

/** The screen of friends: the boxer, and beside him a widget with all the rest. */
UCLASS()
class UPG2PanelFriends : public UPG2VisitedPanel
{
	GENERATED_BODY()

public:
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void Destroy() override;
	virtual void OnProfileReplaced() override;
	virtual void OnProfileChanged() override;

private:
	void CloseWidget() const;
};
