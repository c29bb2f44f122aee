#include "EventScreens/EventTime.h"

#include "UMG/Common/PG2ControlTimerWidget.h"

void ShowEventTime(UPG2ControlTimerWidget* Timer, int64 SecondsLeft)
{
	constexpr float LastHour = 3600.0f;
	if (!Timer || SecondsLeft <= 0)
		return;
	Timer->StartTimer(static_cast<float>(SecondsLeft));
	Timer->SetTimerParams(LastHour, FLinearColor::Red, true);
}
