#include "Events/PG2ControllerLiveOps.h"

#include "Career/CareerTableSelection.h"
#include "Career/PG2ControllerCareer.h"
#include "Core/DateTime.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Events/EventFights.h"
#include "Events/EventOffers.h"
#include "Events/EventSchedule.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Shared/ServerTime.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/ConfigSection.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/PG2Utils.h"

namespace
{
const TCHAR* const ScheduleSection = TEXT("LiveOpsSeq");
const TCHAR* const LastEvent = TEXT("LastLiveOps");
const TCHAR* const ArchivedEnd = TEXT("LastLiveOpsEndTimestamp");
const TCHAR* const BeginKey = TEXT("BeginTimestamp");
constexpr int32 MostEvents = 12;
constexpr int32 MostTasks = 20;

ELiveOpsAfterFightPopupMode ReadPopupMode(const FString& Text)
{
	static const TMap<FString, ELiveOpsAfterFightPopupMode> Modes = {
		{TEXT("taskchange"), ELiveOpsAfterFightPopupMode::TaskChange},
		{TEXT("taskcomplete"), ELiveOpsAfterFightPopupMode::TaskComplete},
		{TEXT("never"), ELiveOpsAfterFightPopupMode::Never},
	};
	return Modes.FindRef(Text);
}

struct FFightsLeft
{
	int32 ByDay = 0;
	int32 ByNight = 0;
};

/** Without those that have to be paid for first. */
FFightsLeft CountFightsLeft(const UPG2ControllerCareer& Career, const UPG2PlayerProfile& Player)
{
	UPG2NewCareer& Tables = *Career.GetNewCareerManager();
	FFightsLeft Fights;
	for (const bool bSecond : {false, true})
	{
		if (bSecond && !Tables.IsCareerNightEnabled())
			continue;
		const FCareerTableSelection Selection(Tables, bSecond);
		int32& Left = bSecond ? Fights.ByNight : Fights.ByDay;
		for (int32 Chapter = 0; Chapter < Tables.GetChapterCount(); ++Chapter)
		{
			Left += Career.GetChapterMaxProgress(Chapter) - Tables.GetChapterProgress(Chapter);
			const bool bPaid = Player.IsSideEventUnlocked(Tables.GetPremiumStagePlace(Chapter));
			for (int32 Stage = 0; !bPaid && Stage < Tables.GetStageCount(Chapter, true); ++Stage)
			{
				if (Career.GetStageInfo(Chapter, Stage).IsSideEvent())
					Left -= Tables.GetTierFightCount(Chapter, Stage, 0)
						+ Tables.GetTierFightCount(Chapter, Stage, CareerTierCount - 1)
						- Tables.GetStageProgress(Chapter, Stage);
			}
		}
	}
	return Fights;
}

/** Nobody can win what his career hasn't got any more. */
void SkipImpossible(FLiveOpsTask& Task, const FFightsLeft& Left)
{
	if (Task.Kind == ELiveOpsTaskKind::EarnStarInCareer)
		Task.Progress = FMath::Clamp(Task.Target - Left.ByDay - Left.ByNight, 0, Task.Target);
	else if (Task.Kind == ELiveOpsTaskKind::CareerCrusader && Left.ByDay <= 0)
		Task.Progress = Task.Target;
	Task.bCompleted = Task.Progress >= Task.Target;
}

bool WasAnythingDone(const FKeyedRecord& Record)
{
	for (const TCHAR* Key : {TEXT("WasFightFeePaid"), TEXT("IsMainRewardClaimed")})
	{
		if (Record.GetInt(Key) != 0)
			return true;
	}
	FLiveOpsTask Task;
	for (int32 Number = 1; Number <= MostTasks && Task.Load(Record, Number); ++Number)
	{
		if (Task.Progress > 0)
			return true;
	}
	return false;
}

int64 GetTime(const FKeyedRecord& Record, const TCHAR* Key)
{
	return FCString::Atoi64(*Record.Get(Key));
}
}

