#include "EventScreens/EventTime.h"

#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2TextBlock.h"

void ShowEventTime(UPG2ControlTimerWidget* Timer, int64 SecondsLeft)
{
	constexpr float LastHour = 3600.0f, PulseSpeed = 0.5f;
	if (!Timer || SecondsLeft <= 0)
		return;
	Timer->StartTimer(static_cast<float>(SecondsLeft));
	Timer->SetTimerParams(LastHour, FLinearColor::Red, true);
	Timer->SetPulseSpeed(PulseSpeed);
	// Red can't be read on these grounds.
	if (Timer->TextBlockRef)
		Timer->TextBlockRef->Font.OutlineSettings.OutlineColor = FLinearColor::White;
}
