#pragma once

class UPG2GameInstance;
class UPG2PlayerProfileManager;

/** Through which the player is given something, wherever he is: between two levels, no menu has one. */
UPG2PlayerProfileManager& GetPlayerPurse(const UPG2GameInstance& Game);
