#include "Events/EventRewards.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/PG2Utils.h"
#include "Store/PG2StoreUtils.h"

void GrantEventReward(
	const UPG2GameInstance& Game, const FString& Reward, const FString& Source, const FString& Detail, bool bWear)
{
	// Between two levels there is no menu that has one.
	UPG2PlayerProfileManager* Purse = Game.GetPlayerProfileManager();
	if (!Purse)
		Purse = UPG2PlayerProfileManager::Create(GetTransientPackage(), Game.GetPlayerProfile());
	PG2StoreUtils::GrantReward(*Purse, Reward, Source, {.Detail = Detail, .bWear = bWear});
}

FString ChooseReward(const UPG2GameInstance& Game, const FString& Alternatives)
{
	const TArray<FString> Rewards = PG2Utils::SplitString(Alternatives, TEXT("/"), true, true);
	if (Rewards.Num() < 2)
		return Alternatives;
	const UPG2FighterProfile* Fighter = Game.GetPlayerProfile()->GetCurrentFighter();
	const FString* Chosen = Rewards.FindByPredicate(
		[&](const FString& Reward)
		{
			FString Kind, UID;
			const bool bItem = Reward.Split(TEXT(" "), &Kind, &UID) && Kind == TEXT("Item");
			const FCustomizable* Item = bItem ? Game.GetControllerItems()->FindItem(UID) : nullptr;
			return !Item || !Fighter->HasItem(Item->Category, UID);
		});
	return Chosen ? *Chosen : TEXT("Diamonds 10");
}