void UPG2ControllerLiveOps::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	GetProfile().OnEconomyEvent.AddUObject(this, &UPG2ControllerLiveOps::OnEconomyEvent);
	GetProfile().OnProfileChanged.AddUObject(this, &UPG2ControllerLiveOps::OnProfileChanged);
	if (UPG2ControllerLiveOpsWidgets* Widgets = InGameInstance->GetControllerLiveOpsWidgets())
		Widgets->Follow(*this);
	if (UPG2ControllerServer* Server = InGameInstance->GetControllerServer())
		Server->OnClockReady.AddUObject(this, &UPG2ControllerLiveOps::LookForEvent);
	InGameInstance->GetControllerTimedEvents()->OnBackFromFight.AddUObject(this, &UPG2ControllerLiveOps::LookForEvent);
	// The timer to the next event stands still while the device sleeps.
	InGameInstance->OnApplicationHasReactivated.AddUObject(this, &UPG2ControllerLiveOps::LookForEvent);
}

void UPG2ControllerLiveOps::ReadConfig(const UPG2ControllerOnlineSettings&)
{
	Career = GameInstance->GetControllerCareer();
	OnConfigUpdated();
}

void UPG2ControllerLiveOps::OnProfileReplaced()
{
	Event = {};
	OnConfigUpdated();
	MarkShown();
}

void UPG2ControllerLiveOps::LookForEvent()
{
	const int64 Now = GetCurrentTimestamp();
	if (IsEventActive() && Event.BeginTimestamp <= Now && Event.StartTimestamp <= Now)
	{
		// Tasks may have opened while the device slept.
		UnlockTasks();
		FollowSchedule();
	}
	else
		OnConfigUpdated();
}

void UPG2ControllerLiveOps::BeginDestroy()
{
	ClearUnlockTimers();
	if (GameInstance.IsValid())
		GameInstance->GetTimerManager().ClearTimer(ScheduleTimer);
	Super::BeginDestroy();
}

UPG2PlayerProfile& UPG2ControllerLiveOps::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

// --- Time

int64 UPG2ControllerLiveOps::GetCurrentTimestamp() const
{
	return ServerTime::GetNow();
}

int32 UPG2ControllerLiveOps::GetSecondsUntil(int64 Time) const
{
	const int64 Now = GetCurrentTimestamp();
	return bFeatureEnabled && Now > 0 ? static_cast<int32>(FMath::Clamp<int64>(Time - Now, 0, MAX_int32)) : 0;
}

int32 UPG2ControllerLiveOps::GetSecondsLeft() const
{
	return GetSecondsUntil(EventEnd);
}

int32 UPG2ControllerLiveOps::GetSecondsToNextEvent() const
{
	return GetSecondsUntil(NextEventStart);
}

bool UPG2ControllerLiveOps::IsFinished() const
{
	const bool bOver = Event.EndTimestamp > 0 && GetCurrentTimestamp() >= Event.EndTimestamp;
	return bOver || (Event.bMainRewardClaimed && Event.AreAllTasksCompleted());
}

bool UPG2ControllerLiveOps::TryActivate()
{
	if (!Career || Career->GetTotalCareerProgress() < UnlockInStage)
		return false;
	if (GetProfile().IsLiveOpsActive())
		return true;
	GetProfile().SetLiveOpsActive(true);
	Event.StartTimestamp = GetCurrentTimestamp();
	// Those that wait for their time wait from now on.
	UnlockTasks();
	SaveToProfile();
	return true;
}

// --- From the configuration

void UPG2ControllerLiveOps::OnConfigUpdated()
{
	const FConfigSection Settings(*GameInstance->GetControllerOnlineSettings(), ScheduleSection);
	const int64 Now = GetCurrentTimestamp();
	bFeatureEnabled = Settings.GetBool(TEXT("LiveOpsFeatureEnabled"));
	AfterFightPopupMode = ReadPopupMode(Settings.GetString(TEXT("AfterFightPopupMode")));
	UnlockInStage = Settings.GetInt(TEXT("UnlockInStage"));
	// Whoever is in the ring may still do something in an event that has ended since.
	if (!Event.Tasks.IsEmpty() && GameInstance->GetControllerTimedEvents()->GetEventOfType(ETimedEvent::Fight))
		return;
	ClearUnlockTimers();
	const bool bFirst = Event.Tasks.IsEmpty();
	Event = {};
	EventEnd = 0;
	NextEventStart = PG2Utils::ParseDateToUnixTime(Settings.GetString(TEXT("NextLiveOpsStartTime")));
	if (bFeatureEnabled && Now > 0)
	{
		ReturnToSavedEvent(Now);
		FindEvent(Now);
	}
	const bool bNew = EventEnd > 0;
	// Switched off, it waits there until it is on again.
	if (bFeatureEnabled)
		LoadFromProfile();
	if (bNew)
		SaveToProfile();
	UnlockTasks();
	// What was done before the game was closed is no news.
	if (bFirst)
		MarkShown();
	FollowSchedule();
	OnEventChanged.Broadcast();
}

