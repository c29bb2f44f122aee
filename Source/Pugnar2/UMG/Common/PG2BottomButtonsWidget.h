#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BottomButtonsWidget.generated.h"

class UPG2TextBlock;

UENUM(BlueprintType)
enum EBottomButtonElement : uint8
{
	BBEButton_Left,
	BBEButton_Right,
	BBEText_Center
};

DECLARE_DELEGATE_OneParam(FPG2BottomButtonClicked, EBottomButtonElement);

/** The way back and the way on, at the lower corners of a screen. All is hidden until the screen wants it. */
UCLASS()
class UPG2BottomButtonsWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* ButtonLeftRef;
	UPROPERTY() UPG2Button* ButtonRightRef;
	UPROPERTY() UWidget* CanvasLeftRef;
	UPROPERTY() UWidget* CanvasRightRef;
	UPROPERTY() UWidget* CanvasCenterRef;
	UPROPERTY() UPG2TextBlock* TextLeftRef;
	UPROPERTY() UPG2TextBlock* TextRightRef;
	UPROPERTY() UPG2TextBlock* TextCenterRef;
	UPROPERTY() UWidgetAnimation* ShineAnimationRef;
	// clang-format on

	FPG2BottomButtonClicked OnButtonClicked;

	void SetElementText(EBottomButtonElement Element, const FString& Text);
	void SetElementVisible(EBottomButtonElement Element, bool bVisible);
	/** Now and then a light runs over the way on. */
	void StartShining() { PlayAnimation(ShineAnimationRef, 0.0f, 0); }

	UFUNCTION()
	void ButtonLeftClicked() { OnButtonClicked.ExecuteIfBound(BBEButton_Left); }
	UFUNCTION()
	void ButtonRightClicked() { OnButtonClicked.ExecuteIfBound(BBEButton_Right); }

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;
};
