#pragma once

#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2RTGJoinPopupWidget.generated.h"

class UPG2ControlTimerWidget;
class UPG2RTGBoxerWidget;
class UPG2RhomboidButtonWidget;

/** Invites the player to the road to glory. */
UCLASS()
class UPG2RTGJoinPopupWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2ControlTimerWidget* RoundTimer;
	UPROPERTY() UPG2RhomboidButtonWidget* JoinButton;
	UPROPERTY() UPG2RTGBoxerWidget* BoxerLeft;
	UPROPERTY() UPG2RTGBoxerWidget* BoxerRight;
	// clang-format on

	static void Open(APG2HUD& HUD);
	UFUNCTION()
	void OnJoinButtonPressed();

protected:
	virtual void NativeOnInitialized() override;
};