void UPG2ControllerLiveOps::ReturnToSavedEvent(int64 Now)
{
	FKeyedRecord& Saved = GetProfile().GetLiveOpsData();
	const int64 End = GetTime(Saved, TEXT("EndTimestamp"));
	// The end of an event waits for the player, unless he did nothing in it.
	if (0 < End && End <= Now && GetProfile().IsLiveOpsActive() && WasAnythingDone(Saved))
		return;
	// What he has finished doesn't begin anew.
	const FString Finished = Saved.Get(ArchivedEnd);
	ReturnToEventOfNow(Saved, GetProfile().GetNamedRecord(LastEvent), BeginKey, Now);
	if (Saved.Get(ArchivedEnd) != Finished)
		Saved.Set(ArchivedEnd, Finished);
}

void UPG2ControllerLiveOps::FollowSchedule()
{
	const int32 Seconds = IsEventActive() ? GetSecondsLeft() : GetSecondsToNextEvent();
	if (Seconds > 0)
		GameInstance->GetTimerManager().SetTimer(
			ScheduleTimer, this, &UPG2ControllerLiveOps::OnConfigUpdated, static_cast<float>(Seconds) + 1.0f);
	else
		GameInstance->GetTimerManager().ClearTimer(ScheduleTimer);
}

void UPG2ControllerLiveOps::FindEvent(int64 Now)
{
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	TArray<FString> Names;
	for (int32 Number = 1; Number <= MostEvents; ++Number)
	{
		const FString Key = TEXT("LiveOpsConfig") + FString::FromInt(Number);
		const FString Name = Settings.GetStringFromList(Key, ScheduleSection, 0, TEXT("null"));
		if (Name == TEXT("null"))
			continue;
		const auto ReadDate = [&](int32 Index)
		{ return PG2Utils::ParseDateToUnixTime(Settings.GetStringFromList(Key, ScheduleSection, Index)); };
		const int64 Start = ReadDate(1), End = ReadDate(2);
		if (Start < Now && Now < End)
			return TakeEvent(Name, Start, End, Settings.GetStringFromList(Key, ScheduleSection, 2), Now);
		if (Start == 0)
			Names.Add(Name);
	}
	const FEventWindow Window = FindRepeatedEvent(Settings, ScheduleSection, Names.Num(), Now);
	if (Window.Number == 0)
		return;
	NextEventStart = Window.End;
	const FString EndText = FDateTime::FromUnixTimestamp(Window.End).ToString(TEXT("%d/%m/%Y %H:%M"));
	TakeEvent(Names[Window.Number - 1], Window.Start, Window.End, EndText, Now);
}

void UPG2ControllerLiveOps::TakeEvent(
	const FString& ResourceName, int64 Start, int64 End, const FString& EndText, int64 Now)
{
	// The player has finished this one.
	if (End == GetTime(GetProfile().GetLiveOpsData(), ArchivedEnd))
		return;
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	const FString Version = UPG2ControllerGameLaunch::GetGameVersion();
	Event.bBuildTooOld =
		UPG2ControllerGameLaunch::VersionStringToNumber(Version) < UPG2ControllerGameLaunch::VersionStringToNumber(
			Settings.GetString(TEXT("MinimumBuildVersion_iOS"), ScheduleSection, Version));
	if (Event.bBuildTooOld)
		return;

	EventEnd = End;
	Event.ConfigResourceName = ResourceName;
	Event.BeginTimestamp = Start;
	Event.StartTimestamp = Now;
	Event.EndTimestamp = End;
	Event.EndTimeText = EndText;
	Event.MainReward = Settings.GetString(TEXT("MainReward"), ResourceName);
	Event.ClaimedMainReward = Settings.GetString(TEXT("ClaimedMainReward"), ResourceName);
	Event.FightFee = Settings.GetString(TEXT("FightFee"), ResourceName, Event.FightFee);
	Event.ReadVisuals(Settings);
	const FFightsLeft FightsLeft = Career ? CountFightsLeft(*Career, GetProfile()) : FFightsLeft();
	for (int32 Number = 1; Number <= MostTasks; ++Number)
	{
		FLiveOpsTask Task;
		if (!Task.Read(Settings.GetStringArray(TEXT("Task") + FString::FromInt(Number), ResourceName)))
			break;
		if (Career)
			SkipImpossible(Task, FightsLeft);
		Event.Tasks.Add(Task);
	}
}

