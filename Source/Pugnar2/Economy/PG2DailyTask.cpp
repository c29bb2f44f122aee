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
	{TEXT("Lottery"), TEXT("FRIENDS"), TEXT("FRLOTTERY"), TEXT("DT_DES_DRAW")},
	{TEXT("Statistics"), Tasks, TEXT("DT_TITLE_STAT"), TEXT("DT_DES_UPG"), TEXT("statistic")},
	{TEXT("Minigames"), Tasks, TEXT("DT_TITLE_MINI"), TEXT("DT_DES_EARN")},
	{TEXT("Special_Move"), TEXT("CAREER"), TEXT("ITEM_CATEGORY_1"), TEXT("DT_DES_CHNG")},
	{TEXT("Tournament"), Tasks, TEXT("DT_TITLE_TOUR"), TEXT("DT_DES_TPART")},
	{TEXT("Customization"), TEXT("FIGHTER_CREATOR"), TEXT("CUSTOMIZATION"), TEXT("DT_DES_CEQ")},
	{TEXT("Unique_Boss"), TEXT("UNIQUE_BOSS_POPUP"), TEXT("UNIQUE BOSS"), TEXT("DT_DES_FUB")},
	{TEXT("Use_Super_Focus"), Tasks, TEXT("DT_TITLE_SFOC"), TEXT("DT_DES_USF"), TEXT("use_superfocus")},
	{TEXT("Use_Special_Move"), Tasks, TEXT("DT_TITLE_SMOV"), TEXT("DT_DES_USM"), TEXT("use_specialmove")},
	{TEXT("Use_Haymaker"), Tasks, TEXT("DT_TITLE_HAY"), TEXT("DT_DES_UHM"), TEXT("haymaker")},
	{TEXT("Legendary_Boss"), Tasks, TEXT("DT_TITLE_LBSS"), TEXT("DT_DES_WLB")},
	{TEXT("Online_Fight"), Tasks, TEXT("DT_TITLE_OFGHT"), TEXT("DT_DES_POF")},
	{TEXT("Ko"), Tasks, TEXT("DT_TITLE_KO"), TEXT("DT_DES_WBKO")},
	{TEXT("Boosts"), Tasks, TEXT("DT_TITLE_BOOST"), TEXT("DT_DES_USB")},
	{TEXT("Upgrade_In_Customization"), Tasks, TEXT("DT_TITLE_UPG"), TEXT("DT_DES_UEC")},
	{TEXT("Side_Event"), Tasks, TEXT("DT_TITLE_SEVENT"), TEXT("DT_DES_FSE")},
	{TEXT("Friends"), TEXT("FRIENDS"), TEXT("FRFRIENDS"), TEXT("DT_DES_PAF")},
	{TEXT("Parry"), TEXT("POSTFIGHT"), TEXT("PFPARRY"), TEXT("DT_DES_PP")},
	{TEXT("Dodge"), TEXT("OPTIONS"), TEXT("OPTDODGE"), TEXT("DT_DES_PD")},
	{TEXT("Premium_Set"), Tasks, TEXT("DT_TITLE_PSET"), TEXT("DT_DES_WPS")},
	{TEXT("All_Tasks"), Tasks, TEXT("DT_TITLE_AT"), TEXT("DT_DES_DADT")},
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

FString DailyTaskLook::FRow::GetSection() const
{
	return FString(TEXT("DailyTask_")) + Word;
}

FString DailyTaskLook::FRow::GetName() const
{
	return TEXT("DT_") + FString(Word).ToUpper();
}

FString DailyTaskLook::FRow::GetIcon() const
{
	return FString::Printf(TEXT("IT_%s_daily_tasks"), Icon ? Icon : *FString(Word).ToLower());
}

bool DailyTaskLook::FindType(const FString& Section, EDailyTaskType& OutType)
{
	for (const FRow& Row : Rows)
	{
		if (Section != Row.GetSection())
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
