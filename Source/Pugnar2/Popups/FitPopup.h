#pragma once

#include "CoreMinimal.h"

class UPG2Popup;

/**
 * For a popup that is open while the screen changes its size: it keeps its arrangement, as large as there is room for
 * it, in the middle of the screen. What reached from edge to edge still does.
 */
void FitPopup(UPG2Popup& Popup, const FVector2D& OldScreen, const FVector2D& NewScreen);
