#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2RhomboidYesNoButtonsWidget.generated.h"

class UPG2Button;
class UPG2Image;
class UPG2TextBlock;

/** The two answers to a question. */
UCLASS()
class UPG2RhomboidYesNoButtonsWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* LeftButtonRef;
	UPROPERTY() UPG2Button* RightButtonRef;
	UPROPERTY() UPG2TextBlock* LeftButtonTextRef;
	UPROPERTY() UPG2TextBlock* RightButtonTextRef;
	UPROPERTY() UPG2Image* LeftButtonPictogramImageRef;
	UPROPERTY() UPG2Image* RightButtonPictogramImageRef;
	UPROPERTY() UPG2Image* LeftButtonFaceRef;
	UPROPERTY() UPG2Image* RightButtonFaceRef;
	// clang-format on

	UPROPERTY(EditAnywhere)
	bool bShowPictograms = false;

	/** "Yes" destroys something, so "no" is the friendly answer. */
	void WarnOfYes();

protected:
	virtual void NativeOnInitialized() override;
};
