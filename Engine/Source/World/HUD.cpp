#include "World/HUD.h"

#include "World/PlayerController.h"

AHUD::AHUD()
{
	PrimaryActorTick.TickGroup = TG_HUD;
	PrimaryActorTick.bTickEvenWhenPaused = true;
}

APlayerController* AHUD::GetOwningPlayerController() const
{
	return Cast<APlayerController>(GetOwner());
}

void AHUD::PostRender(UCanvas* InCanvas)
{
	if (!bShowHUD)
		return;
	Canvas = InCanvas;
	DrawHUD();
	Canvas = nullptr;
}
