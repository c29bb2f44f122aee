#pragma once

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRhomboid.h"

/** For a button that stands at the edge of something: it covers its area, but not more. */
inline void KeepSlantsInside(UPG2ControlButtonRhomboid* Button)
{
	const float Slant = Button->Background->GetSlantWidth();
	Button->SetPositionX(Button->GetPosition().X + Slant);
	Button->SetSize({Button->GetSize().X - 2.0f * Slant, Button->GetSize().Y});
}
