#pragma once

#include "UI/Widgets/EditableTextBox.h"
#include "UI/Widgets/UserWidget.h"
#include "TWTextField.generated.h"

class UButton;

DECLARE_DELEGATE_OneParam(FTWTextFieldClosed, const FString&);

/** Asks the player for a name, in front of everything else. */
UCLASS()
class UTWTextField : public UUserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UEditableTextBox* TextRef;
	UPROPERTY()
	UButton* OkRef;
	UPROPERTY()
	UButton* CancelRef;

	/** Whatever else the player taps. */
	bool bKeepsFocus = false;
	/** Not when the player cancelled. */
	FTWTextFieldClosed OnEntered;
	/** With every letter. */
	FTWTextFieldClosed OnTyped;

	static bool IsAcceptable(const FString& Text);
	/** Begins with this text, and gets what is typed from now on. */
	void Begin(const FString& Text);

protected:
	virtual void NativeOnInitialized() override;

private:
	/** The last text that was acceptable. */
	FString Accepted;

	UFUNCTION()
	void OnTextChanged(const FText& Text);
	UFUNCTION()
	void OnTextCommitted(const FText& Text, ETextCommit::Type Method);
	UFUNCTION()
	void OnOkClicked();
	UFUNCTION()
	void OnCancelClicked();
};
