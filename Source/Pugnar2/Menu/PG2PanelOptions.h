#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelOptions.generated.h"

class UPG2ControlButtonToggle;
class UPG2ControlSlider;
class UTWHUDButton;
class UTWHUDTextBox;

/** Sound, blood, details and controls, and the way to what isn't played. */
UCLASS()
class UPG2PanelOptions : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;

private:
	UPROPERTY()
	UPG2ControlSlider* EffectsSlider;
	UPROPERTY()
	UPG2ControlSlider* MusicSlider;
	UPROPERTY()
	UPG2ControlButtonToggle* BloodToggle;
	UPROPERTY()
	UPG2ControlButtonToggle* DetailsToggle;
	UPROPERTY()
	UTWHUDTextBox* ControlsText;
	UPROPERTY()
	UTWHUDButton* ResetButton;

	UTWHUDButton* MakeTile(const TCHAR* Area, const TCHAR* TextArea, const TCHAR* TextKey);
	/** Leads to a panel, or says that it doesn't yet. */
	void MakeLink(const TCHAR* Area, const TCHAR* TextArea, const TCHAR* TextKey, const TCHAR* MenuName);
	UPG2ControlSlider* MakeSlider(UTWHUDButton* Tile, const TCHAR* Area);
	UPG2ControlButtonToggle* MakeToggle(UTWHUDButton* Tile, const TCHAR* Area);

	void OnVolumeChanged(UPG2ControlSlider* Slider, float Volume, float Unused);
	void OnBloodSwitched(UPG2ControlButtonToggle* Toggle);
	void OnDetailsSwitched(UPG2ControlButtonToggle* Toggle);
	void OnControlsPressed(UTWHUDButton* Button);
	void ShowControls();
	void SaveProfile();
};
