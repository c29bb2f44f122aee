#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelRoadToGlory.generated.h"

/** The road to glory. A widget over the whole screen shows all of it. */
UCLASS()
class UPG2PanelRoadToGlory : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override;
	virtual void OnProfileChanged() override;
};
