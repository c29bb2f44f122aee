/*
 * Notes which kind of touch begins before the base class handles it, so that OnPressed handlers
 * already find bClicked up to date.
 */
#include "Gym/PG2RopeHalf.h"

#include "HUD/TWHUDTouch.h"

void UPG2RopeHalf::OnTouchBegan(const FFocusHandle& Touch)
{
	constexpr int32 MouseIndex = 0;
	bClicked = Touch.TouchIndex == MouseIndex;
	Super::OnTouchBegan(Touch);
}
