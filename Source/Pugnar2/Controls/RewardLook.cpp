#include "Controls/RewardLook.h"

#include "Core/Text.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Shared/GameText.h"
#include "Store/PG2StoreUtils.h"

namespace
{
using EType = EPG2RewardType;

constexpr const TCHAR* Lottery = TEXT("LOTTERY");
constexpr const TCHAR* Store = TEXT("STORE");

/** Without keys of its own for the description, that is the title's with " DESCRIPTION" behind it. */
struct FLookRow
{
	int32 Type;
	const TCHAR* Icon;
	float Scale;
	const TCHAR* TitleTable;
	const TCHAR* TitleKey;
	const TCHAR* DescriptionTable = nullptr;
	const TCHAR* DescriptionKey = nullptr;
};

constexpr FLookRow Rows[] = {
	{0, TEXT("IT_50_xp_boost"), 0.8f, Lottery, TEXT("SMALL XP")},
	{1, TEXT("IT_150_xp_boost"), 0.5f, Lottery, TEXT("MEDIUM XP")},
	{2, TEXT("IT_500_xp_boost"), 0.8f, Lottery, TEXT("BIG XP")},
	{3, TEXT("IT_500_xp_boost"), 0.8f, Lottery, TEXT("INSANE XP")},
	{4, TEXT("IT_condition_bronze"), 1.0f, Lottery, TEXT("1 CONDITION SLOT")},
	{5, TEXT("IT_condition_silver"), 1.0f, Lottery, TEXT("2 CONDITION SLOTS")},
	{6, TEXT("IT_condition_gold"), 1.0f, Lottery, TEXT("FULL CONDITION REFILL")},
	{7, TEXT("IT_random_gym_minigame_bronze"), 1.0f, Lottery, TEXT("1X ACCES")},
	{8, TEXT("IT_random_gym_minigame_silver"), 1.0f, Lottery, TEXT("2X ACCES")},
	{9, TEXT("IT_random_gym_minigame_gold"), 1.0f, Lottery, TEXT("3X ACCES")},
	{10, TEXT("IT_100_coins"), 0.7f, Lottery, TEXT("SMALL S.CUR")},
	{11, TEXT("IT_500_coins"), 0.7f, Lottery, TEXT("MEDIUM S.CUR")},
	{12, TEXT("IT_1000_coins"), 0.7f, Lottery, TEXT("BIG S.CUR")},
	{13, TEXT("IT_diamond_1"), 1.1f, Lottery, TEXT("SMALL H.CUR")},
	{14, TEXT("IT_diamond_5"), 1.1f, Lottery, TEXT("MEDIUM H.CUR")},
	{15, TEXT("IT_diamond_15"), 1.1f, Lottery, TEXT("BIG H.CUR")},
	{16, TEXT("IT_lottery_cards_reward_icon"), 1.0f, Lottery, TEXT("1 DAILY CARD")},
	{17, TEXT("IT_lottery_cards_reward_icon"), 1.0f, Lottery, TEXT("2 DAILY CARDS")},
	{18, TEXT("IT_lottery_cards_reward_icon"), 1.0f, Lottery, TEXT("3 DAILY CARDS")},
	{19, TEXT("IT_random_boost_bronze"), 0.9f, Lottery, TEXT("1 RANDOM")},
	{20, TEXT("IT_random_boost_silver"), 0.9f, Lottery, TEXT("2 RANDOM")},
	{21, TEXT("IT_special_set_part_1"), 1.0f, Lottery, TEXT("1 PART")},
	{22, TEXT("IT_special_set_part_2"), 1.0f, Lottery, TEXT("2 PARTS")},
	{23, TEXT("IT_special_set_part_3"), 1.0f, Lottery, TEXT("3 PARTS")},
	{24, TEXT("IT_Premium_gloves"), 1.0f, Lottery, TEXT("GLOVE PREMIUM SETS")},
	{25, TEXT("IT_Premium_shoes"), 1.0f, Lottery, TEXT("SHOES PREMIUM SETS")},
	{26, TEXT("IT_Premium_shorts"), 1.0f, Lottery, TEXT("PANTS PREMIUM SETS")},
	{27, TEXT("IT_Normal_gloves"), 1.0f, Lottery, TEXT("GLOVE NORMAL SETS")},
	{28, TEXT("IT_Normal_shoes"), 1.0f, Lottery, TEXT("SHOES NORMAL SETS")},
	{29, TEXT("IT_Normal_shorts"), 1.0f, Lottery, TEXT("PANTS NORMAL SETS")},
	{30, TEXT("IT_Premium_gloves"), 1.0f, Lottery, TEXT("GLOVE PREMIUM SETS")},
	{31, TEXT("IT_Premium_shoes"), 1.0f, Lottery, TEXT("SHOES PREMIUM SETS")},
	{32, TEXT("IT_Premium_shorts"), 1.0f, Lottery, TEXT("PANTS PREMIUM SETS")},
	{33, TEXT("IT_Premium_gloves"), 1.0f, Lottery, TEXT("GLOVE PREMIUM SETS"), Lottery,
		TEXT("UNIQUE_GLOVES_REWARD_1_15")},
	{34, TEXT("IT_Premium_shoes"), 1.0f, Lottery, TEXT("SHOES PREMIUM SETS"), Lottery,
		TEXT("UNIQUE_SHOES_REWARD_1_15")},
	{35, TEXT("IT_Premium_shorts"), 1.0f, Lottery, TEXT("PANTS PREMIUM SETS"), Lottery,
		TEXT("UNIQUE_SHORTS_REWARD_1_15")},
	{36, TEXT("IT_Premium_gloves"), 1.0f, Lottery, TEXT("GLOVE PREMIUM SETS"), Lottery,
		TEXT("UNIQUE_GLOVES_REWARD_1_15")},
	{37, TEXT("IT_Premium_shoes"), 1.0f, Lottery, TEXT("SHOES PREMIUM SETS"), Lottery,
		TEXT("UNIQUE_SHOES_REWARD_1_15")},
	{38, TEXT("IT_Premium_shorts"), 1.0f, Lottery, TEXT("PANTS PREMIUM SETS"), Lottery,
		TEXT("UNIQUE_SHORTS_REWARD_1_15")},
	{39, TEXT("IT_energy_unlimited_gold_icon"), 0.8f, Store, TEXT("UNLIMITED ENERGY"), TEXT("POPUPS"),
		TEXT("TIME_LIMITED_ENERGY")},
	{41, TEXT("IT_100_coins"), 0.7f, Store, TEXT("COINS"), Lottery, TEXT("BIG S.CUR DESCRIPTION")},
	{42, TEXT("IT_diamond_1"), 1.1f, Store, TEXT("DIAMOND"), Lottery, TEXT("BIG H.CUR DESCRIPTION")},
	{44, TEXT("IT_special_move_daily_tasks"), 0.9f, TEXT("TRAINING"), TEXT("SPECIAL MOVES"), Lottery, TEXT("SP_MOVE")},
	{45, TEXT("IT_500_xp_boost"), 0.8f, TEXT("TRAINING"), TEXT("XP"), Lottery, TEXT("BIG XP DESCRIPTION")},
	{46, TEXT("IT_daily_reward_card_bronze_back"), 1.0f, Lottery, TEXT("CARD"), Lottery,
		TEXT("1 DAILY CARD DESCRIPTION")},
	{47, TEXT("IT_daily_reward_card_silver_back"), 1.0f, Lottery, TEXT("CARD"), Lottery,
		TEXT("1 DAILY CARD DESCRIPTION")},
	{48, TEXT("IT_daily_reward_card_gold_back"), 1.0f, Lottery, TEXT("CARD"), Lottery,
		TEXT("1 DAILY CARD DESCRIPTION")},
	{49, TEXT("IT_special_set_part_3"), 1.0f, Lottery, TEXT("3 PARTS")},
	{51, TEXT("IT_Boxing_night_brown_belt"), 1.25f, Store, TEXT("BELT")},
	{52, TEXT("IT_Boxing_night_brown_belt_premium"), 1.25f, Store, TEXT("BELT")},
	{53, TEXT("IT_Boxing_night_silver_belt"), 1.25f, Store, TEXT("BELT")},
	{54, TEXT("IT_Boxing_night_silver_belt_premium"), 1.25f, Store, TEXT("BELT")},
	{55, TEXT("IT_Boxing_night_gold_belt"), 1.25f, Store, TEXT("BELT")},
	{56, TEXT("IT_Boxing_night_gold_belt_premium"), 1.25f, Store, TEXT("BELT")},
	{57, TEXT("IT_instantstandup_icon"), 0.8f, TEXT("ONLINE FIGHTS"), TEXT("STAND_UP_TICKET")},
	{58, TEXT("IT_no_ads_new_icon"), 0.8f, Store, TEXT("TEXT_NO_ADS")},
	{59, TEXT("IT_no_ads_new_icon"), 0.8f, Store, TEXT("BLOCK_IS_FOR_X_H")},
	{60, TEXT("IT_no_offers_popups_icon"), 0.8f, Store, TEXT("BLOCK_POPUP"), Store, TEXT("NO POPUP OFFERS")},
	{61, TEXT("IT_promo_coupon_reward"), 0.8f, Store, TEXT("DISCOUNT_TOKEN"), Store, TEXT("DISCOUNT_TOKEN_DESC")},
	{62, TEXT("IT_contract_icon"), 0.8f, Store, TEXT("BOXER_CONTRACT")},
	{63, TEXT("IT_icon_star"), 0.8f, Store, TEXT("STAR_TOKEN")},
	{64, TEXT("IT_rtg_token_small"), 0.8f, Store, TEXT("RTG_TOKEN"), Store, TEXT("RTG_TOKEN_DESC")},
	{65, TEXT("IT_xpboost_icon_big"), 0.8f, Store, TEXT("BOOST_BONUS"), Store, TEXT("DISCOUNT_BOOST_BONUS")},
	{67, TEXT("IT_boxing_pass_premium_bagde_icon"), 1.0f, TEXT("BOXING_PASS"), TEXT("PREMIUM_PASS"),
		TEXT("BOXING_PASS"), TEXT("PREMIUM_REWARDS")},
};

constexpr const TCHAR* Parcel = TEXT("IT_pack_rewards_icon");

/** Beside and within texts. */
struct FSmallRow
{
	EType Type;
	const TCHAR* Icon;
	const TCHAR* TaskIcon = Parcel;
	const TCHAR* Tag = TEXT("");
};
constexpr FSmallRow SmallRows[] = {
	{EType::SmallCondition, TEXT("IT_condition_silver_daily_tasks"), TEXT("IT_condition_silver_daily_tasks")},
	{EType::ConditionRefill, TEXT("IT_condition_gold_daily_tasks"), TEXT("IT_condition_gold_daily_tasks")},
	{EType::GymMinigame, TEXT("IT_random_minigame_daily_tasks"), TEXT("IT_random_minigame_daily_tasks")},
	{EType::BoostPack, TEXT("IT_random_boost_daily_tasks"), TEXT("IT_random_boost_daily_tasks")},
	{EType::UnlimitedEnergy, TEXT("IT_energy_unlimited_gold_icon"), TEXT("IT_energy_unlimited_gold_icon")},
	{EType::SoftCurrency, TEXT("IT_soft_currency"), TEXT("IT_soft_currency_daily_tasks"), TEXT("<coin_store>")},
	{EType::HardCurrency, TEXT("IT_hard_currency"), TEXT("IT_hard_currency_daily_tasks"), TEXT("<diamond_store>")},
	{EType::SpecialMove, TEXT("IT_special_move_basic_gold")},
	{EType::XP, TEXT("IT_xp_subscribtion"), TEXT("IT_xp_daily_tasks")},
	{EType::BronzeTicket, TEXT("IT_icon_carsds_bronze"), TEXT("IT_bronze_card_daily_tasks"), TEXT("<cards_bronze>")},
	{EType::SilverTicket, TEXT("IT_icon_carsds_silver"), TEXT("IT_silver_card_daily_tasks"), TEXT("<cards_silver>")},
	{EType::GoldTicket, TEXT("IT_icon_carsds_gold"), TEXT("IT_gold_card_daily_tasks"), TEXT("<cards_gold>")},
	{EType::StandUpTicket, TEXT("IT_instantstandup_icon"), Parcel, TEXT("<icon_standupticket>")},
	{EType::BoxerContract, TEXT("IT_contract_icon"), Parcel, TEXT("<icon_contract>")},
	{EType::StarToken, TEXT("IT_star_champ_token")},
	{EType::RoadToGloryToken, TEXT("IT_rtg_token_big"), TEXT("IT_rtg_token_small")},
};

/** Empty instead of the key where nobody wrote a text. */
FString GetText(const TCHAR* Table, const FString& Key, const FString& Amount)
{
	const FString Text = ::GetText(Table, *Key);
	return Text.Equals(Key) && Key.EndsWith(TEXT(" DESCRIPTION"))
		? FString()
		: Text.Replace(TEXT("<number>"), *Amount).Replace(TEXT("<X>"), *Amount);
}

/** Two and three of some things have rows of their own, behind that of one. */
int32 GetRowNumber(EType Type, int32 Amount)
{
	const int32 Most = Type == EType::GymMinigame || Type == EType::LotteryCards ? 3 : Type == EType::BoostPack ? 2 : 1;
	return static_cast<int32>(Type) + FMath::Clamp(Amount, 1, Most) - 1;
}

const TCHAR* GetItemIcon(ECustomizableAppearanceType Category)
{
	using ESlot = ECustomizableAppearanceType;
	switch (Category)
	{
	case ESlot::ECAT_Hair:
		return TEXT("IT_icon_hair_reward");
	case ESlot::ECAT_Beard:
		return TEXT("IT_icon_beard_reward");
	case ESlot::ECAT_Moustache:
		return TEXT("IT_icon_mustache_reward");
	case ESlot::ECAT_ChestTattoo:
		return TEXT("IT_icon_tattoo_chest_reward");
	case ESlot::ECAT_BackTattoo:
		return TEXT("IT_icon_tattoo_back_reward");
	case ESlot::ECAT_RightTattoo:
	case ESlot::ECAT_LeftTattoo:
		return TEXT("IT_icon_tattoo_side_reward");
	case ESlot::ECAT_Pants:
		return TEXT("IT_Premium_shorts");
	case ESlot::ECAT_Boots:
		return TEXT("IT_Premium_shoes");
	case ESlot::ECAT_Cloak:
		return TEXT("IT_cloth_cloak_reward");
	default:
		return TEXT("IT_Premium_gloves");
	}
}

const TCHAR* GetSmallItemIcon(ECustomizableAppearanceType Category)
{
	switch (Category)
	{
	case ECustomizableAppearanceType::ECAT_Gloves:
		return TEXT("IT_icon_gloves");
	case ECustomizableAppearanceType::ECAT_Pants:
		return TEXT("IT_icon_pants");
	case ECustomizableAppearanceType::ECAT_Boots:
		return TEXT("IT_icon_shoes");
	default:
		return GetItemIcon(Category);
	}
}

void ShowItem(FRewardLook& Look, const FString& UID)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	const FCustomizable* Item = Items ? Items->FindItem(UID) : nullptr;
	const FCustomizableSet* Set = Items && !Item ? Items->FindCustomizableSet(UID) : nullptr;
	// A large picture has room for one part.
	Look.Item = Set ? Set->Items[0] : Item;
	if (!Look.Item)
		return;
	const bool bBoxer = Look.Item->Category == ECustomizableAppearanceType::ECAT_Body;
	Look.Icon = Look.SmallIcon = bBoxer ? TEXT("IT_boxer_") + Look.Item->ItemUID : FString(Parcel);
	if (!bBoxer && !Set)
	{
		Look.Icon = GetItemIcon(Look.Item->Category);
		Look.SmallIcon = GetSmallItemIcon(Look.Item->Category);
	}
	Look.Title = Set ? Items->GetSetDisplayName(*Set) : Items->GetItemDisplayName(*Look.Item);
	Look.Description = Items->GetItemDescription(*Look.Item);
}

