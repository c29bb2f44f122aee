#pragma once

#include "Menu/PG2BoxerMenu.h"
#include "PG2BoxerMenuOpponent.generated.h"

/** Whom the player is about to fight, beside the player's own fighter. */
UCLASS()
class APG2BoxerMenuOpponent : public APG2BoxerMenu
{
	GENERATED_BODY()

public:
	APG2BoxerMenuOpponent() { MenuBoxerType = EMenuBoxerType::EMBT_Opponent; }
};
