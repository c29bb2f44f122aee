#pragma once

#include "EventScreens/PG2StarChampionshipListPopup.h"
#include "PG2StarChampionshipFightsRecordList.generated.h"

/** The fights of the round. */
UCLASS()
class UPG2StarChampionshipFightsRecordList : public UPG2StarChampionshipListPopup
{
	GENERATED_BODY()

public:
	static inline const TCHAR* const ReportName = TEXT("popup_starChampionshipFightsRecords");
	static void Open(APG2HUD& HUD);

protected:
	virtual void FillEntries() override;
	virtual const TCHAR* GetReportName() const override { return ReportName; }
};
