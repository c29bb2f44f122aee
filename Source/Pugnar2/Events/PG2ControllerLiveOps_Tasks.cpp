#include "Events/PG2ControllerLiveOps.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Events/EventFights.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2Customizable.h"
#include "Profile/PG2PlayerProfile.h"

namespace
{
constexpr int64 SecondsPerHour = 3600;
using EKind = ELiveOpsTaskKind;

template <typename... Members>
int32 Sum(const FFightStatistic& Fight, Members... Counts)
{
	return (0 + ... + (Fight.*Counts));
}

int32 CountLeftPunches(const FFightStatistic& Fight)
{
	using S = FFightStatistic;
	return Sum(Fight, &S::LeftHeadJab, &S::LeftHeadHook, &S::LeftHeadUpper, &S::LeftBodyJab, &S::LeftBodyHook,
		&S::LeftBodyUpper, &S::LeftHeadJabMiss, &S::LeftHeadHookMiss, &S::LeftHeadUpperMiss, &S::LeftBodyJabMiss,
		&S::LeftBodyHookMiss, &S::LeftBodyUpperMiss);
}

int32 CountRightPunches(const FFightStatistic& Fight)
{
	using S = FFightStatistic;
	return Sum(Fight, &S::RightHeadJab, &S::RightHeadHook, &S::RightHeadUpper, &S::RightBodyJab, &S::RightBodyHook,
		&S::RightBodyUpper, &S::RightHeadJabMiss, &S::RightHeadHookMiss, &S::RightHeadUpperMiss, &S::RightBodyJabMiss,
		&S::RightBodyHookMiss, &S::RightBodyUpperMiss);
}

/** A fight that is over, as the tasks look at it. */
struct FFightFacts
{
	EFightResult Result = EFightResult::EFR_None;
	bool bOnline = false;
	bool bBoxingNight = false;
	FFightStatistic Player;
	FFightStatistic Opponent;
	int32 Rounds = 0;
	int32 Seconds = 0;
	/** Gloves, trunks and shoes. */
	int32 PremiumItems = 0;
	int32 ImprovedItems = 0;

	bool UsedSpecialMove() const
	{
		return Player.UsedSpecialMoves1 + Player.UsedSpecialMoves2 + Player.UsedSpecialMoves3 > 0;
	}
	bool Fulfils(const FLiveOpsTask& Task) const;
};

bool FFightFacts::Fulfils(const FLiveOpsTask& Task) const
{
	constexpr int32 ClothesCount = 3;
	if (Task.Kind == EKind::UseBoostInOnlineFight)
		return bOnline && Player.BoostUsed;
	if (!IsWin(Result))
		return false;
	switch (Task.Kind)
	{
	case EKind::WinUsingOnlyLeftPunches:
		return !UsedSpecialMove() && CountRightPunches(Player) == 0 && CountLeftPunches(Player) > 0;
	case EKind::WinUsingOnlyRightPunches:
		return !UsedSpecialMove() && CountLeftPunches(Player) == 0 && CountRightPunches(Player) > 0;
	case EKind::WinByPoints:
		return Result == EFightResult::EFR_Win;
	case EKind::NoSpecialMoves:
		return !UsedSpecialMove();
	case EKind::SuperFighter:
		return UsedSpecialMove();
	case EKind::WinWithoutGettingKnockedDown:
		return Opponent.OpponentsKDs == 0;
	case EKind::WinWithPremiumSet:
		return PremiumItems == ClothesCount;
	case EKind::GlamourGlove:
		return ImprovedItems > 0;
	case EKind::WinFightInTime:
		return Seconds <= Task.GetParamInt();
	case EKind::WinFightInRound:
		return Rounds == Task.GetParamInt();
	case EKind::WinWithoutUsingFocusPunch:
		return Player.SucessfulSuperFocuses == 0;
	case EKind::FocusedBody:
		return Player.SucessfulSuperFocuses > 0;
	case EKind::WinUsingBoosts:
		return Player.BoostUsed;
	case EKind::WinFightInBoxingNight:
		return bBoxingNight;
	case EKind::WinOnlineFight:
	case EKind::WinOnlineFightInRow:
		return bOnline;
	case EKind::KnockOutOpponentInOnlineFight:
		return bOnline && Result == EFightResult::EFR_WinByKD;
	case EKind::KnockOutOpponentInRoundXInOnlineFight:
		return bOnline && Result == EFightResult::EFR_WinByKD && Rounds == Task.GetParamInt();
	case EKind::WinOnlineFightUsingXCounterattacks:
		return bOnline && Player.SuccesfulCounterattacks >= Task.GetParamInt();
	default:
		return false;
	}
}

void AddRounds(const UPG2CurrentFightController& Fight, FFightFacts& Facts)
{
	const int32 Count = FMath::Min3(
		Fight.GetCurrentRound() + 1, Fight.PlayerRoundStatistics.Num(), Fight.OpponentRoundStatistics.Num());
	for (int32 Round = 0; Round < Count; ++Round)
	{
		Facts.Player.Merge(Fight.PlayerRoundStatistics[Round]);
		Facts.Opponent.Merge(Fight.OpponentRoundStatistics[Round]);
		Facts.Seconds += Fight.ServerFightConfig.RoundLength - Fight.PlayerRoundStatistics[Round].Timeleft;
	}
	Facts.Rounds = Count;
}

void AddClothes(const UPG2FighterProfile& Fighter, FFightFacts& Facts)
{
	for (const ECustomizableAppearanceType Slot : {ECustomizableAppearanceType::ECAT_Gloves,
			 ECustomizableAppearanceType::ECAT_Pants, ECustomizableAppearanceType::ECAT_Boots})
	{
		const FCustomizable* Item = Fighter.GetEquippedItem(Slot);
		if (!Item)
			continue;
		constexpr uint8 NotOwned = 255;
		const uint8 Level = Fighter.GetInventoryItemLevel(Slot, Item->ItemUID);
		Facts.PremiumItems += Item->OwningSet != nullptr;
		Facts.ImprovedItems += Level > 0 && Level != NotOwned;
	}
}
}

