#pragma once

#include "Career/PG2CareerSettings.h"

class UPG2GameInstance;
class UPG2PlayerProfile;

/** Another player's boxer as an opponent: as he has been trained and dressed, and with the mind of his player. */
FEventOpponent MakeGhostOpponent(const UPG2GameInstance& Game, const UPG2PlayerProfile& Profile);
