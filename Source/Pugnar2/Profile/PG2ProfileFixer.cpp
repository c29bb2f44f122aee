#include "Profile/PG2ProfileFixer.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Store/PG2VipManager.h"

FKeyedRecord& UPG2ProfileFixer::GetPending() const
{
	return GameInstance->GetPlayerProfile()->GetNamedRecord(TEXT("ServerGrants"));
}

void UPG2ProfileFixer::Add(const TCHAR* Key, int32 Amount)
{
	if (Amount <= 0)
		return;
	const int64 Sum = static_cast<int64>(GetPending().GetInt(Key)) + Amount;
	GetPending().SetInt(Key, static_cast<int32>(FMath::Min<int64>(Sum, MAX_int32)));
	GameInstance->GetPlayerProfile()->Save();
}

bool UPG2ProfileFixer::ApplyPending()
{
	UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	UPG2PlayerProfileManager* Purse = GameInstance->GetPlayerProfileManager();
	if (!Purse || Profile->IsSavingBlocked() || GetPending().Text.IsEmpty())
		return false;
	const FKeyedRecord Granted = GetPending();
	GetPending().Clear();
	Purse->AddCurrency(Granted.GetInt(CoinsKey), ECurrencyType::ECT_Coins, false, TEXT("Server"));
	Purse->AddCurrency(Granted.GetInt(GemsKey), ECurrencyType::ECT_Gems, false, TEXT("Server"));
	UPG2VipManager::GivePoints(*GameInstance, Granted.GetInt(VipPointsKey));
	return Profile->Save(true, false);
}
