#include "Economy/PG2DailyTask.h"

#include "Core/Text.h"
#include "Shared/FindRow.h"
#include "Shared/GameText.h"

namespace
{
using ERewardType = EDailyTaskRewardType;

constexpr const TCHAR* Tasks = TEXT("DAILY TASKS");

/** By type. */
constexpr DailyTaskLook::FRow Rows[] = {
	{TEXT("DailyTask_Lottery"), TEXT("DT_LOTTERY"), TEXT("FRIENDS"), TEXT("FRLOTTERY"), TEXT("DT_DES_DRAW"),
		TEXT("IT_lottery_daily_tasks")},
	{TEXT("DailyTask_Statistics"), TEXT("DT_STATISTICS"), Tasks, TEXT("DT_TITLE_STAT"), TEXT("DT_DES_UPG"),
		TEXT("IT_statistic_daily_tasks")},
	{TEXT("DailyTask_Minigames"), TEXT("DT_MINIGAMES"), Tasks, TEXT("DT_TITLE_MINI"), TEXT("DT_DES_EARN"),
		TEXT("IT_minigames_daily_tasks")},
	{TEXT("DailyTask_Special_Move"), TEXT("DT_SPECIAL_MOVE"), TEXT("CAREER"), TEXT("ITEM_CATEGORY_1"),
		TEXT("DT_DES_CHNG"), TEXT("IT_special_move_daily_tasks")},
	{TEXT("DailyTask_Tournament"), TEXT("DT_TOURNAMENT"), Tasks, TEXT("DT_TITLE_TOUR"), TEXT("DT_DES_TPART"),
		TEXT("IT_tournament_daily_tasks")},
	{TEXT("DailyTask_Customization"), TEXT("DT_CUSTOMIZATION"), TEXT("FIGHTER_CREATOR"), TEXT("CUSTOMIZATION"),
		TEXT("DT_DES_CEQ"), TEXT("IT_customization_daily_tasks")},
	{TEXT("DailyTask_Unique_Boss"), TEXT("DT_UNIQUE_BOSS"), TEXT("UNIQUE_BOSS_POPUP"), TEXT("UNIQUE BOSS"),
		TEXT("DT_DES_FUB"), TEXT("IT_unique_boss_daily_tasks")},
	{TEXT("DailyTask_Use_Super_Focus"), TEXT("DT_USE_SUPER_FOCUS"), Tasks, TEXT("DT_TITLE_SFOC"), TEXT("DT_DES_USF"),
		TEXT("IT_use_superfocus_daily_tasks")},
	{TEXT("DailyTask_Use_Special_Move"), TEXT("DT_USE_SPECIAL_MOVE"), Tasks, TEXT("DT_TITLE_SMOV"), TEXT("DT_DES_USM"),
		TEXT("IT_use_specialmove_daily_tasks")},
	{TEXT("DailyTask_Use_Haymaker"), TEXT("DT_USE_HAYMAKER"), Tasks, TEXT("DT_TITLE_HAY"), TEXT("DT_DES_UHM"),
		TEXT("IT_haymaker_daily_tasks")},
	{TEXT("DailyTask_Legendary_Boss"), TEXT("DT_LEGENDARY_BOSS"), Tasks, TEXT("DT_TITLE_LBSS"), TEXT("DT_DES_WLB"),
		TEXT("IT_legendary_boss_daily_tasks")},
	{TEXT("DailyTask_Online_Fight"), TEXT("DT_ONLINE_FIGHT"), Tasks, TEXT("DT_TITLE_OFGHT"), TEXT("DT_DES_POF"),
		TEXT("IT_online_fight_daily_tasks")},
	{TEXT("DailyTask_Ko"), TEXT("DT_KO"), Tasks, TEXT("DT_TITLE_KO"), TEXT("DT_DES_WBKO"), TEXT("IT_ko_daily_tasks")},
	{TEXT("DailyTask_Boosts"), TEXT("DT_BOOSTS"), Tasks, TEXT("DT_TITLE_BOOST"), TEXT("DT_DES_USB"),
		TEXT("IT_boosts_daily_tasks")},
	{TEXT("DailyTask_Upgrade_In_Customization"), TEXT("DT_UPGRADE_IN_CUSTOMIZATION"), Tasks, TEXT("DT_TITLE_UPG"),
		TEXT("DT_DES_UEC"), TEXT("IT_upgrade_in_customization_daily_tasks")},
	{TEXT("DailyTask_Side_Event"), TEXT("DT_SIDE_EVENT"), Tasks, TEXT("DT_TITLE_SEVENT"), TEXT("DT_DES_FSE"),
		TEXT("IT_side_event_daily_tasks")},
	{TEXT("DailyTask_Friends"), TEXT("DT_FRIENDS"), TEXT("FRIENDS"), TEXT("FRFRIENDS"), TEXT("DT_DES_PAF"),
		TEXT("IT_friends_daily_tasks")},
	{TEXT("DailyTask_Parry"), TEXT("DT_PARRY"), TEXT("POSTFIGHT"), TEXT("PFPARRY"), TEXT("DT_DES_PP"),
		TEXT("IT_parry_daily_tasks")},
	{TEXT("DailyTask_Dodge"), TEXT("DT_DODGE"), TEXT("OPTIONS"), TEXT("OPTDODGE"), TEXT("DT_DES_PD"),
		TEXT("IT_dodge_daily_tasks")},
	{TEXT("DailyTask_Premium_Set"), TEXT("DT_PREMIUM_SET"), Tasks, TEXT("DT_TITLE_PSET"), TEXT("DT_DES_WPS"),
		TEXT("IT_premium_set_daily_tasks")},
	{TEXT("DailyTask_All_Tasks"), TEXT("DT_ALL_TASKS"), Tasks, TEXT("DT_TITLE_AT"), TEXT("DT_DES_DADT"),
		TEXT("IT_all_tasks_daily_tasks")},
};

struct FRewardRow
{
	ERewardType Type;
	/** Null for one that no task can give. */
	const TCHAR* Name;
	/** As other rewards are written, without the number. */
	const TCHAR* Reward;
};
constexpr FRewardRow RewardRows[] = {
	{ERewardType::XP, TEXT("XP"), TEXT("XP")},
	{ERewardType::COINS, TEXT("COINS"), TEXT("Coins")},
	{ERewardType::DIAMONDS, TEXT("DIAMONDS"), TEXT("Diamonds")},
	{ERewardType::BRONZE_CARD, TEXT("BRONZE_CARD"), TEXT("BronzeTicket")},
	{ERewardType::CONDITION_REFILL, TEXT("CONDITION_REFILL"), TEXT("SmallCondition")},
	{ERewardType::FULL_CONDITION_REFILL, TEXT("FULL_CONDITION_REFILL"), TEXT("ConditionRefill")},
	{ERewardType::RANDOM_BOOST, TEXT("RANDOM_BOOST"), TEXT("BoostPack")},
	{ERewardType::RANDOM_MINIGAME, TEXT("RANDOM_MINIGAME"), TEXT("GymMinigame")},
	{ERewardType::SILVER_CARD, TEXT("SILVER_CARD"), TEXT("SilverTicket")},
	{ERewardType::GOLD_CARD, TEXT("GOLD_CARD"), TEXT("GoldTicket")},
	{ERewardType::ROAD_TO_GLORY_TOKENS, TEXT("ROAD_TO_GLORY_TOKENS"), TEXT("RoadToGloryToken")},
	{ERewardType::UNLIMITED_ENERGY, nullptr, TEXT("UnlimitedEnergy")},
};

const FRewardRow* FindReward(ERewardType Type)
{
	return FindRow(RewardRows, &FRewardRow::Type, Type);
}
}

