#include "EventScreens/PG2StarChampionshipUpcomingFightTile.h"

#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Game/PG2GameInstance.h"
#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

int64 UPG2StarChampionshipUpcomingFightTile::GetSecondsLeft(const TCHAR*& OutCaption) const
{
	const UPG2ControllerStarChampionshipMaster& Master = *GetPG2GameInstance()->GetControllerStarChampionshipMaster();
	const UPG2ControllerStarChampionship& Open = *GetPG2GameInstance()->GetControllerStarChampionshipOpenClass();
	const int64 Now = ServerTime::GetNow();
	OutCaption = TEXT("NEXT_FIGHT");
	if (Open.AreAllRoundsFought())
	{
		OutCaption = TEXT("NEXT_CHAMPIONSHIP");
		return Open.GetEndTime() - Now;
	}
	if (Open.GetCurrentDayIndex() > 0)
		return Master.GetSecondsToNextFight(Now);
	// On the day of joining there are no fights.
	OutCaption = TEXT("FIRST_FIGHT");
	return Master.GetFightSlotSeconds() + UPG2ControllerStarChampionshipMaster::GetSecondsToNextDay(Now);
}

void UPG2StarChampionshipUpcomingFightTile::StartCountdown()
{
	const TCHAR* Caption = nullptr;
	const int64 Seconds = FMath::Max<int64>(GetSecondsLeft(Caption), 1);
	SetText(TitleTextBlock, GetText(TEXT("STAR_CHAMPIONSHIP"), Caption));
	if (!TimeTextBlockRef)
		return;
	TimeTextBlockRef->StartTimer(static_cast<float>(Seconds), true, true);
	TimeTextBlockRef->SetSeparator(TEXT(":"));
	TimeTextBlockRef->SetTimerText(PG2Utils::FormatTimeSpan(true, false, TEXT(":"), static_cast<float>(Seconds)));
	TimeTextBlockRef->OnTimerFinished.RemoveAll(this);
	TimeTextBlockRef->OnTimerFinished.AddWeakLambda(this, [this] { OnFightDue.ExecuteIfBound(); });
}
