#include "Economy/PG2ControllerDailyTasks.h"

#include "Core/Json/JsonObject.h"
#include "Core/Json/JsonSerializer.h"
#include "Core/Optional.h"
#include "Economy/PG2ControllerPushNotifications.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Object/TypeRegistry.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/ConfigSection.h"
#include "Shared/GameText.h"
#include "Shared/ServerTime.h"

namespace
{
const TCHAR* const ConfigSection = TEXT("DailyTasksConfig");
const TCHAR* const ReminderId = TEXT("DailyTasksReminder");
constexpr float UpdateSeconds = 60.0f;

int64 GetNow()
{
	return ServerTime::GetLocalNow();
}
}

void UPG2ControllerDailyTasks::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	InGameInstance->OnApplicationHasReactivated.AddWeakLambda(this,
		[this]
		{
			if (HasBegun() && !IsInRing())
				Update(false);
		});
	InGameInstance->GetTimerManager().SetTimer(
		UpdateTimer, this, &UPG2ControllerDailyTasks::OnUpdateTimer, UpdateSeconds, true);
}

void UPG2ControllerDailyTasks::OnProfileReplaced()
{
	// What wasn't saved yet belonged to the other profile.
	bDirty = false;
	if (!HasBegun() && !bWaitsForClock)
		return;
	Update(false);
	OnNewTasks.Broadcast();
}

const UPG2ControllerOnlineSettings& UPG2ControllerDailyTasks::GetSettings() const
{
	return *GetGameInstance()->GetControllerOnlineSettings();
}

const FDailyTaskRewardItem* UPG2ControllerDailyTasks::FindTask(EDailyTaskType Type) const
{
	return Tasks.FindByPredicate([Type](const FDailyTaskRewardItem& Task) { return Task.Type == Type; });
}

int32 UPG2ControllerDailyTasks::GetUnlockedTaskCount() const
{
	int32 Count = 0;
	for (const FDailyTaskRewardItem& Task : Tasks)
		Count += Task.bUnlocked;
	return Count;
}

// --- The day

void UPG2ControllerDailyTasks::UpdateState()
{
	const int64 Now = GetNow();
	State = Now >= ExpirationTimestamp ? EDailyTaskDay::Expired
		: Now >= StartTimestamp		   ? EDailyTaskDay::Active
									   : EDailyTaskDay::NotStarted;
}

int64 UPG2ControllerDailyTasks::GetSecondsLeft() const
{
	const int64 Now = GetNow();
	if (State == EDailyTaskDay::Active)
		return ExpirationTimestamp - Now;
	return StartTimestamp - Now + (State == EDailyTaskDay::Expired ? SecondsPerDay : 0);
}

void UPG2ControllerDailyTasks::OnUpdateTimer()
{
	if (bWaitsForClock)
		return Update(false);
	if (HasBegun() && IsDayOver())
		BeginDay();
}

bool UPG2ControllerDailyTasks::IsInRing() const
{
	return GetGameInstance()->GetControllerTimedEvents()->GetEventOfType(ETimedEvent::Fight);
}

bool UPG2ControllerDailyTasks::IsDayOver() const
{
	// Whoever boxes at midnight has boxed on the day before: the menu begins the next one.
	return GetSecondsLeft() <= 0 && !IsInRing();
}

void UPG2ControllerDailyTasks::BeginDay()
{
	const int64 LastEnd = ExpirationTimestamp;
	ReadDay(GetNow());
	const int64 TodaysEnd = std::exchange(ExpirationTimestamp, LastEnd);
	// A clock that was ahead may have had this day already.
	if (Tasks.IsEmpty() || !AreTodaysTasks(TodaysEnd))
		RestartTasks();
	ScheduleReminder();
}

void UPG2ControllerDailyTasks::Update(bool bSkipRestart)
{
	if (bDirty && !Tasks.IsEmpty())
		SetDirty(false);
	// Until the server's clock is known, nobody can tell which day it is.
	bWaitsForClock = GetNow() < 0;
	if (bWaitsForClock)
		return;
	ReadDay(GetNow());
	const int64 TodaysEnd = ExpirationTimestamp;
	if (!bSkipRestart && LoadState())
	{
		if (AreTodaysTasks(TodaysEnd))
		{
			RefreshClaimableCount();
			return ScheduleReminder();
		}
		ReportLastDay();
	}
	RestartTasks();
	ScheduleReminder();
}

