#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2VisitedPanel.generated.h"

/**
 * A screen that the top bar or a button opens from many others. It leads back to where the player opened it, however
 * many such screens he has visited since.
 */
UCLASS(Abstract)
class UPG2VisitedPanel : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void HandleBack() override;

protected:
	/** Otherwise the one before it is meant. */
	virtual bool LeadsBackTo(const UTWHUDObject& Panel) const { return true; }
};
