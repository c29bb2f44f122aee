#include "ProfilePages/PG2NewProfileTrophiesSectionWidget.h"

#include "Game/PG2GameInstance.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"

TArray<FPostFightStatistic> UPG2NewProfileTrophiesSectionWidget::GetLines() const
{
	return GetPG2GameInstance()->GetControllerProfileInfo()->GetTrophies();
}
