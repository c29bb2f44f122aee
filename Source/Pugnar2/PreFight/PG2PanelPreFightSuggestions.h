#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelPreFightSuggestions.generated.h"

class UPG2ControlSuggestion;

/** Up to three pieces of advice on the way to a fight. The player can take them, or go on. */
UCLASS()
class UPG2PanelPreFightSuggestions : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	/** Is this player far enough for advice, and is there any? Then the panel shows it. */
	bool Prepare();
	void GoToFight();

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void HandleBack() override;
	/** Neither the fight nor the advice may be what he needs now. */
	virtual void OnProfileReplaced() override { HandleBack(); }

private:
	UPROPERTY()
	TArray<UPG2ControlSuggestion*> Suggestions;
};
