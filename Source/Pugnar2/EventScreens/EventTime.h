#pragma once

#include "Core/CoreTypes.h"

class UPG2ControlTimerWidget;

/** Counts down to the end of an event. The last hour is red, and pulses. Nothing happens without a widget. */
void ShowEventTime(UPG2ControlTimerWidget* Timer, int64 SecondsLeft);