void ShowBoost(FRewardLook& Look, const FString& UID)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	const FBoost* Boost = Items ? Items->FindBoostByUID(UID) : nullptr;
	if (!Boost)
		return;
	Look.Icon = Look.SmallIcon = FBoost::FindPicture(Boost->IconID);
	Look.Title = Items->GetBoostDisplayName(*Boost);
}

void ShowSpecialMove(FRewardLook& Look, const FString& UID)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	const FSpecialMove* Move = Items ? Items->FindSpecialMove(UID) : nullptr;
	if (!Move)
		return;
	Look.Icon = Move->IconID;
	Look.Title = Items->GetSpecialMoveDisplayName(*Move);
}
}

FString FRewardLook::GetCaption() const
{
	const bool bBelt = Type >= EType::BoxingNightBelt1 && Type <= EType::BoxingNightBelt6;
	return Item || bBelt ? Title : Amount.IsEmpty() ? FString(TEXT("1")) : Amount;
}

FString FRewardLook::GetCountedTitle() const
{
	const bool bMoney = Type == EType::SoftCurrency || Type == EType::HardCurrency || Type == EType::XP;
	// Hours are told below.
	const bool bHours = Type == EType::UnlimitedEnergy || Type == EType::BlockPopups;
	const bool bSeveral = !Amount.IsEmpty() && Amount != TEXT("1") && !bHours;
	return (bMoney || bSeveral) && !Title.Contains(Amount) ? Amount + TEXT(" ") + Title : Title;
}

