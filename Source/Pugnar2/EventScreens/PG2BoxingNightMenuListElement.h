#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BoxingNightMenuListElement.generated.h"

class UPG2Image;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** The card of one boxing night. The list fills it. */
UCLASS()
class UPG2BoxingNightMenuListElement : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2RhomboidButtonWidget* ButtonPlayRef;
	UPROPERTY() UPG2Image* ImageBGbarRef;
	UPROPERTY() UPG2Image* ImageBeltRef;
	UPROPERTY() UPG2Image* ImageContinentRef;
	UPROPERTY() UPG2TextBlock* TextNameRef;
	UPROPERTY() UPG2TextBlock* TextPercentRef;
	UPROPERTY() UPG2TextBlock* TextAllStatsRef;
	UPROPERTY() UWidget* CanvasBlockedRef;
	UPROPERTY() UPG2TextBlock* TextBlockedRef;
	UPROPERTY() UPG2TextBlock* TextBlockedPreviousRef;
	UPROPERTY() UWidget* CanvasPlayRef;
	UPROPERTY() UPG2TextBlock* TextPlayRef;
	UPROPERTY() UWidget* CanvasWonRef;
	UPROPERTY() UPG2TextBlock* TextWonRef;
	UPROPERTY() UPG2TextBlock* TextOwnedRef;
	// clang-format on

	FSimpleDelegate OnPlay;

	UFUNCTION()
	void ButtonPlayClicked() { OnPlay.ExecuteIfBound(); }

protected:
	virtual void NativeOnInitialized() override;
};
