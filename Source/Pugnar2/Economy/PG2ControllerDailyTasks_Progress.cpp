#include "Economy/PG2ControllerDailyTasks.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Events/Deeds.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerTournaments.h"
#include "Fighter/PG2BoostEffect.h"
#include "Career/CareerTableSelection.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/SettingFactor.h"
#include "Social/PG2ControllerFriends.h"
#include "Store/PG2StoreUtils.h"
#include "Training/PG2TutorialManager.h"

using EType = EDailyTaskType;

/** Those who read the reports know them by these names. */
static const TCHAR* GetSource(EDailyTaskRewardType Type)
{
	switch (Type)
	{
	case EDailyTaskRewardType::RANDOM_MINIGAME:
		return TEXT("DailyTasks");
	case EDailyTaskRewardType::BRONZE_CARD:
	case EDailyTaskRewardType::SILVER_CARD:
	case EDailyTaskRewardType::GOLD_CARD:
		return TEXT("DailyTask");
	default:
		return TEXT("DailyTaskReward");
	}
}

// --- Which tasks are open

TOptional<FDailyTaskStage> UPG2ControllerDailyTasks::FindStageOf(EType Type) const
{
	const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	if (!Career)
		return {};
	UPG2NewCareer& Tables = *Career->GetNewCareerManager();
	const auto IsMeant = [&](int32 Chapter, int32 Stage)
	{
		// Nobody boxes a second time against a boss whom he has beaten.
		return FFightMode::Of(Career->GetStageInfo(Chapter, Stage).EventType).DailyTask == Type
			&& !(Type == EType::DT_LEGENDARY_BOSS && Tables.IsStageWon(Chapter, Stage));
	};
	for (const bool bNight : {Tables.IsSecondTableActive(), !Tables.IsSecondTableActive()})
	{
		if (bNight && !Tables.IsCareerNightUnlocked())
			continue;
		const FCareerTableSelection Selection(Tables, bNight);
		for (int32 Chapter = Career->GetChapterCount() - 1; Chapter >= 0; --Chapter)
		{
			for (int32 Stage = Career->GetStageCount(Chapter, true) - 1; Stage >= 0; --Stage)
			{
				if (Career->IsStageUnlocked(Chapter, Stage) && IsMeant(Chapter, Stage))
					return FDailyTaskStage{bNight, Chapter, Stage};
			}
		}
	}
	return {};
}

int32 UPG2ControllerDailyTasks::CountTrainableLevels() const
{
	const UPG2FighterCreatorStatsManager* Limits = GetGameInstance()->GetFighterCreatorStatsManager();
	const UPG2FighterProfile* Fighter = GetGameInstance()->GetPlayerProfile()->GetCurrentFighter();
	int32 Count = 0;
	for (int32 Stat = 0; Limits && Stat < TrainedStatCount; ++Stat)
		Count += FMath::Max(Limits->GetStatMaximum(Stat) - Fighter->GetStat(static_cast<EFighterStat>(Stat)), 0);
	return Count;
}

TArray<FString> UPG2ControllerDailyTasks::FindUpgradableItems() const
{
	const UPG2ControllerItems* Items = GetGameInstance()->GetControllerItems();
	const UPG2FighterProfile* Fighter = GetGameInstance()->GetPlayerProfile()->GetCurrentFighter();
	TArray<FString> Found;
	for (const FString& UID : Items->GetItemsOfCategory(ECustomizableAppearanceType::ECAT_Max))
	{
		const FCustomizable* Item = Items->FindItem(UID);
		if (Item && Fighter->HasItem(Item->Category, UID)
			&& Fighter->GetInventoryItemLevel(Item->Category, UID) + 1 < Item->GetLevelCount())
			Found.Add(UID);
	}
	return Found;
}

int32 UPG2ControllerDailyTasks::CountSpecialMoves() const
{
	const UPG2FighterProfile* Fighter = GetGameInstance()->GetPlayerProfile()->GetCurrentFighter();
	int32 Count = 0;
	for (const FString& UID : GetGameInstance()->GetControllerItems()->GetSpecialMoveList())
		Count += Fighter->HasSpecialMove(UID);
	return Count;
}

