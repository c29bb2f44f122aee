#include "ProfilePages/PG2NewProfileAchievementsSectionWidget.h"

#include "Game/PG2GameInstance.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"

TArray<FPostFightStatistic> UPG2NewProfileAchievementsSectionWidget::GetLines() const
{
	return GetPG2GameInstance()->GetControllerProfileInfo()->GetAchievements();
}