// --- Progress

void UPG2ControllerLiveOps::OnEconomyEvent(const FPG2EconomyEvent& Economy)
{
	const bool bCoins = Economy.Currency == ECurrencyType::ECT_Coins;
	if ((!bCoins && Economy.Currency != ECurrencyType::ECT_Gems) || Economy.Amount <= 0)
		return;
	if (Economy.Kind == EPG2EconomyEvent::Given)
		ReportTaskEvent(bCoins ? EKind::EarnCoins : EKind::EarnDiamonds, Economy.Amount);
	else if (Economy.Kind == EPG2EconomyEvent::Spent)
		ReportTaskEvent(bCoins ? EKind::SpendSC : EKind::SpendHC, Economy.Amount);
	// With what the row of wins and a video add to them.
	if (Economy.Kind == EPG2EconomyEvent::Given && bCoins
		&& EventFights::IsChosen(*GameInstance, ECareerEventType::CareerEventType_OnlineFight))
		ReportTaskEvent(EKind::EarnCoinsInOnlineFight, Economy.Amount);
}

void UPG2ControllerLiveOps::OnProfileChanged(const FProfileChangedEventArgs& Change)
{
	if (Change.ChangeType == EProfileChangeType::EPCT_AppearanceSlotChanged)
		ReportTaskEvent(EKind::CollectItems);
}

bool UPG2ControllerLiveOps::CanTasksProgress()
{
	const int64 Now = GameInstance->GetControllerTimedEvents()->GetTimeOfDeeds();
	return !Event.Tasks.IsEmpty() && Now > 0 && Now < Event.EndTimestamp && TryActivate();
}

bool UPG2ControllerLiveOps::ReportTaskEvent(ELiveOpsTaskKind Kind, int32 Amount, const FString& Param)
{
	if (!Event.FindTask(Kind) || !CanTasksProgress())
		return false;
	for (int32 Index = 0; Index < Event.Tasks.Num(); ++Index)
	{
		const FLiveOpsTask& Task = Event.Tasks[Index];
		const bool bLongEnough = Kind == EKind::ComboMaker && Task.GetParamInt() <= FCString::Atoi(*Param);
		if (Task.bCompleted || Task.Kind != Kind || (!Param.IsEmpty() && Task.ParamText != Param && !bLongEnough))
			continue;
		AddTaskProgress(Index, Amount);
		return true;
	}
	return false;
}