bool UPG2ControllerDailyTasks::IsAvailable(const FDailyTaskRewardItem& Task) const
{
	switch (Task.Type)
	{
	// Each step leaves less to improve: once open, these two stay.
	case EType::DT_STATISTICS:
		return Task.bUnlocked || CountTrainableLevels() >= FMath::Max(Task.StepsRequired, 1);
	case EType::DT_UPGRADE_IN_CUSTOMIZATION:
		return Task.bUnlocked || FindUpgradableItems().Num() >= Task.StepsRequired;
	case EType::DT_SPECIAL_MOVE:
		return CountSpecialMoves() > 1;
	case EType::DT_USE_SPECIAL_MOVE:
		return CountSpecialMoves() > 0;
	case EType::DT_USE_SUPER_FOCUS:
		return GetGameInstance()->GetControllerCareer()->IsSuperFocusAvailable();
	case EType::DT_ONLINE_FIGHT:
	{
		const UPG2ControllerOnlineFight* Fights = GetGameInstance()->GetControllerOnlineFight();
		return Fights && Fights->IsAvailable();
	}
	case EType::DT_LEGENDARY_BOSS:
		return Task.bUnlocked || FindStageOf(Task.Type);
	case EType::DT_SIDE_EVENT:
		return FindStageOf(Task.Type).IsSet();
	case EType::DT_PARRY:
		return GetGameInstance()->GetPlayerProfile()->GetOptions().ParryControls != 0;
	case EType::DT_PREMIUM_SET:
	{
		const UPG2ControllerItems* Items = GetGameInstance()->GetControllerItems();
		return Items->ItemSets.ContainsByPredicate(
			[Items](const FCustomizableSet& Set) { return Items->IsItemSetOwned(Set); });
	}
	case EType::DT_TOURNAMENT:
	{
		const UPG2ControllerTournaments* Tournaments = GetGameInstance()->GetControllerTournaments();
		return Tournaments && Tournaments->GetActiveTournament() && Tournaments->IsUnlocked();
	}
	case EType::DT_FRIENDS:
	{
		const UPG2ControllerFriends* Friends = GetGameInstance()->GetFriendsController();
		return Friends && !Friends->GetFriendIds().IsEmpty();
	}
	case EType::DT_UNIQUE_BOSS:
		return false;
	default:
		return true;
	}
}

bool UPG2ControllerDailyTasks::IsEverythingDone() const
{
	bool bAllComplete = true, bAllClaimed = true;
	for (const FDailyTaskRewardItem& Task : Tasks)
	{
		bAllComplete &= !Task.bUnlocked || Task.IsComplete();
		bAllClaimed &= !Task.bUnlocked || Task.bClaimed;
	}
	return GetUnlockedTaskCount() > 0 && (bAllComplete || bAllClaimed);
}

void UPG2ControllerDailyTasks::UpdateUnlocks(bool bInitial)
{
	// A day may begin in the middle of a fight.
	if (bDirty && !bInitial)
		return CheckAllTasks();
	const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	const int32 Stars = Career ? Career->GetTotalStars() : 0;
	// Nothing opens any more once the player is through for today.
	const bool bThrough = !bInitial && IsEverythingDone();
	for (FDailyTaskRewardItem& Task : Tasks)
	{
		const bool bWasUnlocked = Task.bUnlocked;
		if (IsAvailable(Task))
			Task.bUnlocked = Stars >= Task.StarsRequired && (Task.bUnlocked || !bThrough);
		else
			Task.bUnlocked = Task.bUnlocked && (Task.bClaimed || Task.IsComplete());
		if (Task.bUnlocked && !bWasUnlocked && !bInitial)
			GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(
				TEXT("[DailyTasks] Player unlocked task ") + DailyTaskLook::Find(Task.Type)->GetName());
	}
	RefreshClaimableCount();
	CheckAllTasks();
}

// --- Steps

/** All of it. */
static bool IsWearingPremiumSet(const UPG2FighterProfile& Fighter)
{
	const FCustomizable* Gloves = Fighter.GetEquippedItem(ECustomizableAppearanceType::ECAT_Gloves);
	return Gloves && Gloves->OwningSet
		&& std::ranges::all_of(Gloves->OwningSet->Items,
			[&Fighter](const FCustomizable* Item)
			{ return Item && Fighter.IsItemEquipped(Item->Category, Item->ItemUID); });
}

