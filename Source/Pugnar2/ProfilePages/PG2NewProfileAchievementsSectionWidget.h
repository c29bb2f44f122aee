#pragma once

#include "ProfilePages/PG2NewProfileListSectionWidget.h"
#include "PG2NewProfileAchievementsSectionWidget.generated.h"

/** How far the player has come with each of his aims. */
UCLASS()
class UPG2NewProfileAchievementsSectionWidget : public UPG2NewProfileListSectionWidget
{
	GENERATED_BODY()

protected:
	virtual const TCHAR* GetTitleKey() const override { return TEXT("ACHIEVEMENTS"); }
	virtual TArray<FPostFightStatistic> GetLines() const override;
};
