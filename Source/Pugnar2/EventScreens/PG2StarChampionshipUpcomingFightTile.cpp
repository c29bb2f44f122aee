#include "EventScreens/PG2StarChampionshipUpcomingFightTile.h"

#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Events/ServerTime.h"
#include "Game/PG2GameInstance.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2StarChampionshipUpcomingFightTile::StartCountdown()
{
	const UPG2ControllerStarChampionshipMaster& Master = *GetPG2GameInstance()->GetControllerStarChampionshipMaster();
	const bool bFirstDay = GetPG2GameInstance()->GetControllerStarChampionshipOpenClass()->GetCurrentDayIndex() == 0;
	SetText(TitleTextBlock, GetText(TEXT("STAR_CHAMPIONSHIP"), bFirstDay ? TEXT("FIRST_FIGHT") : TEXT("NEXT_FIGHT")));
	if (!TimeTextBlockRef)
		return;
	const int64 Now = ServerTime::GetNow();
	// On the day of joining there are no fights.
	const int32 Seconds = bFirstDay ? UPG2ControllerStarChampionshipMaster::GetSecondsToNextDay(Now)
									: FMath::Max(Master.GetSecondsToNextFight(Now), 1);
	TimeTextBlockRef->StartTimer(static_cast<float>(Seconds));
	TimeTextBlockRef->OnTimerFinished.RemoveAll(this);
	TimeTextBlockRef->OnTimerFinished.AddWeakLambda(this, [this] { OnFightDue.ExecuteIfBound(); });
}
