#include "Store/PG2StoreUtils.h"

#include "Events/PG2ControllerBoxingPass.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Offers/PG2ControllerBoostShop.h"
#include "Profile/PG2CurrencyInfo.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/FindRow.h"
#include "Shared/ServerTime.h"
#include "Store/DueGifts.h"
#include "Store/ItemTrade.h"

namespace
{
struct FRewardWord
{
	const TCHAR* Word;
	EPG2RewardType Type;
	/** Means something else without a number or a name behind it. */
	bool bNeedsValue = false;
};

constexpr FRewardWord RewardWords[] = {
	{TEXT("Coins"), EPG2RewardType::SoftCurrency, true},
	{TEXT("SoftCurrency"), EPG2RewardType::SoftCurrency, true},
	{TEXT("SC"), EPG2RewardType::SoftCurrency, true},
	{TEXT("Diamonds"), EPG2RewardType::HardCurrency, true},
	{TEXT("HardCurrency"), EPG2RewardType::HardCurrency, true},
	{TEXT("HC"), EPG2RewardType::HardCurrency, true},
	{TEXT("XP"), EPG2RewardType::XP, true},
	{TEXT("Item"), EPG2RewardType::Item, true},
	{TEXT("SpecialMove"), EPG2RewardType::SpecialMove, true},
	{TEXT("Set"), EPG2RewardType::Set, true},
	{TEXT("SmallXP"), EPG2RewardType::SmallXP},
	{TEXT("MediumXP"), EPG2RewardType::MediumXP},
	{TEXT("BigXP"), EPG2RewardType::BigXP},
	{TEXT("InsaneXP"), EPG2RewardType::InsaneXP},
	{TEXT("SmallCondition"), EPG2RewardType::SmallCondition},
	{TEXT("BigCondition"), EPG2RewardType::BigCondition},
	{TEXT("ConditionRefill"), EPG2RewardType::ConditionRefill},
	{TEXT("GymMinigame"), EPG2RewardType::GymMinigame},
	{TEXT("SmallCoinsPack"), EPG2RewardType::SmallCoinsPack},
	{TEXT("MediumCoinsPack"), EPG2RewardType::MediumCoinsPack},
	{TEXT("BigCoinsPack"), EPG2RewardType::BigCoinsPack},
	{TEXT("SmallDiamondsPack"), EPG2RewardType::SmallDiamondsPack},
	{TEXT("MediumDiamondsPack"), EPG2RewardType::MediumDiamondsPack},
	{TEXT("BigDiamondsPack"), EPG2RewardType::BigDiamondsPack},
	{TEXT("LotteryTicket"), EPG2RewardType::LotteryCards},
	{TEXT("LotteryCards"), EPG2RewardType::LotteryCards},
	{TEXT("BoostPack"), EPG2RewardType::BoostPack},
	{TEXT("UnlimitedEnergy"), EPG2RewardType::UnlimitedEnergy},
	{TEXT("BronzeTicket"), EPG2RewardType::BronzeTicket},
	{TEXT("SilverTicket"), EPG2RewardType::SilverTicket},
	{TEXT("GoldTicket"), EPG2RewardType::GoldTicket},
	{TEXT("StandUpTicket"), EPG2RewardType::StandUpTicket},
	{TEXT("BlockIS"), EPG2RewardType::BlockIS},
	{TEXT("BlockISForXH"), EPG2RewardType::BlockISForXH},
	{TEXT("BlockPopups"), EPG2RewardType::BlockPopups},
	{TEXT("DiscountToken"), EPG2RewardType::DiscountToken},
	{TEXT("BoxerContract"), EPG2RewardType::BoxerContract},
	{TEXT("StarToken"), EPG2RewardType::StarToken},
	{TEXT("StarTokens"), EPG2RewardType::StarToken},
	{TEXT("RoadToGloryToken"), EPG2RewardType::RoadToGloryToken},
	{TEXT("BoostBonus"), EPG2RewardType::BoostBonus},
	{TEXT("PremiumPass"), EPG2RewardType::PremiumPass},
};

TArray<FString> SplitWords(const FString& Reward)
{
	TArray<FString> Words;
	Reward.ParseIntoArrayWS(Words);
	return Words;
}

EPG2RewardType FindBelt(const FString& Word)
{
	const FString Prefix = TEXT("BoxingNightBelt");
	const int32 Number = Word.StartsWith(Prefix) ? FCString::Atoi(*Word.Mid(Prefix.Len())) : 0;
	return Number >= 1 && Number <= 6
		? static_cast<EPG2RewardType>(static_cast<int32>(EPG2RewardType::BoxingNightBelt1) + Number - 1)
		: EPG2RewardType::Unknown;
}

/** Not counted, but named. */
bool IsThing(EPG2RewardType Type)
{
	return Type == EPG2RewardType::Item || Type == EPG2RewardType::SpecialMove || Type == EPG2RewardType::Set;
}

bool IsBoostName(const FString& Word)
{
	return UPG2ControllerBoostShop::GetBoostNumber(Word) > 0;
}

/** Lasts for some hours from now on. */
bool IsForHours(EPG2RewardType Type)
{
	return Type == EPG2RewardType::UnlimitedEnergy || Type == EPG2RewardType::BlockISForXH
		|| Type == EPG2RewardType::BlockPopups;
}

/** What comes in small, medium and big packs. */
struct FPackRow
{
	EPG2RewardType First;
	EPG2RewardType Last;
	const TCHAR* Contents;
};
constexpr FPackRow Packs[] = {
	{EPG2RewardType::SmallXP, EPG2RewardType::InsaneXP, TEXT("XP ")},
	{EPG2RewardType::SmallCoinsPack, EPG2RewardType::BigCoinsPack, TEXT("Coins ")},
	{EPG2RewardType::SmallDiamondsPack, EPG2RewardType::BigDiamondsPack, TEXT("Diamonds ")},
};

const FPackRow* FindPack(EPG2RewardType Type)
{
	for (const FPackRow& Row : Packs)
	{
		if (Type >= Row.First && Type <= Row.Last)
			return &Row;
	}
	return nullptr;
}

/** Gives one reward. */
class FGiver
{
public:
	FGiver(UPG2PlayerProfileManager& InPurse, const FString& InSource, const FRewardTerms& InTerms)
		: Purse(InPurse), Profile(*InPurse.GetPlayerProfile()), Fighter(*Profile.GetCurrentFighter()),
		  Game(Profile.GetTypedOuter<UPG2GameInstance>()), Source(InSource), Terms(InTerms)
	{
	}

