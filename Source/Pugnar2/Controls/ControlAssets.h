#pragma once

#include "CoreMinimal.h"

/** The pictures and fonts that the controls share. All are 0, for "none", as long as there is no HUD of the game. */
namespace ControlAssets
{
int32 FindImage(const TCHAR* ItemName);

/** Of most captions. */
int32 GetMenuFont();
int32 GetSecondMenuFont();
int32 GetSmallFont();
int32 GetRatingFont();

/** Pixels for each unit of the design. */
float GetScale();
}
