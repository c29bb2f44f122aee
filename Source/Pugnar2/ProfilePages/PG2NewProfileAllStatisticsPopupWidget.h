#pragma once

#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2NewProfileAllStatisticsPopupWidget.generated.h"

class UHorizontalBox;
class UVerticalBox;

/** All that the game has counted of the shown player. */
UCLASS()
class UPG2NewProfileAllStatisticsPopupWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* StyleStatsTextBoxRef;
	UPROPERTY() UPG2TextBlock* ActionStatsTextBoxRef;
	UPROPERTY() UPG2TextBlock* LastFightsTextBoxRef;
	UPROPERTY() UVerticalBox* StyleStatsVBoxRef;
	UPROPERTY() UVerticalBox* ActionStatsVBoxRef;
	UPROPERTY() UHorizontalBox* FightResultHBoxRef;
	// clang-format on

	static void Open(APG2HUD& HUD);

	virtual void OnProfileReplaced() override { Fill(); }

private:
	void Fill();
};
