/*
 * Declares a button widget whose caption and background are set through its two methods, while
 * ButtonRef is open for others to use directly.
 */
#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2RhomboidButtonWidget.generated.h"

class UImage;
class UPG2Button;
class UPG2TextBlock;

/** The slanted button with a caption. */
UCLASS()
class UPG2RhomboidButtonWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Button* ButtonRef;
	UPROPERTY()
	UPG2TextBlock* TextRef;
	UPROPERTY()
	UImage* BackgroundImageRef;

	void SetButtonText(const FString& Text);
	void SetButtonColor(const FLinearColor& Color);
};
