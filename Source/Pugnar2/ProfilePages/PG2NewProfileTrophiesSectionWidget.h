#pragma once

#include "ProfilePages/PG2NewProfileListSectionWidget.h"
#include "PG2NewProfileTrophiesSectionWidget.generated.h"

/** What the shown player has won. */
UCLASS()
class UPG2NewProfileTrophiesSectionWidget : public UPG2NewProfileListSectionWidget
{
	GENERATED_BODY()

protected:
	virtual const TCHAR* GetTitleKey() const override { return TEXT("TROPHIES"); }
	virtual TArray<FPostFightStatistic> GetLines() const override;
};