bool UPG2ControllerLiveOps::CanProgress(const FLiveOpsTask& Task) const
{
	if (Task.bCompleted || !Task.bUnlocked || (Task.IsOncePerFight() && Task.bProgressedThisFight)
		|| GetProfile().GetServerValue(EPlayerStep::MapLesson) < 1 || FFightMode::Chosen(*GameInstance).bLesson)
		return false;
	if (Task.Kind != EKind::DefeatBoxingNightBosses)
		return true;
	// Each night counts once.
	const UPG2ControllerBoxingNight* Nights = GameInstance->GetControllerBoxingNight();
	const FString NightKey = TEXT("BN") + FString::FromInt(Nights ? Nights->GetCurrentNightIndex() : 0);
	FKeyedRecord& Record = GetProfile().GetLiveOpsData();
	if (Record.GetInt(NightKey) != 0)
		return false;
	Record.SetInt(NightKey, 1);
	return true;
}

void UPG2ControllerLiveOps::AddTaskProgress(int32 TaskIndex, int32 Amount)
{
	if (!Event.Tasks.IsValidIndex(TaskIndex) || !CanTasksProgress() || !CanProgress(Event.Tasks[TaskIndex]))
		return;
	FLiveOpsTask& Task = Event.Tasks[TaskIndex];
	Task.bProgressedThisFight = true;
	Task.Progress = static_cast<int32>(FMath::Clamp<int64>(int64(Task.Progress) + Amount, 0, Task.Target));
	if (Task.Progress == Task.Target)
		CompleteTask(TaskIndex);
	OnTaskProgress.Broadcast(Event, TaskIndex);
	SaveToProfile();
}

void UPG2ControllerLiveOps::CompleteTask(int32 TaskIndex)
{
	Event.Tasks[TaskIndex].bCompleted = true;
	FPG2EventParameters Parameters = MakeReport(TaskIndex);
	Parameters.Texts.Add(TEXT("is_skipped"), LexToString(Event.Tasks[TaskIndex].bSkipped));
	OnReport.Broadcast(TEXT("liveOps_completedTask"), Parameters);
	OnTaskCompletedUnlocks(TaskIndex);
}

void UPG2ControllerLiveOps::EvaluateFightTasks()
{
	if (Event.Tasks.IsEmpty())
		return;
	FFightFacts Facts;
	Facts.Result = Career->GetLastFightResult();
	const ECareerEventType Type = Career->GetCurrentStageTier().EventType;
	Facts.bOnline = Type == ECareerEventType::CareerEventType_OnlineFight;
	Facts.bBoxingNight = Type == ECareerEventType::CareerEventType_BoxingNight;
	if (const UPG2CurrentFightController* Fight = GameInstance->GetFightController())
		AddRounds(*Fight, Facts);
	if (const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter())
		AddClothes(*Fighter, Facts);

	for (int32 Index = 0; Index < Event.Tasks.Num(); ++Index)
	{
		FLiveOpsTask& Task = Event.Tasks[Index];
		const bool bRowEnds = Task.Kind == EKind::WinOnlineFightInRow && Facts.bOnline && !IsWin(Facts.Result)
			&& Facts.Result != EFightResult::EFR_Draw;
		if (bRowEnds && !Task.bCompleted)
			Task.Progress = 0;
		else if (!Task.bCompleted && Facts.Fulfils(Task))
			AddTaskProgress(Index, 1);
	}
	for (FLiveOpsTask& Task : Event.Tasks)
		Task.bProgressedThisFight = false;
	SaveToProfile();
}

int32 UPG2ControllerLiveOps::GetTaskParamInt(ELiveOpsTaskKind Kind)
{
	const FLiveOpsTask* Task = Event.FindTask(Kind);
	return Task ? Task->GetParamInt() : 0;
}

// --- Locks

