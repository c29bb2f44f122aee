#include "Debug/PG2HUDPlayerController.h"

#include "HUD/TWHUD.h"

bool APG2HUDPlayerController::InputTouch(
	int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force)
{
	ATWHUD* CurrentHUD = Cast<ATWHUD>(GetHUD());
	return CurrentHUD && CurrentHUD->HandleTouch(FingerIndex, Type, Location);
}
