#include "Profile/PG2PlayerProfile.h"

#include "Core/Clock.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerRemotePush.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/ServerTime.h"

namespace
{
/** Messages come only to accounts that are at least this old. */
constexpr int64 AccountAgeMargin = 8 * SecondsPerDay;
constexpr int32 ProgressThresholds[] = {0, 8125, 32500};
const TCHAR* const GiftClockRecord = TEXT("LotteryClock");

int32 AddClamped(int32 Value, int64 Added)
{
	return static_cast<int32>(FMath::Clamp<int64>(Value + Added, MIN_int32, MAX_int32));
}
}

bool UPG2PlayerProfile::GetServerTime(int64& OutSeconds) const
{
	const int64 Now = ServerTime::GetNow();
	if (Now < 0)
		return false;
	OutSeconds = Now;
	return true;
}

void UPG2PlayerProfile::StartSession()
{
	++Data.SessionCount;
	SessionStartTime = FPlatformTime::Seconds();
	UpdateSessionTime();
	UpdateServerTime();
	// Without a game server nobody else says when he has begun.
	int64 Now = 0;
	if (Data.AccountCreationDate <= 0 && GetServerTime(Now))
		Data.AccountCreationDate = Now;
}

void UPG2PlayerProfile::UpdateSessionTime()
{
	Data.SessionTime = FPlatformTime::Seconds() - SessionStartTime;
}

void UPG2PlayerProfile::UpdateServerTime()
{
	int64 Now = 0;
	if (!GetServerTime(Now) || Now - ServerTime::GetPast(Data.DailyTimeStart, Now) <= SecondsPerDay)
		return;
	Data.DailyTimeStart = Now;
	Data.DailyTime = 0.0;
}

void UPG2PlayerProfile::SetTutorialCompletionTime(double PlayTime)
{
	// The player's group counts from this moment on, and what has happened in the lessons came before it.
	const double Passed = PlayTime - std::exchange(Data.TutorialCompletionTime, PlayTime);
	FSegmentationState& Times = Data.Segmentation;
	for (double* Time :
		{&Times.EvaluationTime, &Times.IAPTime, &Times.IAPPassiveTime, &Times.RVTime, &Times.RVPassiveTime})
		*Time -= Passed;
}

int64 UPG2PlayerProfile::GetUtcOffsetSeconds()
{
	if (!Data.bUtcOffsetCached)
	{
		Data.bUtcOffsetCached = true;
		Data.UtcOffsetSeconds = static_cast<int64>(FClock::GetUtcOffset().GetTotalSeconds());
		Save();
	}
	return Data.UtcOffsetSeconds;
}

int64 UPG2PlayerProfile::GetPastMoment(const FString& Clock, int64 Moment, int64 Now)
{
	// A moment that lies ahead was that of a wrong clock, or the present one is wrong. Until that is clear, the first
	// moment at which it was noticed counts in its place: the next gift comes tomorrow, the days in a row aren't lost,
	// and what lasts an hour ends in an hour.
	const TCHAR* const Noticed = TEXT("Noticed");
	const bool bAhead = Moment > Now;
	if (!bAhead && !Data.NamedRecords.Contains(Clock))
		return Moment;
	FKeyedRecord& Record = GetNamedRecord(Clock);
	const int32 Before = Record.GetInt(Noticed), Present = static_cast<int32>(Now);
	int32 Since = 0;
	if (bAhead)
		Since = Before != 0 ? FMath::Min(Before, Present) : Present;
	if (Since != Before)
	{
		Record.SetInt(Noticed, Since);
		Save();
	}
	return bAhead ? Since : Moment;
}

int64 UPG2PlayerProfile::GetLastLocalDay(int64 Today)
{
	return GetPastMoment(GiftClockRecord, Data.LastLocalDay, Today);
}

void UPG2PlayerProfile::SetLastLocalDay(int64 Day)
{
	Data.LastLocalDay = Day;
	GetNamedRecord(GiftClockRecord).Clear();
}

void UPG2PlayerProfile::AddProgressPoints(int32 Points)
{
	AddProgress(Points, 0);
}

void UPG2PlayerProfile::AddProgressMinutes(int32 Minutes)
{
	AddProgress(0, Minutes);
}

void UPG2PlayerProfile::AddProgress(int32 Points, int32 Minutes)
{
	const int32 OldTier = GetProgressTier();
	FProgressTier& Progress = Data.Progress;
	Progress.Points = AddClamped(Progress.Points, Points + int64(Minutes) * 60);
	Progress.LifetimePoints = AddClamped(Progress.LifetimePoints, Points);
	Progress.Minutes = AddClamped(Progress.Minutes, Minutes);
	Save();
	const UPG2GameInstance* Game = GetGameInstance();
	if (!Game || GetProgressTier() == OldTier)
		return;
	// Who pays sees fewer adverts, and gets other news.
	if (UPG2ControllerAds* Ads = Game->GetControllerAds())
		Ads->ReadAdsConfig();
	if (UPG2ControllerRemotePush* Push = Game->GetControllerRemotePush())
		Push->UpdateTopicSubscriptions();
}

int32 UPG2PlayerProfile::GetProgressTier() const
{
	int32 Tier = 0;
	for (const int32 Threshold : ProgressThresholds)
		Tier += Data.Progress.Points > Threshold;
	return Tier;
}

bool UPG2PlayerProfile::IsAccountDateCompared(bool bStarChampionship) const
{
	const UPG2ControllerOnlineSettings* Settings = GetSettings();
	const TCHAR* Key = bStarChampionship ? TEXT("CompareAccountCreationDateToKelpMessagesForStarChampionship")
										 : TEXT("CompareAccountCreationDateToKelpMessages");
	return Settings && Settings->GetBool(Key, TEXT("KELP_Configurations"));
}

bool UPG2PlayerProfile::IsAccountOlderThanMessages() const
{
	if (!Data.bCompareAccountDate || !(IsAccountDateCompared(false) || IsAccountDateCompared(true)))
		return true;
	int64 Now = 0;
	return GetServerTime(Now) && ServerTime::GetPast(Data.AccountCreationDate, Now) + AccountAgeMargin < Now;
}

bool UPG2PlayerProfile::IsAccountDateCheckActive(int32 Kind) const
{
	return Kind >= 1 && Kind <= 3 && Data.bCompareAccountDate && !Data.bAccountDateDone[Kind - 1]
		&& IsAccountDateCompared(Kind == 3);
}

bool UPG2PlayerProfile::IsAccountDateCompareEnabled() const
{
	return Data.bCompareAccountDate && IsAccountDateCompared(false);
}

void UPG2PlayerProfile::SetAccountDateDone(int32 Kind, bool bDone)
{
	if (Kind >= 1 && Kind <= 3)
		Data.bAccountDateDone[Kind - 1] = bDone;
}

void UPG2PlayerProfile::RecordFishingPopup()
{
	++Data.MailingList.PopupsShown;
	Data.MailingList.PopupSession = Data.SessionCount;
}

bool UPG2PlayerProfile::ShouldShowFishingPopup(int32 MaxShowPopup) const
{
	const FMailingListState& List = Data.MailingList;
	return List.Address.IsEmpty() && List.PopupSession != Data.SessionCount && List.PopupsShown < MaxShowPopup;
}
