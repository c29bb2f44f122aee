#pragma once

#include "UI/Widgets/UserWidget.h"
#include "TWTextField.generated.h"

class UButton;
class UEditableTextBox;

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

	/** Characters; what would be longer isn't taken at all. */
	int32 MaxLength = 15;
	/** Not when the player cancelled. */
	FTWTextFieldClosed OnEntered;

	static bool IsAcceptable(const FString& Text, int32 MaxLength);

protected:
	virtual void NativeOnInitialized() override;

private:
	/** The last text that was acceptable. */
	FString Accepted;

	UFUNCTION()
	void OnTextChanged(const FText& Text);
	UFUNCTION()
	void OnOkClicked();
	UFUNCTION()
	void OnCancelClicked();
};