	bool GiveThing(EPG2RewardType Type, const FString& UID) const
	{
		const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
		if (!Items)
			return false;
		if (Type == EPG2RewardType::Item)
			return GiveItem(Items->FindItem(UID));
		if (Type == EPG2RewardType::Set)
		{
			const FCustomizableSet* Set = Items->FindCustomizableSet(UID);
			return Set
				&& std::ranges::count_if(Set->Items, [&](const FCustomizable* Item) { return GiveItem(Item); }) > 0;
		}
		if (!Items->FindSpecialMove(UID))
			return false;
		Fighter.AddSpecialMove(UID);
		return true;
	}

	bool GiveAmount(EPG2RewardType Type, const FString& Name, int32 Amount) const
	{
		if (const FPG2CurrencyInfo* Currency = FPG2CurrencyInfo::Find(Type))
		{
			Purse.AddCurrency(Amount, Currency->Type, true, Source, Terms.Detail);
			return true;
		}
		if (const TCHAR* Deck = PG2StoreUtils::GetCardDeck(Type))
		{
			UPG2DailyLotteryManager::GiveCards(Profile, Deck, Amount, Source, Terms.Detail);
			return true;
		}
		switch (Type)
		{
		case EPG2RewardType::XP:
			return GiveExperience(Amount);
		case EPG2RewardType::SmallCondition:
		case EPG2RewardType::BigCondition:
			Profile.GiveFreeRefills(Type == EPG2RewardType::SmallCondition ? Amount : 2 * Amount, Source);
			return true;
		case EPG2RewardType::ConditionRefill:
			Profile.GiveFreeFullRefills(Amount, Source);
			return true;
		case EPG2RewardType::GymMinigame:
			return GiveTraining(Amount);
		case EPG2RewardType::BoostPack:
			return GiveBoosts(FString(), Amount);
		case EPG2RewardType::Boost:
			return GiveBoosts(Name, Amount);
		case EPG2RewardType::UnlimitedEnergy:
			return Profile.AddEnergyUnlimitedTime(Amount, false, false);
		case EPG2RewardType::BlockIS:
			Profile.SetAdsRemoved(true);
			return true;
		case EPG2RewardType::BlockISForXH:
			return Profile.AddBlockISHours(Amount, false, false);
		case EPG2RewardType::BlockPopups:
			return Profile.SetBlockPopupsHours(Amount);
		case EPG2RewardType::PremiumPass:
			if (UPG2ControllerBoxingPass* Pass = Game ? Game->GetControllerBoxingPass() : nullptr)
				Pass->BuyPremiumPass();
			return true;
		default:
			return false;
		}
	}

private:
	UPG2PlayerProfileManager& Purse;
	UPG2PlayerProfile& Profile;
	UPG2FighterProfile& Fighter;
	/** Null outside the game. */
	const UPG2GameInstance* Game;
	const FString& Source;
	const FRewardTerms& Terms;

