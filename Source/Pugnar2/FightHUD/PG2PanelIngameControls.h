#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2PanelIngameControls.generated.h"

class APG2TutorialManager;
class UPG2ControlDodgeVirtualStick;
class UPG2ControlIngameButtonFillUp;
class UPG2ControlVirtualStick;
class UTWHUDButton;
class UTWHUDImage;

/** The fingers' way to block, dodge, clinch, and to use focus and special moves. Punches are gestures beside it. */
UCLASS()
class UPG2PanelIngameControls : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	UPG2ControlVirtualStick* BlockStick;
	UPROPERTY()
	UTWHUDImage* BlockFrame;
	UPROPERTY()
	UPG2ControlDodgeVirtualStick* DodgeStick;
	UPROPERTY()
	UPG2ControlIngameButtonFillUp* FocusButton;
	UPROPERTY()
	UPG2ControlIngameButtonFillUp* SpecialMoveButton;
	UPROPERTY()
	UTWHUDButton* ClinchButton;
	UPROPERTY()
	UTWHUDImage* ClinchIcon;
	/** Grows out of the button while it can be pressed. */
	UPROPERTY()
	UTWHUDImage* ClinchRing;

	float Clock = 0.0f;
	bool bParries = false;
	/** The dodge button is held, and nothing has come of it yet. */
	bool bDodgeWaits = false;

	void MakeBlockStick();
	void MakeDodgeStick();
	void DodgeInTime();
	void MakeButtons();
	void HoldBlock(bool bHeld);
	void ShowBlock(const APG2BoxerFight& Boxer, float DeltaSeconds);
	void ShowClinch(const APG2BoxerFight& Boxer);
	/** What the career hasn't opened yet; and a lesson, which may be null, may begin with fewer buttons. */
	void HideLocked(const APG2BoxerFight& Boxer, const APG2TutorialManager* Lesson);
	/** The guard can be moved to the sides. */
	void SetParries(bool bNewParries);
};
