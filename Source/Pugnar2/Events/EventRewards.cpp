#include "Events/EventRewards.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "Shared/PG2Utils.h"
#include "Store/DueGifts.h"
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

/** What the shop takes for it, as a reward. */
static FString GetWorth(const UPG2ControllerItems& Items, const FString& Reward)
{
	const FString UID = PG2StoreUtils::GetRewardItem(Reward);
	const FCustomizableSet* Set = Items.FindCustomizableSet(UID);
	const FCustomizable* Item = Set ? Set->Items[0] : Items.FindItem(UID);
	FCustomizable::FPrice Price = Item ? Item->GetPriceAtLevel(0) : FCustomizable::FPrice();
	if (Set)
		Price.Amount = Set->SetPrice;
	const int32 Contracts = Item && !Set ? Items.GetBoxerContractPrice(*Item) : 0;
	if (Contracts > 0)
		return FString::Printf(TEXT("BoxerContract %d"), Contracts);
	if (Price.Amount < 1)
		return TEXT("Diamonds 10");
	const TCHAR* const Kind = Price.Currency == ECurrencyType::ECT_Coins ? TEXT("Coins ") : TEXT("Diamonds ");
	return Kind + FString::FromInt(Price.Amount);
}

void GrantEventReward(
	const UPG2GameInstance& Game, const FString& Reward, const FString& Source, const FString& Detail, bool bWear)
{
	PG2StoreUtils::GrantReward(
		GetPlayerPurse(Game), ChooseReward(Game, Reward), Source, {.Detail = Detail, .bWear = bWear});
}

void AddUpReward(TArray<FString>& Rewards, const FString& Reward)
{
	FString Kind, Amount, OtherKind, OtherAmount;
	const bool bCounted = Reward.Split(TEXT(" "), &Kind, &Amount) && Amount.IsNumeric();
	for (FString& Other : Rewards)
	{
		if (!bCounted || !Other.Split(TEXT(" "), &OtherKind, &OtherAmount) || OtherKind != Kind)
			continue;
		Other = Kind + TEXT(" ") + FString::FromInt(FCString::Atoi(*OtherAmount) + FCString::Atoi(*Amount));
		return;
	}
	Rewards.Add(Reward);
}

void GiveLeftRewards(const UPG2GameInstance& Game, const FLeftRewards& Left)
{
	for (const auto& [Source, Rewards] : Left)
		DueGifts::Add(*Game.GetPlayerProfile(), Source, Rewards);
	APG2HUD* HUD = Game.GetMenuHUD();
	UPG2PlayerProfileManager* Purse = Game.GetPlayerProfileManager();
	// The next menu begins with them, also the first one after the start.
	if (!HUD || !Purse || !HUD->IsMenuOpen())
		return;
	for (const auto& [Source, Rewards] : Left)
		HUD->ShowGiftsSoon(DueGifts::Give(*Purse, Source, Source));
}

FString ChooseReward(const UPG2GameInstance& Game, const FString& Alternatives)
{
	const TArray<FString> Rewards = PG2Utils::SplitString(Alternatives, TEXT("/"), true, true);
	const UPG2FighterProfile* Fighter = Game.GetPlayerProfile()->GetCurrentFighter();
	const UPG2ControllerItems* Items = Game.GetControllerItems();
	if (Rewards.IsEmpty() || !Fighter || !Items)
		return Alternatives;
	const FString* Chosen =
		Rewards.FindByPredicate([&](const FString& Reward) { return !IsOwned(*Fighter, *Items, Reward); });
	return Chosen ? *Chosen : GetWorth(*Items, Rewards[0]);
}