// --- The profile's copy, which counts once there is one

void UPG2ControllerLiveOps::LoadFromProfile()
{
	const FKeyedRecord& Record = GetProfile().GetLiveOpsData();
	const FString Name = Record.Get(TEXT("ConfigResourceName"));
	const int64 End = GetTime(Record, TEXT("EndTimestamp"));
	if (Name.IsEmpty() || End <= 0)
		return;
	const bool bBuildTooOld = Event.bBuildTooOld;
	Event = {};
	Event.bBuildTooOld = bBuildTooOld;
	EventEnd = End;
	Event.ConfigResourceName = Name;
	Event.ReadVisuals(*GameInstance->GetControllerOnlineSettings());
	Event.BeginTimestamp = GetTime(Record, BeginKey);
	Event.StartTimestamp = GetTime(Record, TEXT("StartTimestamp"));
	// Nobody waits longer for a task because his clock was ahead.
	if (const int64 Now = GetCurrentTimestamp(); Now > 0)
		Event.StartTimestamp = FMath::Min(Event.StartTimestamp, Now);
	Event.EndTimestamp = End;
	Event.EndTimeText = Record.Get(TEXT("EndTime"));
	Event.MainReward = Record.Get(TEXT("MainReward"));
	Event.ClaimedMainReward = Record.Get(TEXT("ClaimedMainReward"));
	Event.bMainRewardClaimed = Record.GetInt(TEXT("IsMainRewardClaimed")) != 0;
	Event.FightFee = Record.Get(TEXT("UnlockFightFee"));
	Event.bFightFeePaid = Record.GetInt(TEXT("WasFightFeePaid")) != 0;
	Event.FightFeeWatchedAds = Record.GetInt(TEXT("LiveOpsFightFeeWatchedAds"));
	Event.bCanRefreshOffer = Record.GetInt(TEXT("CanRefreshOffer")) != 0;
	Event.RefreshOfferPrice = Record.Get(TEXT("RefreshOfferPrice"), Event.RefreshOfferPrice);

	const int32 TaskCount = FMath::Clamp(Record.GetInt(TEXT("TasksNum")), 0, MostTasks);
	// Tasks that nobody can open any more get another lock from the configuration.
	bool bAllLocked = true;
	for (int32 Index = 0; Index < TaskCount; ++Index)
	{
		FLiveOpsTask Task;
		if (!Task.Load(Record, Index + 1))
			break;
		Event.Tasks.Add(Task);
		bAllLocked &= !Task.bUnlocked;
		if (bAllLocked)
			RefreshTaskFromConfig(Index);
	}
}

void UPG2ControllerLiveOps::RefreshTaskFromConfig(int32 TaskIndex)
{
	const TArray<FString> Entry = GameInstance->GetControllerOnlineSettings()->GetStringArray(
		TEXT("Task") + FString::FromInt(TaskIndex + 1), Event.ConfigResourceName);
	if (Entry.Num() > 1)
		Event.Tasks[TaskIndex].Reward = Entry[1];
	if (Entry.Num() > 2)
		Event.Tasks[TaskIndex].ReadLock(Entry[2]);
}

void UPG2ControllerLiveOps::SaveToProfile()
{
	if (!bFeatureEnabled)
		return;
	FKeyedRecord& Record = GetProfile().GetLiveOpsData();
	const FString Start = FString::FromInt(Event.StartTimestamp);
	Record.Set(TEXT("ConfigResourceName"), Event.ConfigResourceName);
	Record.Set(BeginKey, FString::FromInt(Event.BeginTimestamp));
	Record.Set(TEXT("StartTimestamp"), Start);
	Record.Set(TEXT("StartTime"), Start);
	Record.Set(TEXT("EndTimestamp"), FString::FromInt(Event.EndTimestamp));
	Record.Set(TEXT("EndTime"), Event.EndTimeText);
	Record.Set(TEXT("MainReward"), Event.MainReward);
	Record.Set(TEXT("ClaimedMainReward"), Event.ClaimedMainReward);
	Record.SetInt(TEXT("IsMainRewardClaimed"), Event.bMainRewardClaimed);
	Record.Set(TEXT("UnlockFightFee"), Event.FightFee);
	Record.SetInt(TEXT("WasFightFeePaid"), Event.bFightFeePaid);
	Record.SetInt(TEXT("LiveOpsFightFeeWatchedAds"), Event.FightFeeWatchedAds);
	Record.SetInt(TEXT("CanRefreshOffer"), Event.bCanRefreshOffer);
	Record.Set(TEXT("RefreshOfferPrice"), Event.RefreshOfferPrice);
	Record.SetInt(TEXT("RefreshedOfferIndex"), Event.RefreshedOfferIndex);
	Record.SetInt(TEXT("TasksNum"), Event.Tasks.Num());
	for (int32 Index = 0; Index < Event.Tasks.Num(); ++Index)
		Event.Tasks[Index].Save(Record, Index + 1);
	GetProfile().Save();
}

