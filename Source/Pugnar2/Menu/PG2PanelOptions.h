#pragma once

#include "MenuHUD/PG2VisitedPanel.h"
#include "World/TimerManager.h"
#include "PG2PanelOptions.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlButtonToggle;
class UPG2ControlSlider;
class UTWHUDButton;
class UTWHUDTextBox;

/** Sound, blood, details and controls, and the way to what isn't played. */
UCLASS()
class UPG2PanelOptions : public UPG2VisitedPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnProfileReplaced() override;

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
	/** The player may change his mind about the use of his data. */
	UPROPERTY()
	UPG2ControlButtonRhomboid* PrivacyButton;
	UPROPERTY()
	UPG2ControlButtonRhomboid* DiscordButton;
	FTimerHandle RestoreTimer;
	bool bControlsUnlocked = true;
	/** Of the rightmost button. */
	FVector2D ButtonPlace, ButtonSize;
	float BackButtonEnd = 0.0f;
	/** Signs the player in or out where the device can do that; null elsewhere. */
	UPROPERTY()
	UPG2ControlButtonRhomboid* AppleButton;
	/** For who is known to the platform's game service. */
	UPROPERTY()
	UPG2ControlButtonRhomboid* AchievementsButton;
	/** At the lower edge, from the right. Not all of them are there at once. */
	UPROPERTY()
	TArray<UPG2ControlButtonRhomboid*> BottomButtons;

	UTWHUDButton* MakeTile(const TCHAR* Area, const TCHAR* TextArea, const FString& Text);
	void MakeGround(UTWHUDButton* Tile);
	/** With a sign of what it does. */
	UTWHUDButton* MakeAction(const TCHAR* Area, const TCHAR* TextArea, const FString& Text, const TCHAR* Icon,
		const TFunction<void()>& Action);
	UPG2ControlButtonRhomboid* MakeButton(
		const FString& Text, const FLinearColor& Color, const TFunction<void()>& Action);
	void ArrangeButtons();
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
	void MakeAchievementsButton();
	/** What the buttons for accounts say. */
	void RefreshAccounts();
	void Report(const TCHAR* Event) const;
	void ReportChange(const TCHAR* Option) const;
	void SaveProfile();
};
