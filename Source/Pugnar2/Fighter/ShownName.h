#pragma once

#include "Fighter/PG2FighterProfile.h"

/** The fighter's name on the screen. One that nobody has named yet is a rookie. */
inline FString GetShownName(const UPG2FighterProfile& Fighter)
{
	return Fighter.GetName().Equals(FFighterBasicInfo().Name) ? NSLOCTEXT("MAIN_MENU", "NEW_BOXER", "ROOKIE").ToString()
															  : Fighter.GetName();
}