void UPG2ControllerLiveOps::ArchiveFinishedEvent()
{
	const FLiveOpsEvent Finished = Event;
	FKeyedRecord& Record = GetProfile().GetLiveOpsData();
	// Who has done all there was to do needn't come back to it.
	if (IsEventActive())
		Record.Clear();
	else
		ReturnToEventOfNow(Record, GetProfile().GetNamedRecord(LastEvent), BeginKey, GetCurrentTimestamp());
	Record.Set(TEXT("LastLiveOpsStartTimestamp"), FString::FromInt(Finished.StartTimestamp));
	Record.Set(ArchivedEnd, FString::FromInt(Finished.EndTimestamp));
	Record.Set(TEXT("LastLiveOpsBGImg"),
		Finished.MenuSlotBackgroundImage.IsEmpty() ? Finished.EventBackgroundImage : Finished.MenuSlotBackgroundImage);
	Record.SetInt(TEXT("LastLiveOpsBGImgWaving"), Finished.bMenuSlotBackgroundWaving);
	Record.SetInt(TEXT("LastLiveOpsBGImgRotating"), Finished.bMenuSlotBackgroundRotating);
	Record.Set(TEXT("LastLiveOpsMainImg"), Finished.EventMainImage);
	Record.Set(TEXT("LastLiveOpsUBGClrOvr"), Finished.MenuSlotUnderBackgroundColorOverride);
	LastPopupTotalProgress = LastPopupCompletedCount = 0;
	GetProfile().Save();
	OnConfigUpdated();
}

void UPG2ControllerLiveOps::ResetEvent()
{
	GetProfile().ClearLiveOpsProgress();
	GetProfile().GetLiveOpsData().Clear();
	OnConfigUpdated();
}

// --- After a fight

void UPG2ControllerLiveOps::MarkShown()
{
	LastPopupCompletedCount = Event.CountCompletedTasks();
	LastPopupTotalProgress = Event.GetTotalProgress();
}

bool UPG2ControllerLiveOps::ShouldShowAfterFightPopup()
{
	if (!TryActivate() || !IsEventActive() || (Event.bMainRewardClaimed && Event.AreAllTasksCompleted()))
		return false;
	const bool bCompleted = Event.CountCompletedTasks() > LastPopupCompletedCount;
	const bool bChanged = Event.GetTotalProgress() > LastPopupTotalProgress;
	if (AfterFightPopupMode == ELiveOpsAfterFightPopupMode::Always
		|| (AfterFightPopupMode == ELiveOpsAfterFightPopupMode::TaskComplete && bCompleted)
		|| (AfterFightPopupMode == ELiveOpsAfterFightPopupMode::TaskChange && bChanged))
		return true;

	// Otherwise it only tells that there is such a thing, to whom has just come far enough.
	if (GetProfile().IsLiveOpsUnlockShown())
		return false;
	GetProfile().SetLiveOpsUnlockShown(true);
	GetProfile().Save();
	return Career->GetTotalCareerProgress() == UnlockInStage;
}

// --- Offers

TArray<FString> UPG2ControllerLiveOps::GetAvailableOffers() const
{
	TArray<FString> Offers = Event.OffersList;
	Offers.RemoveAll(
		[](const FString& Offer) { return !FEventOffers::IsAvailable || !FEventOffers::IsAvailable(Offer); });
	return Offers;
}

FString UPG2ControllerLiveOps::GetCurrentOffer()
{
	const TArray<FString> Offers = GetAvailableOffers();
	if (Offers.IsEmpty())
		return Event.OffersList.IsEmpty() ? FString() : Event.OffersList[0];
	CurrentOfferIndex = ChooseOffer(Offers.Num());
	return Offers[CurrentOfferIndex];
}

