#include "Profile/PG2ProfileFixer.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"

bool UPG2ProfileFixer::ApplyPending(UPG2GameInstance& GameInstance)
{
	UPG2PlayerProfile* Profile = GameInstance.GetPlayerProfile();
	UPG2PlayerProfileManager* Purse = GameInstance.GetPlayerProfileManager();
	const bool bHasAny = PendingCoins > 0 || PendingGems > 0 || PendingVipPoints > 0;
	if (!bHasAny || !Purse || Profile->IsSavingBlocked())
		return false;
	Purse->AddCurrency(std::exchange(PendingCoins, 0), ECurrencyType::ECT_Coins, false, TEXT("Server"));
	Purse->AddCurrency(std::exchange(PendingGems, 0), ECurrencyType::ECT_Gems, false, TEXT("Server"));
	Profile->AddVipPoints(std::exchange(PendingVipPoints, 0));
	return Profile->Save(true, false);
}
