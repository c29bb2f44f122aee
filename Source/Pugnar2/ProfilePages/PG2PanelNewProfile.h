#pragma once

#include "MenuHUD/PG2VisitedPanel.h"
#include "PG2PanelNewProfile.generated.h"

class APG2HUD;
class UPG2NewProfileBaseWidget;

/** A player's profile: the player's own, or that of somebody else. A widget shows it beside the boxer. */
UCLASS()
class UPG2PanelNewProfile : public UPG2VisitedPanel
{
	GENERATED_BODY()

public:
	/** Shows somebody's profile, wherever he was seen. False when there are no such pages. */
	static bool Open(const APG2HUD& HUD, int32 AccountId, const FString& From);
	/** Before the panel is shown; otherwise it shows the player's own. From tells where the player came from. */
	void SetProfile(int32 AccountId, const FString& From);

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileChanged() override;

private:
	UPROPERTY()
	UPG2NewProfileBaseWidget* NewProfileBaseWidget;
	/** -1 for the player's own. */
	int32 RequestedAccountId = INDEX_NONE;
	FString OpenedFrom;

	int32 GetAccountId() const;
	void RemoveWidget();
};
