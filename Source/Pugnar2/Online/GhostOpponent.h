#pragma once

#include "Career/PG2CareerSettings.h"

class UPG2ControllerItems;
class UPG2FighterProfile;
class UPG2GameInstance;
class UPG2PlayerProfile;

/** Another player's boxer as an opponent: as he has been trained and dressed, and with the mind of his player. */
FEventOpponent MakeGhostOpponent(const UPG2GameInstance& Game, const UPG2PlayerProfile& Profile);

/** Clothes made after a film are only seen on who has bought them: another player's boxer wears others. */
void ReplaceTieInItems(const UPG2ControllerItems& Items, UPG2FighterProfile& Fighter);