void UPG2ControllerLiveOps::UnlockTasks()
{
	const int32 Completed = Event.CountCompletedTasks();
	for (int32 Index = 0; Index < Event.Tasks.Num(); ++Index)
	{
		FLiveOpsTask& Task = Event.Tasks[Index];
		if (!Task.bUnlocked && Task.TasksToUnlock >= 1 && Completed >= Task.TasksToUnlock)
			Task.bUnlocked = true;
		if (!Task.bUnlocked && Task.TimeToUnlock >= 1)
			UpdateTaskUnlockTimer(Index, false);
	}
}

void UPG2ControllerLiveOps::ClearUnlockTimers()
{
	for (auto& [Index, Timer] : UnlockTimers)
	{
		if (GameInstance.IsValid())
			GameInstance->GetTimerManager().ClearTimer(Timer);
	}
	UnlockTimers.Empty();
}

void UPG2ControllerLiveOps::UpdateTaskUnlockTimer(int32 TaskIndex, bool bPreviousCompleted)
{
	if (!Event.Tasks.IsValidIndex(TaskIndex) || !TryActivate())
		return;
	FLiveOpsTask& Task = Event.Tasks[TaskIndex];
	const int64 Now = GetCurrentTimestamp();
	const int64 UnlockTime = Event.StartTimestamp + Task.TimeToUnlock * SecondsPerHour;
	FTimerHandle& Timer = UnlockTimers.FindOrAdd(TaskIndex);
	if (bPreviousCompleted ? Task.bUnlockedByDefault : UnlockTime <= Now)
	{
		GameInstance->GetTimerManager().ClearTimer(Timer);
		Task.bUnlocked = true;
		OnTaskProgress.Broadcast(Event, TaskIndex);
	}
	else if (!bPreviousCompleted)
		GameInstance->GetTimerManager().SetTimer(Timer,
			FTimerDelegate::CreateWeakLambda(this, [this, TaskIndex] { UpdateTaskUnlockTimer(TaskIndex, false); }),
			static_cast<float>(UnlockTime - Now));
}

void UPG2ControllerLiveOps::OnTaskCompletedUnlocks(int32 CompletedIndex)
{
	UnlockTasks();
	const int32 Next = CompletedIndex + 1;
	if (Event.Tasks.IsValidIndex(Next) && !Event.Tasks[Next].bUnlocked && Event.Tasks[Next].TimeToUnlock >= 1)
		UpdateTaskUnlockTimer(Next, true);
}

// --- What the player does on the event's screen

void UPG2ControllerLiveOps::SkipTask(int32 TaskIndex)
{
	if (!Event.Tasks.IsValidIndex(TaskIndex) || Event.Tasks[TaskIndex].bCompleted)
		return;
	FLiveOpsTask& Task = Event.Tasks[TaskIndex];
	Task.Progress = Task.Target;
	// Who pays to be rid of a task gets nothing for it.
	Task.bSkipped = Task.bClaimed = Task.bCompletedBySkip = true;
	FPG2EventParameters Parameters = MakeReport(TaskIndex);
	Parameters.Texts.Add(TEXT("skipPrice"), FString::Printf(TEXT("%d %s"), Task.SkipPrice, *Task.SkipCurrency));
	OnReport.Broadcast(TEXT("liveOps_skipTask"), Parameters);
	CompleteTask(TaskIndex);
	SaveToProfile();
}

void UPG2ControllerLiveOps::OnSkipVideoWatched(int32 TaskIndex)
{
	if (!Event.Tasks.IsValidIndex(TaskIndex))
		return;
	--Event.Tasks[TaskIndex].SkipVideoCount;
	SaveToProfile();
}

void UPG2ControllerLiveOps::SetTaskWUFlag(int32 TaskIndex)
{
	if (!Event.Tasks.IsValidIndex(TaskIndex))
		return;
	Event.Tasks[TaskIndex].bUnlockFlagWU = true;
	SaveToProfile();
}

void UPG2ControllerLiveOps::SetTaskCTFlag(bool bValue, int32 TaskIndex)
{
	if (!Event.Tasks.IsValidIndex(TaskIndex))
		return;
	Event.Tasks[TaskIndex].bCompletedBySkip = bValue;
	SaveToProfile();
}