void UPG2ControllerDailyTasks::ReportFight(ECareerEventType Event, EFightResult Result)
{
	const FFightMode& Mode = FFightMode::Of(Event);
	if (Result == EFightResult::EFR_WinByKD)
		AddProgress(EType::DT_KO);
	if (Mode.DailyTask != FFightMode::NoDailyTask && (IsWin(Result) || !Mode.bDailyTaskNeedsWin))
		AddProgress(Mode.DailyTask);
	if (IsWin(Result) && IsWearingPremiumSet(*GetGameInstance()->GetPlayerProfile()->GetCurrentFighter()))
		AddProgress(EType::DT_PREMIUM_SET);
}

/** What the trainer asks for is no task. */
bool UPG2ControllerDailyTasks::IsInLesson() const
{
	const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	const APG2GameStateFight* Fight = GetGameStateFight(GetGameInstance());
	return (Fight && Fight->TutorialManager && Fight->TutorialManager->IsRunning())
		|| (Career && Career->GetNewCareerManager() && Career->GetNewCareerManager()->IsCurrentCareerEventTutorial());
}

/** Begins a new day if it is time. */
bool UPG2ControllerDailyTasks::CountsNow()
{
	if (!HasBegun())
		Update(false);
	if (!HasBegun())
		return false;
	if (IsDayOver())
		BeginDay();
	return State == EDailyTaskDay::Active && !GetGameInstance()->IsOfflineMode() && !IsInLesson();
}

void UPG2ControllerDailyTasks::AddProgress(EDailyTaskType Type)
{
	if (!CountsNow())
		return;
	if (Type != EType::DT_ALL_TASKS)
		UpdateUnlocks(false);
	CountSteps(Type);
	RefreshClaimableCount();
}

void UPG2ControllerDailyTasks::CountSteps(EDailyTaskType Type)
{
	// Whoever hears of it may begin another day.
	for (int32 Index = 0; Index < Tasks.Num(); ++Index)
	{
		if (Tasks[Index].Type == Type)
			CountStep(Tasks[Index]);
	}
}

void UPG2ControllerDailyTasks::CountStep(FDailyTaskRewardItem& Task)
{
	if (!Task.bUnlocked || Task.bClaimed || Task.IsComplete())
		return;
	const EType Type = Task.Type;
	const int32 Progress = ++Task.Progress, Required = Task.StepsRequired;
	if (Progress >= Required)
	{
		ReportCompletion(Type);
		Deeds::Tell(GetGameInstance(), EDeed::DailyTaskDone);
	}
	OnTaskProgress.Broadcast(Type, Progress, Required);
	CheckAllTasks();
	SaveState();
}

void UPG2ControllerDailyTasks::ReportCompletion(EDailyTaskType Type) const
{
	int32 Done = 0;
	for (const FDailyTaskRewardItem& Task : Tasks)
		Done += Task.bUnlocked && Task.IsComplete();
	UPG2ControllerAnalytics& Analytics = *GetGameInstance()->GetControllerAnalytics();
	const FString Name = DailyTaskLook::Find(Type)->GetName();
	const TMap<FString, FString> Values = {{TEXT("Name of task"), Name}};
	const auto Report = [&](const FString& TaskName) {
		Analytics.LogEvent(TEXT("tasks.completedTask"), {.Texts = {{TEXT("taskName"), TaskName}}});
	};
	if (Done == 1)
		Analytics.LogDesignEvent(TEXT("[DailyTasks] Player completed first task in day"), Values);
	if (Done == GetUnlockedTaskCount())
	{
		Analytics.LogDesignEvent(TEXT("[DailyTasks] Player completed all unlocked tasks"));
		Report(TEXT("ALL_TASKS"));
	}
	Analytics.LogDesignEvent(TEXT("[DailyTasks] Player completed any task"), Values);
	Analytics.LogDesignEvent(TEXT("[DailyTasks] Player completed task ") + Name);
	Report(Name);
}

void UPG2ControllerDailyTasks::AddProgressAmount(EDailyTaskType Type, int32 Amount)
{
	if (Amount <= 0 || !CountsNow())
		return;
	UpdateUnlocks(false);
	for (int32 Index = 0; Index < Tasks.Num(); ++Index)
	{
		FDailyTaskRewardItem& Task = Tasks[Index];
		if (Task.Type != Type || !Task.bUnlocked || Task.bClaimed || Task.TriggerValue <= 0)
			continue;
		Task.TriggerProgress = static_cast<int32>(FMath::Min<int64>(int64(Task.TriggerProgress) + Amount, MAX_int32));
		if (Task.TriggerProgress >= Task.TriggerValue && !Task.IsComplete())
		{
			Task.TriggerProgress -= Task.TriggerValue;
			CountStep(Task);
		}
		SaveState();
	}
	RefreshClaimableCount();
}

