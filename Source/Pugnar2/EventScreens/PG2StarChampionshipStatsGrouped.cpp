#include "EventScreens/PG2StarChampionshipStatsGrouped.h"

#include "EventScreens/PG2StarChampionshipStatWidget.h"
#include "Fighter/PG2FighterTypes.h"

TArray<UPG2StarChampionshipStatWidget*> UPG2StarChampionshipStatsGrouped::GetStatWidgets() const
{
	return {StrengthRef, StaminaRef, SpeedRef, HealthRef};
}

void UPG2StarChampionshipStatsGrouped::Build(const int32 (&Stats)[4], bool bShowUpgrade) const
{
	int32 Stat = 0;
	for (UPG2StarChampionshipStatWidget* Widget : GetStatWidgets())
	{
		if (Widget)
			Widget->Setup(static_cast<EFighterStat>(Stat), Stats[Stat], bShowUpgrade);
		++Stat;
	}
}
