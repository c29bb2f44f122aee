#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2StarChampionshipNotificationWidget.generated.h"

class UPG2TextBlock;

/** Reminds the player of the tokens that he could spend in the star championship, and goes away by itself. */
UCLASS()
class UPG2StarChampionshipNotificationWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* MainSmallTextRef;
	UPROPERTY() UPG2Button* GoToStarChampButton;
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UWidgetAnimation* ShowSimpleNotificationAnimationRef;
	// clang-format on

	UFUNCTION()
	void StarChampButtonReleased();
	UFUNCTION()
	void CloseButtonReleased();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	FTimerHandle HideTimer;

	void HideNotification();
};
