#pragma once

#include "Profile/PG2EconomyEvent.h"

/** Something that statistics outside the game want to know, by its name. */
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnEventReport, const FString&, const FPG2EventParameters&);
