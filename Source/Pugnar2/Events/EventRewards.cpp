#include "Events/EventRewards.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/PG2Utils.h"
#include "Store/PG2StoreUtils.h"

/** Only things can be: whatever is counted is welcome again. */
static bool IsOwned(const UPG2FighterProfile& Fighter, const UPG2ControllerItems& Items, const FString& Reward)
{
	const FString UID = PG2StoreUtils::GetRewardItem(Reward);
	const auto HasItem = [&Fighter](const FCustomizable* Item)
	{ return Item && Fighter.HasItem(Item->Category, Item->ItemUID); };
	switch (PG2StoreUtils::ParseRewardType(Reward))
	{
	case EPG2RewardType::Item:
		return HasItem(Items.FindItem(UID));
	case EPG2RewardType::SpecialMove:
		return Fighter.HasSpecialMove(UID);
	case EPG2RewardType::Set:
		if (const FCustomizableSet* Set = Items.FindCustomizableSet(UID))
			return std::ranges::all_of(Set->Items, HasItem);
		return false;
	default:
		return false;
	}
}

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
		[&](const FString& Reward) { return !IsOwned(*Fighter, *Game.GetControllerItems(), Reward); });
	return Chosen ? *Chosen : TEXT("Diamonds 10");
}