void UPG2ControllerDailyTasks::CheckAllTasks()
{
	int32 Open = 0;
	for (const FDailyTaskRewardItem& Task : Tasks)
	{
		if (Task.Type == EType::DT_ALL_TASKS || !Task.bUnlocked)
			continue;
		++Open;
		if (!Task.IsComplete())
			return;
	}
	const FDailyTaskRewardItem* AllTasks = FindTask(EType::DT_ALL_TASKS);
	if (Open > 0 && AllTasks && AllTasks->Progress == 0)
		CountSteps(EType::DT_ALL_TASKS);
}

void UPG2ControllerDailyTasks::RefreshClaimableCount()
{
	ClaimableCount = 0;
	for (const FDailyTaskRewardItem& Task : Tasks)
		ClaimableCount += Task.IsClaimable();
	OnTasksChanged.Broadcast();
}

// --- Rewards

bool UPG2ControllerDailyTasks::ClaimTask(EDailyTaskType Type, UPG2PlayerProfileManager& Purse)
{
	FDailyTaskRewardItem* Task = Tasks.FindByPredicate([Type](const FDailyTaskRewardItem& Other)
		{ return Other.Type == Type && Other.IsClaimable() && !Other.bRewardsGranted; });
	if (!Task)
		return false;
	Task->bClaimed = Task->bClaimFinished = Task->bRewardsGranted = true;
	for (const FDailyTaskRewardSlot& Slot : Task->Rewards)
		GiveReward(Purse, Slot);
	const FString Name = DailyTaskLook::Find(Type)->GetName();
	TMap<FString, FString> Report = {{TEXT("taskName"), Name}};
	int32 Number = 0;
	for (const FDailyTaskRewardSlot& Slot : Task->Rewards)
		Report.Add(FString::Printf(TEXT("reward%d"), ++Number), DailyTaskLook::GetReportedText(Slot));
	UPG2ControllerAnalytics& Analytics = *GetGameInstance()->GetControllerAnalytics();
	Analytics.LogDesignEvent(TEXT("[DailyTasks] Player claimed reward of daily tasks"), {{TEXT("Name of task"), Name}});
	Analytics.LogEvent(TEXT("tasks.claimReward"), {.Texts = Report});
	Deeds::Tell(GetGameInstance(), EDeed::DailyTaskRewardClaimed);
	SaveState();
	RefreshClaimableCount();
	return true;
}

int32 UPG2ControllerDailyTasks::GetRewardAmount(const FDailyTaskRewardSlot& Slot) const
{
	const UPG2FighterProfile& Fighter = *GameInstance->GetPlayerProfile()->GetCurrentFighter();
	const UPG2BoostEffect* Perk = Fighter.FindEquippedPerk(EBoostEffect::EBE_BiggerDailyTaskReward);
	const float Bonus = Perk ? Perk->Value / 100.0f : 0.0f;
	const int32 Amount = SettingFactor::MultiplyAndCut(Slot.Count, 1.0f + Bonus);
	// One refill alone would hardly be a reward.
	constexpr int32 RefillsPerUnit = 3;
	const bool bRefill =
		Slot.Type == EDailyTaskRewardType::CONDITION_REFILL || Slot.Type == EDailyTaskRewardType::FULL_CONDITION_REFILL;
	return bRefill ? Amount * RefillsPerUnit : Amount;
}

void UPG2ControllerDailyTasks::GiveReward(UPG2PlayerProfileManager& Purse, const FDailyTaskRewardSlot& Slot) const
{
	PG2StoreUtils::GrantReward(
		Purse, DailyTaskLook::GetRewardText(Slot.Type, GetRewardAmount(Slot)), GetSource(Slot.Type));
}

void UPG2ControllerDailyTasks::GiveUnclaimedRewards() const
{
	FLeftRewards Left;
	for (const FDailyTaskRewardItem& Task : Tasks)
	{
		for (const FDailyTaskRewardSlot& Slot : Task.Rewards)
		{
			if (Task.IsClaimable() && Slot.Count > 0)
				Left.FindOrAdd(GetSource(Slot.Type))
					.Add(DailyTaskLook::GetRewardText(Slot.Type, GetRewardAmount(Slot)));
		}
	}
	GiveLeftRewards(*GameInstance, Left);
}
