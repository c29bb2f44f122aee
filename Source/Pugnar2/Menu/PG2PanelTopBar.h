#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2PanelTopBar.generated.h"

class UPG2ControlFillBar;
class UPG2ControlPlayerAvatar;
class UPG2PlayerProfile;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;

/** The top bar made of HUD objects, for menus without the widget: who the player is and what he can spend. */
UCLASS()
class UPG2PanelTopBar : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2PanelTopBar* Create(UTWHUDObject* Parent) { return Make<UPG2PanelTopBar>(Parent); }
	void Init(UTWHUDObject* NewParent);

	virtual void OnShow() override;
	virtual void Tick(float DeltaSeconds) override;

private:
	struct FEntry;

	// clang-format off
	UPROPERTY() UPG2ControlPlayerAvatar* Avatar;
	UPROPERTY() UTWHUDTextBox* NameText;
	UPROPERTY() UTWHUDTextBox* RecordText;
	UPROPERTY() UTWHUDTextBox* LevelText;
	UPROPERTY() UPG2ControlFillBar* ExperienceBar;
	UPROPERTY() UTWHUDTextBox* ConditionText;
	UPROPERTY() UTWHUDImage* InfinityIcon;
	UPROPERTY() UTWHUDTextBox* CoinsText;
	UPROPERTY() UTWHUDTextBox* DiamondsText;
	// clang-format on

	UPG2PlayerProfile* GetPlayerProfile() const;
	void MakeBackground();
	UTWHUDButton* MakeButton(const FEntry& Entry);
	UTWHUDTextBox* MakeText(UTWHUDButton* Button, const TCHAR* Area, int32 Font);
	/** Stands before the button's icon. */
	UTWHUDTextBox* MakeAmount(const FEntry& Entry, const TCHAR* Area);
	void ShowBalances(UPG2PlayerProfile& Profile);
};
