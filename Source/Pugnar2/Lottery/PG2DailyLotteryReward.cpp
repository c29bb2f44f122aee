#include "Lottery/PG2DailyLotteryReward.h"

#include "Core/Text.h"
#include "Game/PG2GameInstance.h"
#include "Gym/PG2ControlSpecialMoveItem.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Shared/FindRow.h"
#include "Shared/GameText.h"

namespace
{
using EKind = EDailyLotteryRewardKind;

FString GetLotteryText(const TCHAR* Key)
{
	return GetText(TEXT("LOTTERY"), Key);
}

FString Fill(const FString& Text, int32 Value)
{
	return Text.Replace(TEXT("<number>"), *FString::FromInt(Value));
}

/** "Coins 50" and the like, by kind. */
struct FRewardWord
{
	EKind Kind;
	const TCHAR* Word;
};
constexpr FRewardWord RewardWords[] = {
	{EKind::XP, TEXT("XP ")},
	{EKind::Coins, TEXT("Coins ")},
	{EKind::Diamonds, TEXT("Diamonds ")},
	{EKind::Minigame, TEXT("GymMinigame ")},
	{EKind::Boost, TEXT("BoostPack ")},
	{EKind::Energy, TEXT("UnlimitedEnergy ")},
	{EKind::StarTokens, TEXT("StarToken ")},
};

/** What a kind of clothes is called: the word behind its name. */
FString GetCategoryWord(ECustomizableAppearanceType Category)
{
	switch (Category)
	{
	case ECustomizableAppearanceType::ECAT_Hair:
		return GetText(TEXT("CUSTOMIZATION"), TEXT("HAIRNESS"));
	case ECustomizableAppearanceType::ECAT_Beard:
		return GetText(TEXT("FIGHTER_CREATOR"), TEXT("BEARD"));
	case ECustomizableAppearanceType::ECAT_Moustache:
		return GetText(TEXT("FIGHTER_CREATOR"), TEXT("MUSTACHE"));
	case ECustomizableAppearanceType::ECAT_Gloves:
		return GetText(TEXT("CUSTOMIZATION"), TEXT("GLOVES"));
	case ECustomizableAppearanceType::ECAT_Pants:
		return GetText(TEXT("CUSTOMIZATION"), TEXT("PANTS"));
	case ECustomizableAppearanceType::ECAT_Boots:
		return GetText(TEXT("CUSTOMIZATION"), TEXT("BOOTS"));
	case ECustomizableAppearanceType::ECAT_ChestTattoo:
	case ECustomizableAppearanceType::ECAT_BackTattoo:
	case ECustomizableAppearanceType::ECAT_RightTattoo:
	case ECustomizableAppearanceType::ECAT_LeftTattoo:
		return GetText(TEXT("CUSTOMIZATION"), TEXT("TATTOOS"));
	default:
		return FString();
	}
}
}

void FDailyLotteryReward::Setup(const UPG2GameInstance*)
{
	const FString Number = FString::FromInt(Value) + TEXT(" ");
	switch (Kind)
	{
	case EKind::XP:
		Name = Number + GetText(TEXT("REWARDS"), TEXT("EXPERIENCE"));
		Description = Fill(GetLotteryText(TEXT("BIG XP DESCRIPTION")), Value);
		break;
	case EKind::Coins:
		Name = Number + GetText(TEXT("STORE"), TEXT("COINS"));
		Description = Fill(GetLotteryText(TEXT("BIG S.CUR DESCRIPTION")), Value);
		break;
	case EKind::Diamonds:
		Name = Number + GetText(TEXT("STORE"), TEXT("DIAMOND"));
		Description = Fill(GetLotteryText(TEXT("BIG H.CUR DESCRIPTION")), Value);
		break;
	case EKind::Condition:
		if (Value >= FullCondition)
		{
			Name = GetLotteryText(TEXT("FULL CONDITION REFILL"));
			Description = GetLotteryText(TEXT("FULL CONDITION REFILL DESCRIPTION"));
			break;
		}
		Name = GetText(TEXT("MAIN_MENU"), TEXT("MM COND"));
		Description =
			Fill(GetLotteryText(Value == 1 ? TEXT("1 ENERGY REFILL DESCRIPTION") : TEXT("2 ENERGY REFILL DESCRIPTION")),
				Value);
		break;
	case EKind::Minigame:
		// Some languages have the number in their text as well.
		Name = (Number + GetLotteryText(Value == 1 ? TEXT("1X ACCES") : TEXT("2X ACCES")))
				   .Replace(TEXT("<number>"), TEXT(""))
				   .Replace(TEXT("  "), TEXT(" "));
		Description = GetLotteryText(Value == 1 ? TEXT("1X ACCES DESCRIPTION") : TEXT("2X ACCES DESCRIPTION"));
		break;
	case EKind::Boost:
		Name = GetLotteryText(TEXT("1 RANDOM"));
		Description =
			Fill(GetLotteryText(Value == 1 ? TEXT("1 RANDOM DESCRIPTION") : TEXT("2 RANDOM DESCRIPTION")), Value);
		break;
	case EKind::Energy:
		Name = GetText(TEXT("POPUPS"), TEXT("UNLIMITED ENERGY"));
		Description =
			GetText(TEXT("POPUPS"), TEXT("TIME_LIMITED_ENERGY")) + TEXT(" ") + FString::FromInt(Value) + TEXT("H");
		break;
	default:
		break;
	}
}

