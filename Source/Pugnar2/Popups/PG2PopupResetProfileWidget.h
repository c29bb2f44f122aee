#pragma once

#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2PopupResetProfileWidget.generated.h"

class UPG2ControlPlayerAvatarWidget;
class UPG2Image;
class UPG2RhomboidButtonWidget;
class UPG2RhomboidYesNoButtonsWidget;
class UWidgetSwitcher;

/** Gives up everything that the player has, and asks twice before. Afterwards the game can only be closed. */
UCLASS()
class UPG2PopupResetProfileWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	/** The first question, the last one, and what is left after that. */
	UPROPERTY() UWidgetSwitcher* ChangeTypeSwitcher;
	UPROPERTY() UPG2TextBlock* InfoTopTextRef;
	UPROPERTY() UPG2TextBlock* InfoBottomTextRef;
	UPROPERTY() UPG2TextBlock* ProfileNameTextRef;
	UPROPERTY() UPG2TextBlock* ProfileLevelTextRef;
	UPROPERTY() UPG2TextBlock* ProfileFightsTextRef;
	UPROPERTY() UPG2TextBlock* ProfileSCTextRef;
	UPROPERTY() UPG2TextBlock* ProfileHCTextRef;
	UPROPERTY() UPG2ControlPlayerAvatarWidget* ProfileAvatar;
	/** Around what the player would lose, and behind it. Both turn red for the last question. */
	UPROPERTY() UPG2Image* ProfileFrameImageRef;
	UPROPERTY() UPG2Image* ProfileFrameInsideImageRef;
	UPROPERTY() UPG2RhomboidYesNoButtonsWidget* FirstConfirmationButtonSetRef;
	UPROPERTY() UPG2RhomboidYesNoButtonsWidget* FinalConfirmationButtonSetRef;
	UPROPERTY() UPG2RhomboidButtonWidget* CloseGameButtonRef;
	UPROPERTY(EditAnywhere) FLinearColor FrameColorBase{0.811f, 0.592f, 0.204f, 1.0f};
	UPROPERTY(EditAnywhere) FLinearColor FrameColorAlert{0.719f, 0.005f, 0.001f, 1.0f};
	UPROPERTY(EditAnywhere) FLinearColor FrameInsideColorBase{0.102f, 0.153f, 0.267f, 1.0f};
	UPROPERTY(EditAnywhere) FLinearColor FrameInsideColorAlert{0.31f, 0.03f, 0.04f, 1.0f};
	// clang-format on

	static void Open(APG2HUD& HUD);
	virtual void OnCloseRequested() override;

protected:
	virtual void NativeOnInitialized() override;

private:
	bool bReset = false;

	void BindButtons();
	void ShowProfile();
	void ShowQuestion(bool bFinal);
	// clang-format off
	UFUNCTION() void FirstConfirmationButtonReleased() { ShowQuestion(true); }
	UFUNCTION() void FirstCancelButtonReleased() { OnCloseRequested(); }
	UFUNCTION() void SecondConfirmationButtonReleased();
	UFUNCTION() void SecondCancelButtonReleased() { ShowQuestion(false); }
	UFUNCTION() void CloseGameButtonReleased();
	// clang-format on
};
