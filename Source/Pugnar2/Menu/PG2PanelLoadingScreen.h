#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelLoadingScreen.generated.h"

class UPG2ControlFillBar;
class UPG2ControlLoadingIndicator;
class UPG2LoadingScreenHintString;
class UTWHUDImage;
class UTWHUDTextBox;

/** Shown while a level or the menus load: a picture that grows slowly, how far the game has come, and a hint. */
UCLASS()
class UPG2PanelLoadingScreen : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	/** From 0 to 1. There is no bar at either end. */
	void SetProgress(float Progress);
	void SetLoadingText(const FText& Text, bool bShowIndicator);
	/** The picture begins anew, after a fight for instance. */
	static void ResetZoomClock() { ZoomClock = 0.0f; }

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	UTWHUDImage* Background;
	UPROPERTY()
	UTWHUDTextBox* LoadingTextBox;
	UPROPERTY()
	UPG2ControlLoadingIndicator* LoadingIndicator;
	UPROPERTY()
	UPG2ControlFillBar* ProgressBar;
	UPROPERTY()
	UTWHUDTextBox* PercentTextBox;
	UPROPERTY()
	UPG2LoadingScreenHintString* HintString;
	/** Who awaits the player in the live event, while there is one. */
	UPROPERTY()
	UTWHUDObject* LiveOpsInfo;
	bool bLiveOpsInfoPending = false;
	bool bZoomEnabled = true;
	/** Goes on from one loading screen to the next. */
	static inline float ZoomClock = 0.0f;

	void LoadBackground();
	void MakeTexts();
	void ShowLiveOpsInfo();
	void ApplyZoom();
};
