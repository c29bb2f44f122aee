#pragma once

#include "HUD/TWHUDButton.h"
#include "PG2RopeHalf.generated.h"

/** One half of the screen while the player jumps the rope. */
UCLASS()
class UPG2RopeHalf : public UTWHUDButton
{
	GENERATED_BODY()

public:
	/** By the mouse, which can't touch both halves at once. */
	bool bClicked = false;

	virtual void OnTouchBegan(const FFocusHandle& Touch) override;
};