bool UPG2ControllerDailyTasks::AreTodaysTasks(int64 TodaysEnd)
{
	const auto IsToday = [Now = GetNow()](int64 End) { return Now < End && End <= Now + SecondsPerDay; };
	if (IsToday(ExpirationTimestamp))
		return true;
	// An end that is further away than a day was written by a clock that was ahead, or today's is behind. Whichever it
	// is, nobody loses what he has done, or does it twice: the tasks are today's, and also those of that day.
	const bool bAhead = ExpirationTimestamp > TodaysEnd;
	if (!bAhead && !IsToday(ExpirationAhead))
		return false;
	ExpirationAhead = std::exchange(ExpirationTimestamp, bAhead ? TodaysEnd : ExpirationAhead);
	UpdateState();
	SaveState();
	return true;
}

void UPG2ControllerDailyTasks::ReportLastDay() const
{
	TMap<FString, FString> Percents;
	for (const FDailyTaskRewardItem& Task : Tasks)
	{
		if (Task.bUnlocked && Task.StepsRequired > 0)
			Percents.Add(DailyTaskLook::Find(Task.Type)->GetName(),
				FString::FromInt(FMath::Min(Task.Progress, Task.StepsRequired) * 100 / Task.StepsRequired));
	}
	GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(TEXT("[DailyTasks] Restarting tasks"), Percents);
}

void UPG2ControllerDailyTasks::ReadDay(int64 Now)
{
	const FConfigSection Settings(GetSettings(), ConfigSection);
	const int64 DayStart = Now - Now % SecondsPerDay;
	const int32 Length = Settings.GetInt(TEXT("DailyTasks_ExpirationTime"));
	StartTimestamp = DayStart + Settings.GetInt(TEXT("DailyTasks_StartTime"));
	ExpirationTimestamp = DayStart - 1 + (Length <= SecondsPerDay ? Length : 0);
	bLocalPushActive = Settings.GetBool(TEXT("DailyTasks_LocalPush_Active"));
	LocalPushTimeBeforeEnd = Settings.GetInt(TEXT("DailyTasks_LocalPush_Time_BeforeEnd"), 10800);
	constexpr int32 ShortestDay = 60;
	bTasksEnabled = bTasksEnabled && Settings.GetCount(TEXT("DailyTasks_Count")) > 0 && Length >= ShortestDay;
	UpdateState();
}

void UPG2ControllerDailyTasks::RestartTasks()
{
	// His day has lasted until now, and nobody can claim anything in the ring.
	if (IsInRing())
		GiveUnclaimedRewards();
	ReadDay(GetNow());
	ExpirationAhead = 0;
	Tasks.Empty();
	if (State == EDailyTaskDay::Active)
		ReadTasks();
	UpdateUnlocks(true);
	bPanelStatus = bUserNotified = false;
	SaveState();
	OnNewTasks.Broadcast();
}

void UPG2ControllerDailyTasks::ReadTasks()
{
	const int32 Count = GetSettings().GetCount(TEXT("DailyTasks_Count"), ConfigSection);
	TOptional<FDailyTaskRewardItem> AllTasks;
	for (int32 Slot = 0; Slot < Count; ++Slot)
	{
		const FString Key = FString::Printf(TEXT("DailyTask_%02d"), Slot);
		FDailyTaskRewardItem Task;
		if (!GetSettings().GetBool(Key + TEXT("_Active"), ConfigSection)
			|| !ReadTask(GetSettings().GetString(Key, ConfigSection), Task))
			continue;
		if (Task.Type != EDailyTaskType::DT_ALL_TASKS)
			Tasks.Add(Task);
		else if (!AllTasks)
			AllTasks = Task;
	}
	if (AllTasks)
		Tasks.Add(*AllTasks);
}

bool UPG2ControllerDailyTasks::ReadTask(const FString& Section, FDailyTaskRewardItem& OutTask) const
{
	if (!DailyTaskLook::FindType(Section, OutTask.Type))
		return false;
	const FConfigSection Settings(GetSettings(), Section);
	const bool bAllTasks = OutTask.Type == EDailyTaskType::DT_ALL_TASKS;
	OutTask.StepsRequired = bAllTasks ? 1 : Settings.GetInt(TEXT("Steps_Required"));
	OutTask.StarsRequired = Settings.GetInt(TEXT("Stars_Required"));
	OutTask.TriggerValue = Settings.GetInt(TEXT("Trigger_Value"));
	bool bHasReward = false;
	for (int32 Index = 0; Index < FDailyTaskRewardItem::RewardCount; ++Index)
	{
		const FString Key = FString::Printf(TEXT("Reward_%02d_"), Index);
		FDailyTaskRewardSlot& Slot = OutTask.Rewards[Index];
		Slot.Count = Settings.GetInt(Key + TEXT("Count"));
		if (DailyTaskLook::FindRewardType(Settings.GetString(Key + TEXT("Type")), Slot.Type))
			bHasReward |= Slot.Count > 0;
		else
			Slot = {1, EDailyTaskRewardType::COINS};
	}
	return bHasReward && OutTask.StepsRequired > 0;
}

