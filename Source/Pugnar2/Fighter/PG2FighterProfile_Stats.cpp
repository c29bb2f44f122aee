#include "Fighter/PG2FighterProfile.h"

#include "Events/PG2ControllerBoxingNight.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/SettingFactor.h"
#include "World/Engine.h"

int32 UPG2FighterProfile::GetScaledStat(EFighterStat Stat) const
{
	return FMath::RoundToInt(StatMultiplier * static_cast<float>(GetStat(Stat)));
}

int32 UPG2FighterProfile::GetScaledStatsSum() const
{
	int32 Sum = 0;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Sum += GetScaledStat(static_cast<EFighterStat>(Stat));
	return Sum;
}

uint16 UPG2FighterProfile::GetStatWithBonus(EFighterStat Stat) const
{
	constexpr int32 LeastOfATrained = 15;
	const int32 Least = FFighterStats::IsTrained(Stat) ? LeastOfATrained : 0;
	return static_cast<uint16>(FMath::Clamp(GetStatValue(Stat), Least, MAX_uint16));
}

namespace
{

/** What a set adds to the statistic when all of it is worn. Of several sets, the first counts. */
int32 GetSetBonus(EFighterStat Stat, const TArray<const FCustomizable*>& Worn)
{
	for (const FCustomizable* Item : Worn)
	{
		const FCustomizableSet* Set = Item->OwningSet;
		if (!Set || Set->BonusType != Stat || Set->BonusValue == 0)
			continue;
		const bool bWhole = std::all_of(std::begin(Set->Items), std::end(Set->Items),
			[&](const FCustomizable* Member) { return Worn.Contains(Member); });
		if (bWhole)
			return Set->BonusValue;
	}
	return 0;
}

/** That of somebody at another machine, whose profile belongs to no game here. */
int32 GetSentBeltBonus(const UPG2FighterProfile& Fighter)
{
	const UPG2PlayerProfile* Profile = Fighter.GetTypedOuter<UPG2PlayerProfile>();
	const UPG2GameInstance* Game = GEngine ? Cast<UPG2GameInstance>(GEngine->GameInstance) : nullptr;
	return Profile && Game && Game->GetControllerBoxingNight()
		? Game->GetControllerBoxingNight()->GetBeltStatsBonusOf(*Profile)
		: 0;
}

/** In percent. The computer's boxers have no belts, but nobody whom the player meets online is the weaker for it. */
int32 GetBeltBonus(const UPG2FighterProfile& Fighter)
{
	const UPG2GameInstance* Game = Fighter.GetTypedOuter<UPG2GameInstance>();
	if (!Game)
		return GetSentBeltBonus(Fighter);
	if (!Game->GetControllerBoxingNight())
		return 0;
	const bool bPlayer = Game->GetPlayerProfile() && Game->GetPlayerProfile()->GetCurrentFighter() == &Fighter;
	const UPG2ControllerOnlineFight* Online = Game->GetControllerOnlineFight();
	return bPlayer || (Online && Online->IsOnlineFightInProgress())
		? Game->GetControllerBoxingNight()->GetEarnedBeltStatsBonus()
		: 0;
}

}

int32 UPG2FighterProfile::GetItemBonusWith(EFighterStat Stat, const FCustomizable* Candidate) const
{
	return GetItemBonusWith(Stat, Candidate ? TArray<const FCustomizable*>{Candidate} : TArray<const FCustomizable*>());
}

int32 UPG2FighterProfile::GetItemBonusWith(EFighterStat Stat, const TArray<const FCustomizable*>& Candidates) const
{
	int32 Bonus = 0;
	TArray<const FCustomizable*> Worn;
	for (int32 Index = 0; Index < AppearanceSlotCount; ++Index)
	{
		const FCustomizable* Item = GetEquippedItem(static_cast<ECustomizableAppearanceType>(Index));
		if (!Item
			|| Candidates.ContainsByPredicate(
				[&](const FCustomizable* Candidate) { return Candidate->Category == Item->Category; }))
			continue;
		Worn.Add(Item);
		// What is only tried on does as much as what was just bought.
		const bool bTried = Inventory.SpecialOfferNumberOfUsesAvailable > 0
			&& Inventory.SpecialOfferPromotionItemUID == Item->ItemUID && !HasItem(Item->Category, Item->ItemUID);
		Bonus += Item->GetStatBonusAtLevel(Stat, bTried ? 0 : GetInventoryItemLevel(Item->Category, Item->ItemUID));
	}
	Worn.Append(Candidates);
	constexpr float Percent = 100.0f;
	const float Belt = static_cast<float>(GetBeltBonus(*this)) / Percent;
	return Bonus + GetSetBonus(Stat, Worn) + SettingFactor::MultiplyAndRoundUp(GetScaledStat(Stat), Belt);
}