const TCHAR* FRewardLook::GetDeck(EPG2RewardType Type)
{
	// Daily cards have a picture of their own.
	return Type == EType::LotteryCards ? nullptr : PG2StoreUtils::GetCardDeck(Type);
}

FRewardLook FRewardLook::Find(EPG2RewardType Type, const FString& Amount)
{
	FRewardLook Look{.Type = Type, .SmallIcon = Parcel, .TaskIcon = Parcel, .Amount = Amount};
	const int32 Number = GetRowNumber(Type, FCString::Atoi(*Amount));
	for (const FLookRow& Row : Rows)
	{
		if (Row.Type != Number)
			continue;
		Look.Icon = Row.Icon;
		Look.IconScale = Row.Scale;
		const bool bOne = Amount == TEXT("1");
		const bool bTickets = Type == EType::StandUpTicket && !bOne;
		Look.Title = GetText(Row.TitleTable, bTickets ? TEXT("STAND_UP_TICKETS") : Row.TitleKey, Amount);
		if (bOne)
			Look.Title = FText::FromKey(Row.TitleTable, FString(Row.TitleKey) + TEXT("_ONE"), Look.Title).ToString();
		Look.Description = GetText(Row.DescriptionTable ? Row.DescriptionTable : Row.TitleTable,
			Row.DescriptionKey ? FString(Row.DescriptionKey) : FString(Row.TitleKey) + TEXT(" DESCRIPTION"), Amount);
	}
	if (GetDeck(Type) && FCString::Atoi(*Amount) > 1)
	{
		Look.Title = ::GetText(TEXT("CAREER"), TEXT("CARDS_UPDATE_1_1"));
		Look.Description = GetText(Lottery, TEXT("2 DAILY CARDS DESCRIPTION"), Amount);
	}
	if (Type == EType::UnlimitedEnergy && !Amount.IsEmpty())
		Look.Description += TEXT(" ") + Amount + TEXT("H");
	if (Type >= EType::BoxingNightBelt1 && Type <= EType::BoxingNightBelt6)
		Look.SmallIcon = Look.Icon;
	for (const FSmallRow& Row : SmallRows)
	{
		if (Row.Type != Type)
			continue;
		Look.SmallIcon = Row.Icon;
		Look.TaskIcon = Row.TaskIcon;
		Look.Tag = Row.Tag;
	}
	return Look;
}

