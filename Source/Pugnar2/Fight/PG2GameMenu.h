#pragma once

#include "Fight/PG2GameMode.h"
#include "PG2GameMenu.generated.h"

/** A level that is a menu. The HUD treats fingers as menus do. */
UCLASS()
class APG2GameMenu : public APG2GameMode
{
	GENERATED_BODY()
};