FString FDailyTaskRewardItem::ToText() const
{
	// The two empty fields once held texts.
	FString Text = FString::Printf(TEXT("%d,,,%d,%d,%d,%d,%d,%d,%d"), static_cast<int32>(Type), StepsRequired, Progress,
		TriggerValue, TriggerProgress, bClaimed ? 1 : 0, bClaimFinished ? 1 : 0, bRewardsGranted ? 1 : 0);
	for (const FDailyTaskRewardSlot& Slot : Rewards)
		Text += FString::Printf(TEXT(",%d,%d"), Slot.Count, static_cast<int32>(Slot.Type));
	return Text + FString::Printf(TEXT(",%d,%d"), StarsRequired, bUnlocked ? 1 : 0);
}

bool FDailyTaskRewardItem::Parse(const FString& Text, FDailyTaskRewardItem& OutTask)
{
	constexpr int32 FieldCount = 16;
	TArray<FString> Fields;
	// Older saves don't say whether the task is open.
	if (const int32 Count = Text.ParseIntoArray(Fields, TEXT(",")); Count != FieldCount && Count != FieldCount - 1)
		return false;
	int32 Next = 0;
	const auto Take = [&] { return Fields.IsValidIndex(Next) ? FCString::Atoi(*Fields[Next++]) : 0; };
	OutTask.Type = static_cast<EDailyTaskType>(Take());
	OutTask.StepsRequired = Take();
	OutTask.Progress = Take();
	OutTask.TriggerValue = Take();
	OutTask.TriggerProgress = Take();
	OutTask.bClaimed = Take() == 1;
	OutTask.bClaimFinished = Take() == 1;
	OutTask.bRewardsGranted = Take() == 1;
	for (FDailyTaskRewardSlot& Slot : OutTask.Rewards)
	{
		Slot.Count = Take();
		Slot.Type = static_cast<EDailyTaskRewardType>(Take());
	}
	OutTask.StarsRequired = Take();
	OutTask.bUnlocked = Take() == 1;
	return true;
}

