#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupConditionWidget.generated.h"

class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** The boxer has grown: from now on he has more condition. */
UCLASS()
class UPG2PopupConditionWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* HeaderTextRef;
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	UPROPERTY() UPG2TextBlock* ProgressTextRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ThanksButtonRef;
	// clang-format on

	/** With the next screen that has time for it. */
	static void Announce(APG2HUD& HUD);

	UFUNCTION()
	void ThanksButtonReleased();
	virtual void OnCloseRequested() override { ThanksButtonReleased(); }

protected:
	virtual void NativeConstruct() override;
};
