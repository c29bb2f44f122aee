#include "PushNotification.h"

#include "Core/Console.h"
#include "Core/Log.h"
#include "World/Ticker.h"

IMPLEMENT_MODULE(FPushNotificationIOS, PushNotification);
DEFINE_LOG_CATEGORY_STATIC(LogNotifications, Log, All);

namespace
{
TAutoConsoleVariable<int32> CVarAllowed(
	TEXT("notifications.Allowed"), 0, TEXT("1: the player gives leave when asked, 0: there is no answer"));

const FAutoConsoleCommand FollowCommand(TEXT("notifications.Follow"), TEXT("The player taps a notification"),
	[](const TArray<FString>&) { FPushNotificationIOS::Get().FollowNotification(); });

constexpr int32 FirstHour = 8;
constexpr int32 LastHour = 21;
constexpr float AnswerTimeout = 20.0f;

bool IsWakingHour(const FDateTime& LocalTime)
{
	return LocalTime.GetHour() >= FirstHour && LocalTime.GetHour() <= LastHour;
}
}

FPushNotificationIOS& FPushNotificationIOS::Get()
{
	return FModuleManager::Get().LoadModuleChecked<FPushNotificationIOS>(TEXT("PushNotification"));
}

void FPushNotificationIOS::ShutdownModule()
{
	FTicker::GetCoreTicker().RemoveTicker(ReportTicker);
	FTicker::GetCoreTicker().RemoveTicker(ShowTicker);
}

void FPushNotificationIOS::ScheduleLocalNotification(const FLocalNotificationData& Data, int32 DelaySeconds)
{
	const FDateTime FireDate = FDateTime::Now() + FTimespan::FromSeconds(DelaySeconds);
	if (DelaySeconds <= 0 || !(Data.bAlsoAtNight || IsWakingHour(FireDate)))
		return;
	Scheduled.Add({Data, FireDate, Data.UserInfo.IsEmpty() ? FString() : TEXT("NotificationSound.mp3")});
	if (ShowTicker.IsValid())
		return;
	const auto Show = [this](float)
	{
		ShowDue();
		return true;
	};
	ShowTicker = FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateLambda(Show), 1.0f);
}

void FPushNotificationIOS::ShowDue()
{
	const auto IsDue = [Now = FDateTime::Now()](const FScheduled& Entry) { return Entry.FireDate <= Now; };
	for (const FScheduled& Entry : Scheduled.FilterByPredicate(IsDue))
	{
		PG_LOG(LogNotifications, Display, TEXT("\"%s\", %i on the icon, %s"), *Entry.Data.AlertBody,
			IsBadgeEnabled() ? Entry.Data.BadgeNumber : 0, IsSoundEnabled() ? *Entry.SoundName : TEXT("silent"));
		Shown.Add(Entry);
	}
	Scheduled.RemoveAll(IsDue);
}

void FPushNotificationIOS::FollowNotification()
{
	bOpenedFromNotification = true;
	ShowDue();
	TArray<FScheduled>& Notifications = Shown.IsEmpty() ? Scheduled : Shown;
	if (Notifications.IsEmpty())
		return;
	const int32 Index = Shown.IsEmpty() ? 0 : Shown.Num() - 1;
	const FLocalNotificationData Followed = Notifications[Index].Data;
	Notifications.RemoveAt(Index);
	OnNotificationOpened.Broadcast(Followed);
}

void FPushNotificationIOS::CancelLocalNotification(const FString& Key, const FString& Value)
{
	Scheduled.RemoveAll(
		[&](const FScheduled& Entry)
		{
			const FString* Known = Entry.Data.UserInfo.Find(Key);
			return Known && Known->Equals(Value);
		});
}

const TArray<FPushNotificationIOS::FScheduled>& FPushNotificationIOS::GetScheduled()
{
	ShowDue();
	return Scheduled;
}

void FPushNotificationIOS::RegisterForRemoteNotifications(bool bAlert, bool bSound, bool bBadge)
{
	const bool bAllowed = CVarAllowed.GetValueOnGameThread() != 0;
	if (bAllowed)
		Leave = (bAlert ? Alert : 0) | (bSound ? Sound : 0) | (bBadge ? Badge : 0);
	if (ReportTicker.IsValid())
		return;
	ReportTicker = FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateLambda(
														  [this, bAllowed](float)
														  {
															  OnRegistered.ExecuteIfBound(
																  bAllowed, bAllowed ? TEXT("LocalToken") : TEXT(""));
															  return false;
														  }),
		bAllowed ? 0.0f : AnswerTimeout);
}