FRewardLook FRewardLook::Find(const FString& Reward)
{
	const EType Type = PG2StoreUtils::ParseRewardType(Reward);
	const FString UID = PG2StoreUtils::GetRewardItem(Reward);
	// The lottery knows how much is in a pack.
	const UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
	const bool bPack = Type <= EType::InsaneXP || (Type >= EType::SmallCoinsPack && Type <= EType::BigDiamondsPack);
	const int32 Amount = PG2StoreUtils::GetRewardAmount(Reward)
		* (bPack && Lottery ? Lottery->GetRewardAmountAt(static_cast<int32>(Type)) : 1);
	const bool bCounted = Type == EType::Boost || (UID.IsEmpty() && Type != EType::Unknown);
	FRewardLook Look = Find(Type, bCounted ? FString::FromInt(Amount) : FString());
	if (Type == EType::Boost)
		ShowBoost(Look, UID);
	if (Type == EType::SpecialMove)
		ShowSpecialMove(Look, UID);
	// An item may come without the word.
	if (Type == EType::Item || Type == EType::Set || Type == EType::Unknown)
	{
		TArray<FString> Words;
		if (UID.IsEmpty())
			Reward.ParseIntoArrayWS(Words);
		ShowItem(Look, Words.IsEmpty() ? UID : Words[0]);
		if (Look.Item)
			Look.Type = EType::Item;
	}
	return Look;
}
