#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelCustomizationFilters.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlButtonToggle;
class UPG2CustomizationFilteringManager;

/** One switch for each filter of the list of clothes. */
UCLASS()
class UPG2PanelCustomizationFilters : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2CustomizationFilteringManager* FilteringManager;
	/** The list must be made anew. */
	FSimpleDelegate OnApplied;

	virtual void Build() override;
	virtual void OnShow() override;
	void ApplyStates();
	/** Gone while everything is as usual. */
	void UpdateResetButton();
	void ResetStates();

private:
	UPROPERTY()
	TArray<UPG2ControlButtonToggle*> Toggles;
	UPROPERTY()
	UPG2ControlButtonRhomboid* ResetButton;
};
