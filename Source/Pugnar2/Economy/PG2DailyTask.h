#pragma once

#include "Core/String.h"
#include "Object/TypeRegistry.h"

/** What the player is asked to do. Saves know these numbers. */
enum class EDailyTaskType : int32
{
	DT_LOTTERY,
	DT_STATISTICS,
	DT_MINIGAMES,
	DT_SPECIAL_MOVE,
	DT_TOURNAMENT,
	DT_CUSTOMIZATION,
	DT_UNIQUE_BOSS,
	DT_USE_SUPER_FOCUS,
	DT_USE_SPECIAL_MOVE,
	DT_USE_HAYMAKER,
	DT_LEGENDARY_BOSS,
	DT_ONLINE_FIGHT,
	DT_KO,
	DT_BOOSTS,
	DT_UPGRADE_IN_CUSTOMIZATION,
	DT_SIDE_EVENT,
	DT_FRIENDS,
	DT_PARRY,
	DT_DODGE,
	DT_PREMIUM_SET,
	/** All others of the day. */
	DT_ALL_TASKS
};

enum class EDailyTaskRewardType : int32
{
	XP,
	COINS,
	DIAMONDS,
	RANDOM_BOOST,
	RANDOM_MINIGAME,
	BRONZE_CARD,
	CONDITION_REFILL,
	FULL_CONDITION_REFILL,
	SILVER_CARD,
	GOLD_CARD,
	UNLIMITED_ENERGY,
	ROAD_TO_GLORY_TOKENS
};

struct FDailyTaskRewardSlot
{
	int32 Count = 0;
	EDailyTaskRewardType Type = EDailyTaskRewardType::XP;
};

/** One task of the day, and how far the player is. */
struct FDailyTaskRewardItem
{
	static constexpr int32 RewardCount = 3;

	EDailyTaskType Type = EDailyTaskType::DT_LOTTERY;
	FDailyTaskRewardSlot Rewards[RewardCount];
	int32 StepsRequired = 0;
	int32 Progress = 0;
	/** Points that make one step; 0 where steps are counted one by one. */
	int32 TriggerValue = 0;
	int32 TriggerProgress = 0;
	bool bClaimed = false;
	bool bClaimFinished = false;
	bool bRewardsGranted = false;
	/** Stars of the career that open the task. */
	int32 StarsRequired = 0;
	bool bUnlocked = false;

	bool IsComplete() const { return Progress >= StepsRequired; }
	bool IsClaimable() const { return bUnlocked && IsComplete() && !bClaimed && !bClaimFinished; }
	/** What the player reads as the aim. */
	int32 GetShownAim() const { return Type == EDailyTaskType::DT_MINIGAMES ? TriggerValue : StepsRequired; }

	/** As the save has it. */
	FString ToText() const;
	/** False for a text that is no task. One of an unknown type is one. */
	static bool Parse(const FString& Text, FDailyTaskRewardItem& OutTask);
	bool IsKnownType() const { return Type >= EDailyTaskType::DT_LOTTERY && Type <= EDailyTaskType::DT_ALL_TASKS; }
};

/** Of the career, by day or by night. */
struct FDailyTaskStage
{
	bool bNight = false;
	int32 Chapter = 0;
	int32 Stage = 0;
};

/** Names, texts and pictures of tasks and their rewards. */
namespace DailyTaskLook
{
struct FRow
{
	/** "Special_Move": section, name and picture are called after it. */
	const TCHAR* Word;
	const TCHAR* TitleTable;
	const TCHAR* TitleKey;
	const TCHAR* DescriptionKey;
	/** The word in the picture's name, where it is another one. */
	const TCHAR* Icon = nullptr;

	/** Of the configuration. */
	FString GetSection() const;
	/** For analytics. */
	FString GetName() const;
	FString GetIcon() const;
};
/** Null for an unknown type. */
const FRow* Find(EDailyTaskType Type);
/** False for a section that no task has. */
bool FindType(const FString& Section, EDailyTaskType& OutType);
FString GetTitle(EDailyTaskType Type);
/** With the number that the player has to reach. */
FString GetDescription(const FDailyTaskRewardItem& Task);

/** "Coins 50", as it is given. */
FString GetRewardText(EDailyTaskRewardType Type, int32 Count);
/** "50 COINS", as reports have it. */
FString GetReportedText(const FDailyTaskRewardSlot& Slot);
bool FindRewardType(const FString& Name, EDailyTaskRewardType& OutType);
}
