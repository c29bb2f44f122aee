#pragma once

#include "Menu/PG2BoxerMenu.h"
#include "PG2BoxerMenuDummy.generated.h"

/** Wears items for their pictures. */
UCLASS()
class APG2BoxerMenuDummy : public APG2BoxerMenu
{
	GENERATED_BODY()

public:
	APG2BoxerMenuDummy() { MenuBoxerType = EMenuBoxerType::EMBT_Still; }
};