int32 UPG2ControllerLiveOps::ChooseOffer(int32 OfferCount)
{
	const TCHAR* const CycleStart = TEXT("OffersCycleStartTime");
	constexpr int64 SecondsPerMinute = 60;
	if (Event.RefreshedOfferIndex >= OfferCount)
	{
		Event.RefreshedOfferIndex = 0;
		SaveToProfile();
	}
	if (Event.RefreshedOfferIndex >= 0)
		return Event.RefreshedOfferIndex;
	const int32 Minutes =
		GameInstance->GetControllerOnlineSettings()->GetInt(TEXT("OffersCycleInterval"), Event.ConfigResourceName);
	// The first offer of the list goes before all others.
	if (Minutes < 1 || FEventOffers::IsAvailable(Event.OffersList[0]))
		return 0;

	const int32 PlayTime = static_cast<int32>(GetProfile().GetTotalPlayTime());
	FKeyedRecord& Record = GetProfile().GetLiveOpsData();
	int32 Start = Record.GetInt(CycleStart);
	if (Start == 0 || Start > PlayTime)
	{
		Start = PlayTime;
		Record.SetInt(CycleStart, Start);
		GetProfile().Save();
	}
	return static_cast<int32>((PlayTime - Start) / (Minutes * SecondsPerMinute) % OfferCount);
}

int32 UPG2ControllerLiveOps::FindNextOffer() const
{
	const TArray<FString> Offers = GetAvailableOffers();
	for (int32 Step = 1; Step < Offers.Num(); ++Step)
	{
		const int32 Next = (CurrentOfferIndex + Step) % Offers.Num();
		if (FEventOffers::CanBeTaken && FEventOffers::CanBeTaken(Offers[Next]))
			return Next;
	}
	return CurrentOfferIndex;
}

void UPG2ControllerLiveOps::RefreshOffer()
{
	Event.RefreshedOfferIndex = FindNextOffer();
	SaveToProfile();
}

// --- The last fight

void UPG2ControllerLiveOps::SetFightFeePaid()
{
	Event.bFightFeePaid = true;
	SaveToProfile();
}

void UPG2ControllerLiveOps::OnFightFeeVideoWatched()
{
	++Event.FightFeeWatchedAds;
	SaveToProfile();
}

int32 UPG2ControllerLiveOps::ChooseOpponentLevel()
{
	const TCHAR* const LevelKey = TEXT("BoxerLevel");
	FKeyedRecord& Record = GetProfile().GetLiveOpsData();
	int32 Level = Record.GetInt(LevelKey);
	if (Level == 0)
	{
		Level = Career->GetCompletedChapterCount() + 1;
		Record.SetInt(LevelKey, Level);
		GetProfile().Save();
	}
	return Level;
}

void UPG2ControllerLiveOps::StartLiveOpsFight()
{
	HostFightEnd = Event.EndTimestamp;
	if (!GameInstance->GetMenuHUD() || Event.ConfigResourceName.IsEmpty())
		return;
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	const FString& Section = Event.ConfigResourceName;
	const FString Profile = TEXT("Boxer_Profile") + FString::FromInt(ChooseOpponentLevel());
	FEventOpponent Opponent = EventFights::MakeOpponent(Settings.GetString(TEXT("Boxer_Name"), Section), *GameInstance,
		[&](EventFights::EOpponentEntry Element)
		{ return Settings.GetStringFromList(Profile, Section, static_cast<int32>(Element)); });
	Opponent.ItemIds = Settings.GetStringArray(TEXT("Boxer_Items"), Section);
	Opponent.Appearance = FFighterAppearance::FromHexCode(Settings.GetString(TEXT("Boxer_Morphs"), Section));
	Opponent.Country = Settings.GetString(TEXT("Boxer_Country"), Section, Opponent.Country);

	FCareerEventSettings Fight;
	Fight.SetEventWord(TEXT("LiveOps"));
	Fight.DisplayName = Event.LocalizedTitle;
	Fight.Arena = Settings.GetString(TEXT("Arena"), Section);
	Fight.BaseRewards[0] = Event.bMainRewardClaimed ? FString() : Event.MainReward;
	Fight.Opponents.Add(MoveTemp(Opponent));
	EventFights::Open(*GameInstance, Fight);
}
