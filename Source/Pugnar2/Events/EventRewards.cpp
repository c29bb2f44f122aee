#include "Events/EventRewards.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Store/PG2StoreUtils.h"

void GrantEventReward(const UPG2GameInstance& Game, const FString& Reward, const FString& Source)
{
	// Between two levels there is no menu that has one.
	UPG2PlayerProfileManager* Purse = Game.GetPlayerProfileManager();
	if (!Purse)
		Purse = UPG2PlayerProfileManager::Create(GetTransientPackage(), Game.GetPlayerProfile());
	PG2StoreUtils::GrantReward(*Purse, Reward, Source);
}
