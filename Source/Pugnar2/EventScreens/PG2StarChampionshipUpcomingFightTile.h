#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipUpcomingFightTile.generated.h"

class UPG2ControlTimerWidget;
class UPG2TextBlock;

/** Counts down to the next fight of the star championship, or to the next championship when there will be none. */
UCLASS()
class UPG2StarChampionshipUpcomingFightTile : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* TitleTextBlock;
	UPROPERTY()
	UPG2ControlTimerWidget* TimeTextBlockRef;

	/** The fight takes place now. */
	FSimpleDelegate OnFightDue;

	void StartCountdown();

private:
	/** The caption for it comes along. */
	int64 GetSecondsLeft(const TCHAR*& OutCaption) const;
};