void UPG2ControllerLiveOps::SetTaskReward(int32 TaskIndex, const FString& Reward)
{
	if (Event.Tasks.IsValidIndex(TaskIndex) && !Event.Tasks[TaskIndex].bClaimed)
		Event.Tasks[TaskIndex].Reward = Reward;
}

void UPG2ControllerLiveOps::ClaimTaskReward(int32 TaskIndex, bool bAutoClaim)
{
	if (!Event.Tasks.IsValidIndex(TaskIndex) || !Event.Tasks[TaskIndex].bCompleted || Event.Tasks[TaskIndex].bClaimed)
		return;
	FLiveOpsTask& Task = Event.Tasks[TaskIndex];
	Task.bClaimed = true;
	// The end of the event shows what it was.
	Task.Reward = ChooseReward(*GameInstance, Task.Reward);
	GrantEventReward(*GameInstance, Task.Reward, TEXT("LiveOps"));
	SaveToProfile();
	FPG2EventParameters Parameters = MakeReport(TaskIndex);
	Parameters.Texts.Add(TEXT("autoClaim"), LexToString(bAutoClaim));
	OnReport.Broadcast(TEXT("liveOps_claimReward"), Parameters);
}

void UPG2ControllerLiveOps::ClaimAllCompletedRewards()
{
	for (int32 Index = 0; Index < Event.Tasks.Num(); ++Index)
		ClaimTaskReward(Index, true);
}

void UPG2ControllerLiveOps::OnHostBeaten()
{
	// Another event may have begun meanwhile, with a host of its own.
	if (Event.bMainRewardClaimed || Event.EndTimestamp != HostFightEnd)
		return;
	Event.bMainRewardClaimed = true;
	SaveToProfile();
	FPG2EventParameters Parameters = MakeReport();
	Parameters.Texts.Add(TEXT("autoClaim"), LexToString(false));
	OnReport.Broadcast(TEXT("liveOps_claimMainReward"), Parameters);
}

// --- Reports

FPG2EventParameters UPG2ControllerLiveOps::MakeReport(int32 TaskIndex) const
{
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("title"), Event.Title);
	Parameters.Texts.Add(TEXT("endDate"), Event.EndTimeText);
	if (TaskIndex != INDEX_NONE)
		Parameters.Integers.Add(TEXT("taskIndex"), TaskIndex + 1);
	return Parameters;
}

void UPG2ControllerLiveOps::SendEventAnalytics(const FString& EventName, const FString& Where) const
{
	FPG2EventParameters Parameters = MakeReport();
	Parameters.Texts.Add(TEXT("where"), Where);
	Parameters.Integers.Add(TEXT("numberOfTasks"), Event.Tasks.Num());
	Parameters.Integers.Add(TEXT("completedTasks"), Event.CountCompletedTasks());
	for (int32 Index = 0; Index < Event.Tasks.Num(); ++Index)
	{
		const FLiveOpsTask& Task = Event.Tasks[Index];
		Parameters.Texts.Add(TEXT("task") + FString::FromInt(Index + 1),
			FString::Printf(TEXT("%d,%d,%s"), Task.Progress, Task.Target, FLiveOpsTask::KindToString(Task.Kind)));
	}
	OnReport.Broadcast(EventName, Parameters);
}

// --- What developers type

void UPG2ControllerLiveOps::DebugSetEndTime(int32 Seconds)
{
	EventEnd = Event.EndTimestamp = GetCurrentTimestamp() + Seconds;
	SaveToProfile();
}

void UPG2ControllerLiveOps::DebugCompleteAllTasks()
{
	for (FLiveOpsTask& Task : Event.Tasks)
	{
		Task.Progress = Task.Target;
		Task.bCompleted = Task.bUnlocked = true;
	}
	SaveToProfile();
}

void UPG2ControllerLiveOps::DebugCompleteTask(int32 Number)
{
	if (Event.Tasks.IsValidIndex(Number - 1))
		AddTaskProgress(Number - 1, Event.Tasks[Number - 1].Target);
}