FString FDailyLotteryReward::GetRewardText() const
{
	if (Kind == EKind::Condition)
		return Value >= FullCondition ? FString(TEXT("ConditionRefill"))
			: Value == 2			  ? TEXT("BigCondition")
									  : TEXT("SmallCondition ") + FString::FromInt(Value);
	const FRewardWord* Row = FindRow(RewardWords, &FRewardWord::Kind, Kind);
	return Row ? Row->Word + FString::FromInt(Value) : FString();
}

void FDailyLotteryRewardItem::Setup(const UPG2GameInstance* GameInstance)
{
	const UPG2ControllerItems* Items = GameInstance ? GameInstance->GetControllerItems() : nullptr;
	const FCustomizable* Item = Items ? Items->FindItem(ItemUID) : nullptr;
	if (!Item)
		return;
	Name = Items->GetItemDisplayName(*Item);
	// Most names say it already.
	if (const FString Word = GetCategoryWord(Item->Category); Word.IsEmpty() || !Name.EndsWith(Word))
		Name += TEXT(" ") + Word;
	Description = Name;
}

void FDailyLotteryRewardSpecialMove::Setup(const UPG2GameInstance* GameInstance)
{
	Name = TEXT("NLK_SM_NAME");
	Description = GetLotteryText(TEXT("SP_MOVE"));
	const UPG2ControllerItems* Items = GameInstance ? GameInstance->GetControllerItems() : nullptr;
	const FSpecialMove* Move = Items ? Items->FindSpecialMove(SpecialMoveUID) : nullptr;
	if (!Move)
		return;
	Name = Items->GetSpecialMoveDisplayName(*Move);
	Description = UPG2ControlSpecialMoveItem::Describe(*GameInstance, *Move, 1);
}

void FDailyLotteryRewardCards::Setup(const UPG2GameInstance*)
{
	const bool bOne = Value == 1;
	Name = bOne ? GetLotteryText(TEXT("1 DAILY CARD"))
				: FString::FromInt(Value) + TEXT(" ") + GetLotteryText(TEXT("2 DAILY CARDS"));
	Description =
		Fill(GetLotteryText(bOne ? TEXT("1 DAILY CARD DESCRIPTION") : TEXT("2 DAILY CARDS DESCRIPTION")), Value);
}

const TCHAR* FDailyLotteryRewardCards::FindTicketWord(const FString& Deck)
{
	for (const TCHAR* Word : {TEXT("BronzeTicket"), TEXT("SilverTicket"), TEXT("GoldTicket")})
	{
		if (Deck + TEXT("Ticket") == Word)
			return Word;
	}
	return nullptr;
}

FString FDailyLotteryRewardCards::GetRewardText() const
{
	const TCHAR* Word = FindTicketWord(UPG2DailyLotteryManager::GetDeckName(CardName));
	return FString::Printf(TEXT("%s %d"), Word ? Word : TEXT("LotteryCards"), Value);
}

void FDailyLotteryRewardPack::Setup(const UPG2GameInstance*)
{
	Name = GetLotteryText(TEXT("LOT_MBOX"));
	Description = TEXT("NLK_PACK_DESC");
}
