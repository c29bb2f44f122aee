#include "Profile/PlayerPurse.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"

UPG2PlayerProfileManager& GetPlayerPurse(const UPG2GameInstance& Game)
{
	UPG2PlayerProfileManager* Purse = Game.GetPlayerProfileManager();
	return Purse ? *Purse : *UPG2PlayerProfileManager::Create(GetTransientPackage(), Game.GetPlayerProfile());
}