const DailyTaskLook::FRow* DailyTaskLook::Find(EDailyTaskType Type)
{
	const auto Index = static_cast<size_t>(Type);
	return Index < std::size(Rows) ? &Rows[Index] : nullptr;
}

bool DailyTaskLook::FindType(const FString& ConfigName, EDailyTaskType& OutType)
{
	for (const FRow& Row : Rows)
	{
		if (ConfigName != Row.ConfigName)
			continue;
		OutType = static_cast<EDailyTaskType>(&Row - Rows);
		return true;
	}
	return false;
}

FString DailyTaskLook::GetTitle(EDailyTaskType Type)
{
	const FRow* Row = Find(Type);
	return Row ? GetText(Row->TitleTable, Row->TitleKey) : TEXT("UNKNOWN");
}

FString DailyTaskLook::GetDescription(const FDailyTaskRewardItem& Task)
{
	const FRow* Row = Find(Task.Type);
	if (!Row)
		return TEXT("UNKNOWN");
	const FString Aim = FString::FromInt(Task.GetShownAim());
	return GetText(Tasks, Row->DescriptionKey).Replace(TEXT("\"x\""), *Aim).Replace(TEXT("<x>"), *Aim);
}

FString DailyTaskLook::GetRewardText(EDailyTaskRewardType Type, int32 Count)
{
	const FRewardRow* Row = FindReward(Type);
	return Row ? FString::Printf(TEXT("%s %d"), Row->Reward, Count) : FString();
}

FString DailyTaskLook::GetReportedText(const FDailyTaskRewardSlot& Slot)
{
	const FRewardRow* Row = FindReward(Slot.Type);
	return Row && Row->Name ? FString::Printf(TEXT("%d %s"), Slot.Count, Row->Name) : FString();
}

bool DailyTaskLook::FindRewardType(const FString& Name, EDailyTaskRewardType& OutType)
{
	for (const FRewardRow& Row : RewardRows)
	{
		if (!Row.Name || Name != Row.Name)
			continue;
		OutType = Row.Type;
		return true;
	}
	return false;
}