	bool GiveItem(const FCustomizable* Item) const
	{
		if (!Item)
			return false;
		ItemTrade::Give(Purse, *Item, {.bWear = Terms.bWear, .bPaid = Terms.bPaid});
		Fighter.RecordItemAward(Item->ItemUID);
		if (FFighterInventoryItem* Entry = Fighter.FindInventoryItem(Item))
			Entry->SetMark(true, FString(), FString());
		return true;
	}

	bool GiveExperience(int32 Amount) const
	{
		constexpr int32 ExperienceKind = 11;
		Purse.AddExperience(Amount);
		if (UPG2ControllerAnalytics* Analytics = Game ? Game->GetControllerAnalytics() : nullptr)
			Analytics->LogCurrencyGiven(ExperienceKind, Amount, Source);
		return true;
	}

	/** Rounds in the gym, each for another statistic. */
	bool GiveTraining(int32 Count) const
	{
		constexpr struct
		{
			EFighterStat Stat;
			const TCHAR* Event;
		} Trained[] = {{EFighterStat::EFS_Strength, TEXT("gym.unlockStrength")},
			{EFighterStat::EFS_Stamina, TEXT("gym.unlockStamina")}, {EFighterStat::EFS_Speed, TEXT("gym.unlockSpeed")}};
		for (; Count > 0; --Count)
		{
			const auto& [Stat, Event] = Trained[FMath::RandHelper(GetArrayCount(Trained))];
			Fighter.AddTrainingSlots(Stat, 1);
			if (UPG2ControllerAnalytics* Analytics = Game ? Game->GetControllerAnalytics() : nullptr)
				Analytics->LogEvent(Event, {.Texts = {{TEXT("source"), Source}}, .Integers = {{TEXT("amount"), 1}}});
		}
		return true;
	}

	/** Without a name, any of those that can be bought. */
	bool GiveBoosts(const FString& Name, int32 Count) const
	{
		const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
		const int32 KindCount = Items ? Items->GetBoostList(true).Num() : 0;
		if (Name.IsEmpty() && KindCount < 1)
			return false;
		for (; Count > 0; --Count)
		{
			const int32 Kind =
				Name.IsEmpty() ? FMath::RandHelper(KindCount) + 1 : UPG2ControllerBoostShop::GetBoostNumber(Name);
			Fighter.AddBoost(static_cast<EBoostsType>(Kind));
		}
		return true;
	}
};
}

