#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelOptions.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlButtonToggle;
class UPG2ControlSlider;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;

/** Sound, blood, details and controls, and the way to what isn't played. */
UCLASS()
class UPG2PanelOptions : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	/** To where the player came from. */
	virtual void HandleBack() override;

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
	UTWHUDImage* ControlsLock;
	UPROPERTY()
	UTWHUDButton* ResetButton;
	UPROPERTY()
	UTWHUDButton* DiscordButton;
	UPROPERTY()
	UTWHUDObject* ReturnPanel;
	bool bControlsUnlocked = true;
	/** Signs the player in or out where the device can do that; null elsewhere. */
	UPROPERTY()
	UPG2ControlButtonRhomboid* AppleButton;

	UTWHUDButton* MakeTile(const TCHAR* Area, const TCHAR* TextArea, const FString& Text);
	/** With a sign of what it does. */
	void MakeAction(const TCHAR* Area, const TCHAR* TextArea, const FString& Text, const TCHAR* Icon, const TFunction<void()>& Action);
	UPG2ControlButtonRhomboid* MakeButton(
		const TCHAR* Area, const FString& Text, const FLinearColor& Color, const TFunction<void()>& Action);
	void MakeLinks();
	void MakeLastTile();
	void MakeAccountButtons();
	UPG2ControlSlider* MakeSlider(UTWHUDButton* Tile, const TCHAR* Area);
	UPG2ControlButtonToggle* MakeToggle(UTWHUDButton* Tile, const TCHAR* Area);

	void OnVolumeChanged(UPG2ControlSlider* Slider, float Volume, float Unused);
	void OnBloodSwitched(UPG2ControlButtonToggle* Toggle);
	void OnDetailsSwitched(UPG2ControlButtonToggle* Toggle);
	void OnControlsPressed(UTWHUDButton* Button);
	void ShowControls();
	void RestorePurchases();
	void OpenSupport();
	void ShowDiscord();
	void MakeAppleButton();
	void RefreshAppleButton();
	void SaveProfile();
};
