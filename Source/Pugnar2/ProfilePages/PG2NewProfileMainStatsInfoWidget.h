#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileMainStatsInfoWidget.generated.h"

class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
class UVerticalBox;

/** The most important statistics, and the way to all others. */
UCLASS()
class UPG2NewProfileMainStatsInfoWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* MainStatsTextBoxRef;
	UPROPERTY() UVerticalBox* StatLinesVerticalBoxRef;
	UPROPERTY() UPG2RhomboidButtonWidget* MoreStatisticsButtonRef;
	// clang-format on

	void Refresh();
	UFUNCTION()
	void MoreStatisticsButtonReleased();

protected:
	virtual void NativeOnInitialized() override;
};