EPG2RewardType PG2StoreUtils::ParseRewardType(const FString& Reward)
{
	const TArray<FString> Words = SplitWords(Reward);
	if (Words.IsEmpty())
		return EPG2RewardType::Unknown;
	if (const FRewardWord* Row = FindRow(RewardWords, &FRewardWord::Word, Words[0]))
		return Row->bNeedsValue && Words.Num() < 2 ? EPG2RewardType::Unknown : Row->Type;
	return IsBoostName(Words[0]) ? EPG2RewardType::Boost : FindBelt(Words[0]);
}

int32 PG2StoreUtils::GetRewardAmount(const FString& Reward)
{
	const EPG2RewardType Type = ParseRewardType(Reward);
	if (Type == EPG2RewardType::Unknown)
		return 0;
	const TArray<FString> Words = SplitWords(Reward);
	return Words.Num() < 2 || IsThing(Type) ? 1 : FCString::Atoi(*Words[1]);
}

FString PG2StoreUtils::GetRewardItem(const FString& Reward)
{
	const EPG2RewardType Type = ParseRewardType(Reward);
	if (Type == EPG2RewardType::Boost)
		return SplitWords(Reward)[0];
	return IsThing(Type) ? SplitWords(Reward)[1] : FString();
}

const TCHAR* PG2StoreUtils::GetCardDeck(EPG2RewardType Type)
{
	switch (Type)
	{
	case EPG2RewardType::LotteryCards:
	case EPG2RewardType::BronzeTicket:
		return TEXT("BRONZE");
	case EPG2RewardType::SilverTicket:
		return TEXT("SILVER");
	case EPG2RewardType::GoldTicket:
		return TEXT("GOLD");
	default:
		return nullptr;
	}
}

bool PG2StoreUtils::IsKnown(const FString& Reward)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	const EPG2RewardType Type = ParseRewardType(Reward);
	const FString UID = GetRewardItem(Reward);
	switch (Type)
	{
	case EPG2RewardType::Unknown:
	// Screens know it, but nothing says what it brings.
	case EPG2RewardType::BoostBonus:
		return false;
	case EPG2RewardType::Item:
		return Items && Items->FindItem(UID);
	case EPG2RewardType::Set:
		return Items && Items->FindCustomizableSet(UID);
	case EPG2RewardType::SpecialMove:
		return Items && Items->FindSpecialMove(UID);
	default:
		return true;
	}
}

static bool Give(
	UPG2PlayerProfileManager& Purse, const FString& Reward, const FString& Source, const FRewardTerms& Terms)
{
	using namespace PG2StoreUtils;
	const EPG2RewardType Type = ParseRewardType(Reward);
	if (!Purse.GetPlayerProfile()->GetCurrentFighter())
		return false;
	const FGiver Giver(Purse, Source, Terms);
	if (IsThing(Type))
		return Giver.GiveThing(Type, GetRewardItem(Reward));
	const int64 Wanted = static_cast<int64>(GetRewardAmount(Reward)) * Terms.Multiplier;
	const int32 Amount = static_cast<int32>(FMath::Clamp<int64>(Wanted, 0, MAX_int32));
	if (Amount == 0)
		return false;
	if (IsForHours(Type) && ServerTime::GetNow() < 0)
	{
		DueGifts::AddHours(*Purse.GetPlayerProfile(), SplitWords(Reward)[0] + TEXT(" ") + FString::FromInt(Amount));
		return true;
	}
	const FPackRow* Pack = FindPack(Type);
	if (!Pack)
		return Giver.GiveAmount(Type, GetRewardItem(Reward), Amount);
	const UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
	const int32 Size = Lottery ? Lottery->GetDefaultItemAt(static_cast<int32>(Type)).Amount : 1;
	FRewardTerms Several = Terms;
	Several.Multiplier = Amount;
	return Give(Purse, Pack->Contents + FString::FromInt(Size), Source, Several);
}

bool PG2StoreUtils::GrantReward(
	UPG2PlayerProfileManager& Purse, const FString& Reward, const FString& Source, const FRewardTerms& Terms)
{
	const bool bGiven = Give(Purse, Reward, Source, Terms);
	if (bGiven)
		Purse.GetPlayerProfile()->Save();
	return bGiven;
}
