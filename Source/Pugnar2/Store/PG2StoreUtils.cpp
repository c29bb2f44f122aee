#include "Store/PG2StoreUtils.h"

#include "Events/PG2ControllerBoxingPass.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/FindRow.h"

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

/** Rewards that are nothing but an amount of something to spend. */
const TMap<EPG2RewardType, ECurrencyType> Currencies = {
	{EPG2RewardType::SoftCurrency, ECurrencyType::ECT_Coins},
	{EPG2RewardType::HardCurrency, ECurrencyType::ECT_Gems},
	{EPG2RewardType::StandUpTicket, ECurrencyType::ECT_StandUpTicket},
	{EPG2RewardType::DiscountToken, ECurrencyType::ECT_DiscountTokens},
	{EPG2RewardType::BoxerContract, ECurrencyType::ECT_BoxerContract},
	{EPG2RewardType::StarToken, ECurrencyType::ECT_StarChampionshipToken},
	{EPG2RewardType::RoadToGloryToken, ECurrencyType::ECT_RoadToGloryToken},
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

bool HasItem(EPG2RewardType Type)
{
	return Type == EPG2RewardType::Item || Type == EPG2RewardType::SpecialMove || Type == EPG2RewardType::Set;
}

/** Null for what isn't a lottery card. */
const TCHAR* GetCardDeck(EPG2RewardType Type)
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

bool GiveItem(UPG2FighterProfile& Fighter, const FCustomizable* Item)
{
	if (!Item)
		return false;
	if (!Fighter.HasItem(Item->Category, Item->ItemUID))
		Fighter.AddInventoryItem(Item->Category, Item->ItemUID);
	return true;
}

bool GiveSet(UPG2FighterProfile& Fighter, const FCustomizableSet* Set)
{
	if (!Set)
		return false;
	for (const FCustomizable* Item : Set->Items)
		GiveItem(Fighter, Item);
	return true;
}

bool GivePremiumPass(const UPG2PlayerProfile& Profile)
{
	const UPG2GameInstance* Game = Profile.GetTypedOuter<UPG2GameInstance>();
	UPG2ControllerBoxingPass* Pass = Game ? Game->GetControllerBoxingPass() : nullptr;
	if (Pass)
		Pass->BuyPremiumPass();
	return Pass != nullptr;
}

bool GiveThing(UPG2FighterProfile& Fighter, EPG2RewardType Type, const FString& UID)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	if (!Items)
		return false;
	if (Type == EPG2RewardType::Item)
		return GiveItem(Fighter, Items->FindItem(UID));
	if (Type == EPG2RewardType::Set)
		return GiveSet(Fighter, Items->FindCustomizableSet(UID));
	if (!Items->FindSpecialMove(UID))
		return false;
	if (!Fighter.HasSpecialMove(UID))
		Fighter.AddSpecialMove(UID);
	return true;
}
}

EPG2RewardType PG2StoreUtils::ParseRewardType(const FString& Reward)
{
	const TArray<FString> Words = SplitWords(Reward);
	if (Words.IsEmpty())
		return EPG2RewardType::Unknown;
	const FRewardWord* Row = FindRow(RewardWords, &FRewardWord::Word, Words[0]);
	if (!Row)
		return FindBelt(Words[0]);
	return Row->bNeedsValue && Words.Num() < 2 ? EPG2RewardType::Unknown : Row->Type;
}

int32 PG2StoreUtils::GetRewardAmount(const FString& Reward)
{
	const EPG2RewardType Type = ParseRewardType(Reward);
	if (Type == EPG2RewardType::Unknown)
		return 0;
	const TArray<FString> Words = SplitWords(Reward);
	return Words.Num() < 2 || HasItem(Type) ? 1 : FCString::Atoi(*Words[1]);
}

FString PG2StoreUtils::GetRewardItem(const FString& Reward)
{
	return HasItem(ParseRewardType(Reward)) ? SplitWords(Reward)[1] : FString();
}

bool PG2StoreUtils::GrantReward(UPG2PlayerProfileManager& Purse, const FString& Reward, const FString& Source,
	int32 Multiplier, const FString& Detail)
{
	const EPG2RewardType Type = ParseRewardType(Reward);
	UPG2PlayerProfile& Profile = *Purse.GetPlayerProfile();
	UPG2FighterProfile* Fighter = Profile.GetCurrentFighter();
	if (HasItem(Type))
		return Fighter && GiveThing(*Fighter, Type, GetRewardItem(Reward));

	const int64 Wanted = static_cast<int64>(GetRewardAmount(Reward)) * Multiplier;
	const int32 Amount = static_cast<int32>(FMath::Clamp<int64>(Wanted, 0, MAX_int32));
	if (Amount == 0)
		return false;
	if (const ECurrencyType* Currency = Currencies.Find(Type))
	{
		Purse.AddCurrency(Amount, *Currency, true, Source, Detail);
		return true;
	}
	if (const TCHAR* Deck = GetCardDeck(Type))
	{
		UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
		if (Lottery)
			Lottery->GiveReward(Deck, Amount, Source, Detail);
		return Lottery != nullptr;
	}
	switch (Type)
	{
	case EPG2RewardType::XP:
		Purse.AddExperience(Amount);
		return true;
	case EPG2RewardType::UnlimitedEnergy:
		return Profile.AddEnergyUnlimitedTime(Amount, false, true);
	case EPG2RewardType::ConditionRefill:
		Profile.RefillCondition(Profile.GetMaxCondition());
		return true;
	case EPG2RewardType::BlockISForXH:
		return Profile.AddBlockISHours(Amount, false, false);
	case EPG2RewardType::BlockPopups:
		return Profile.SetBlockPopupsHours(Amount);
	case EPG2RewardType::PremiumPass:
		return GivePremiumPass(Profile);
	default:
		return false;
	}
}
