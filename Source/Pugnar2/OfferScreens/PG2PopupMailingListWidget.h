#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupMailingListWidget.generated.h"

class UEditableTextBox;
class UPG2Button;
class UPG2ControlRewardWidget;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** Asks for an e-mail address, in exchange for a reward. */
UCLASS()
class UPG2PopupMailingListWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TitleTextBlockRef;
	UPROPERTY() UPG2TextBlock* DescriptionTextBlockRef;
	UPROPERTY() UPG2TextBlock* ErrorTextBlockRef;
	UPROPERTY() UPG2TextBlock* LegalNotesTextBlockRef;
	UPROPERTY() UPG2RhomboidButtonWidget* SendMailButton;
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UEditableTextBox* EmailInputTextRef;
	UPROPERTY() UPG2ControlRewardWidget* ControlRewardWidgetRef;
	// clang-format on

	/** For players who may be asked now; otherwise false. */
	static bool OpenIfDue(APG2HUD& HUD);
	/** Empty for a text that can't be an address. Blanks around it and doubled dots in its end are put right. */
	static FString NormalizeAddress(const FString& Text);
	virtual void OnCloseRequested() override { ClosePopup(TEXT("ExitBuy")); }

protected:
	virtual void NativeOnInitialized() override;

private:
	FString SignupReward;
	/** Nobody is told that he is wrong before he has finished. */
	bool bEmailChecked = false;

	void ClosePopup(const TCHAR* Decision);
	// clang-format off
	UFUNCTION() void CloseButtonReleased() { OnCloseRequested(); }
	UFUNCTION() void CheckEmailSpelling(const FText& Text);
	UFUNCTION() void OnSendMailButtonReleased();
	// clang-format on
};
