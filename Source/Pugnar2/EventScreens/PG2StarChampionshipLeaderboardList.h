#pragma once

#include "EventScreens/PG2StarChampionshipListPopup.h"
#include "PG2StarChampionshipLeaderboardList.generated.h"

/** The standings of the star championship. There may be a thousand lines; more are made as the player comes to them. */
UCLASS()
class UPG2StarChampionshipLeaderboardList : public UPG2StarChampionshipListPopup
{
	GENERATED_BODY()

public:
	static inline const TCHAR* const ReportName = TEXT("popup_starChampionshipLeaderboard");
	static void Open(APG2HUD& HUD);

	UFUNCTION()
	void OnUserScrolled(float Value);

protected:
	virtual void FillEntries() override;
	virtual const TCHAR* GetReportName() const override { return ReportName; }

private:
	static constexpr int32 PageSize = 12;

	void ShowEntries(int32 First, int32 Count);
};