// --- The save

FString* UPG2ControllerDailyTasks::GetSavedText() const
{
	UPG2FighterProfile* Fighter = GetGameInstance()->GetPlayerProfile()->GetCurrentFighter();
	return Fighter ? &Fighter->DailyTasksData : nullptr;
}

bool UPG2ControllerDailyTasks::LoadState()
{
	const FString* Saved = GetSavedText();
	TSharedPtr<FJsonObject> Object;
	if (!Saved || !FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(*Saved), Object) || !Object)
		return false;
	const FJsonValue::FArray* Records = nullptr;
	int64 SavedExpiration = 0;
	if (!Object->TryGetArrayField(TEXT("DailyTasks"), Records) || Records->IsEmpty()
		|| !Object->TryGetBoolField(TEXT("DtUserNotified"), bUserNotified)
		|| !Object->TryGetNumberField(TEXT("DtExpirationTimestamp"), SavedExpiration))
		return false;
	bPanelStatus = Object->GetBoolField(TEXT("DtPanelStatus"));
	ExpirationAhead = 0;
	Object->TryGetNumberField(TEXT("DtExpirationAhead"), ExpirationAhead);
	ExpirationTimestamp = SavedExpiration;
	UpdateState();

	TArray<FDailyTaskRewardItem> Loaded;
	for (const TSharedPtr<FJsonValue>& Record : *Records)
	{
		FDailyTaskRewardItem Task;
		if (!FDailyTaskRewardItem::Parse(Record->AsString(), Task))
			return false;
		if (Task.IsKnownType())
			Loaded.Add(Task);
	}
	Tasks = MoveTemp(Loaded);
	return true;
}

void UPG2ControllerDailyTasks::SaveState()
{
	FString* Saved = GetSavedText();
	if (bDirty || !Saved)
		return;
	FJsonValue::FArray Records;
	for (const FDailyTaskRewardItem& Task : Tasks)
		Records.Add(MakeShared<FJsonValueString>(Task.ToText()));
	const TSharedPtr<FJsonObject> Object = MakeShared<FJsonObject>();
	Object->SetArrayField(TEXT("DailyTasks"), Records);
	Object->SetBoolField(TEXT("DtUserNotified"), bUserNotified);
	Object->SetBoolField(TEXT("DtPanelStatus"), bPanelStatus);
	Object->SetBoolField(TEXT("DtPanelResetStatus"), false);
	Object->SetNumberField(TEXT("DtExpirationTimestamp"), ExpirationTimestamp);
	Object->SetNumberField(TEXT("DtExpirationAhead"), ExpirationAhead);
	Saved->Empty();
	FJsonSerializer::Serialize(Object, TJsonWriterFactory<TCHAR, TCondensedJsonPrintPolicy<TCHAR>>::Create(Saved));
	GetGameInstance()->GetPlayerProfile()->Save();
}

void UPG2ControllerDailyTasks::SetDirty(bool bNewDirty)
{
	// What has opened since the player last looked counts in the fight that begins.
	if (bNewDirty && !bDirty && HasBegun())
		UpdateUnlocks(false);
	const bool bWasDirty = std::exchange(bDirty, bNewDirty);
	if (bWasDirty && !bNewDirty)
		SaveState();
}

void UPG2ControllerDailyTasks::SetPanelStatus(bool bDone)
{
	if (bPanelStatus == bDone)
		return;
	bPanelStatus = bDone;
	UPG2ControllerPushNotifications* Reminders = GetGameInstance()->GetControllerPushNotifications();
	if (bDone && Reminders)
		Reminders->Cancel(ReminderId);
	SaveState();
}

void UPG2ControllerDailyTasks::ScheduleReminder()
{
	UPG2ControllerPushNotifications* Reminders = GetGameInstance()->GetControllerPushNotifications();
	if (!bTasksEnabled || !bLocalPushActive || bUserNotified || !Reminders || State != EDailyTaskDay::Active)
		return;
	Reminders->Cancel(ReminderId);
	const FString Text = GetText(TEXT("PUSHDAILYTASKS"), TEXT("PUSH_DTCHL"));
	const int64 Delay = ExpirationTimestamp - GetNow() - LocalPushTimeBeforeEnd;
	Reminders->ScheduleWithPayload(
		ReminderId, Text, {{TEXT("GlossetId"), TEXT("PUSH_DTCHL")}}, static_cast<int32>(Delay));
	bUserNotified = true;
}
