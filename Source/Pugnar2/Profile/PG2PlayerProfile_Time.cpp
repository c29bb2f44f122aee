#include "Profile/PG2PlayerProfile.h"

namespace
{
constexpr int64 SecondsPerDay = 86400;
constexpr int32 ProgressThresholds[] = {0, 8125, 32500};

int32 AddClamped(int32 Value, int64 Added)
{
	return static_cast<int32>(FMath::Clamp<int64>(Value + Added, MIN_int32, MAX_int32));
}
}

bool UPG2PlayerProfile::GetServerTime(int64& OutSeconds) const
{
	OutSeconds = FClock::GetUtc().ToUnixTimestamp();
	return true;
}

void UPG2PlayerProfile::StartSession()
{
	++Data.SessionCount;
	SessionStartTime = FPlatformTime::Seconds();
	UpdateSessionTime();
	UpdateServerTime();
}

void UPG2PlayerProfile::UpdateSessionTime()
{
	Data.SessionTime = FPlatformTime::Seconds() - SessionStartTime;
}

void UPG2PlayerProfile::UpdateServerTime()
{
	int64 Now = 0;
	if (!GetServerTime(Now) || Now - Data.DailyTimeStart <= SecondsPerDay)
		return;
	Data.DailyTimeStart = Now;
	Data.DailyTime = 0.0;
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
	FProgressTier& Progress = Data.Progress;
	Progress.Points = AddClamped(Progress.Points, Points + int64(Minutes) * 60);
	Progress.LifetimePoints = AddClamped(Progress.LifetimePoints, Points);
	Progress.Minutes = AddClamped(Progress.Minutes, Minutes);
	Save();
}

int32 UPG2PlayerProfile::GetProgressTier() const
{
	int32 Tier = 0;
	for (const int32 Threshold : ProgressThresholds)
		Tier += Data.Progress.Points > Threshold;
	return Tier;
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
