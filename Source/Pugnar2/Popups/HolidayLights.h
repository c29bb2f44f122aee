#pragma once

class UTWHUDObject;

namespace HolidayLights
{
/** A cable with bulbs from edge to edge, where the popup's layout has it. Only while the settings want a Christmas. */
void Hang(UTWHUDObject& Popup);
}
