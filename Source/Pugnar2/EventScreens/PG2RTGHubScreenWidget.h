#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2RTGHubScreenWidget.generated.h"

class UPG2ControlTimerWidget;
class UPG2RTGBoxerWidget;
class UPG2RTGRectInfoWidget;
class UPG2RTGRewardsWidget;

/** How far the player has come on the road to glory, and what he gets for it. */
UCLASS()
class UPG2RTGHubScreenWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2RTGBoxerWidget* BoxerLeft;
	UPROPERTY() UPG2RTGBoxerWidget* BoxerRight;
	UPROPERTY() UPG2RTGRewardsWidget* RewardsWidget;
	UPROPERTY() UPG2RTGRectInfoWidget* StageInfoRectWidget;
	UPROPERTY() UPG2RTGRectInfoWidget* DifficultyInfoRectWidget;
	UPROPERTY() UPG2ControlTimerWidget* RoundTimer;
	// clang-format on

	UFUNCTION()
	void Refresh();

protected:
	virtual void NativeOnInitialized() override;
};
