#include "Fight/PG2PlayerController.h"

#include "MenuHUD/PG2HUD.h"

APG2HUD* APG2PlayerController::GetGameHUD() const
{
	return Cast<APG2HUD>(GetHUD());
}

bool APG2PlayerController::InputTouch(int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force)
{
	APG2HUD* GameHUD = GetGameHUD();
	return GameHUD && GameHUD->HandleTouch(FingerIndex, Type, Location);
}

bool APG2PlayerController::InputKey(const FKey& Key, EInputEvent Event)
{
	APG2HUD* GameHUD = GetGameHUD();
	if (GameHUD && Key == EKeys::Android_Back && Event == IE_Pressed)
		return GameHUD->HandleBackButton();
	return Super::InputKey(Key, Event);
}
