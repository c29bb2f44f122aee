#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipStatsGrouped.generated.h"

class UPG2StarChampionshipStatWidget;

/** The four statistics of a boxer in the star championship. */
UCLASS()
class UPG2StarChampionshipStatsGrouped : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2StarChampionshipStatWidget* StrengthRef;
	UPROPERTY() UPG2StarChampionshipStatWidget* StaminaRef;
	UPROPERTY() UPG2StarChampionshipStatWidget* SpeedRef;
	UPROPERTY() UPG2StarChampionshipStatWidget* HealthRef;
	// clang-format on

	/** In the order of the statistics. */
	TArray<UPG2StarChampionshipStatWidget*> GetStatWidgets() const;
	/** By EFighterStat. */
	void Build(const int32 (&Stats)[4], bool bShowUpgrade) const;
};
