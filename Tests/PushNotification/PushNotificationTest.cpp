#include "PushNotification.h"

#include "Core/Clock.h"
#include "Support/Test.h"
#include "World/Ticker.h"

namespace
{
class Notifications : public testing::Test
{
protected:
	FPushNotificationIOS& Platform = FPushNotificationIOS::Get();

	virtual void SetUp() override
	{
		FClock::SetUtcOffset(FTimespan::Zero());
		FClock::Stop(FDateTime(2026, 5, 1, 12));
	}
	virtual void TearDown() override
	{
		FModuleManager::Get().ShutdownModules();
		FClock::Restart();
	}
};
}

TEST_F(Notifications, LeaveThePlayerAloneAtNight)
{
	constexpr int32 Minute = 60;
	constexpr int32 Hour = 60 * Minute;
	const std::pair<int32, bool> Cases[] = {{0, false}, {-5, false}, {1, true}, {10 * Hour - Minute, true},
		{10 * Hour, false}, {20 * Hour - 1, false}, {20 * Hour, true}};
	for (const auto& [Delay, bExpected] : Cases)
	{
		Platform.CancelAllLocalNotifications();
		Platform.ScheduleLocalNotification({TEXT("Fight!")}, Delay);
		EXPECT_EQ(Platform.GetScheduled().Num(), bExpected) << Delay;
	}
}

TEST_F(Notifications, AreCancelledByWhatTheyKnow)
{
	Platform.ScheduleLocalNotification({TEXT("Energy"), 1, {{TEXT("Kind"), TEXT("Energy")}}}, 10);
	Platform.ScheduleLocalNotification({TEXT("Lottery"), 1, {{TEXT("Kind"), TEXT("Lottery")}}}, 20);
	Platform.ScheduleLocalNotification({TEXT("Hello")}, 30);
	Platform.CancelLocalNotification(TEXT("Kind"), TEXT("energy"));
	EXPECT_EQ(Platform.GetScheduled().Num(), 3);
	Platform.CancelLocalNotification(TEXT("Kind"), TEXT("Energy"));
	ASSERT_EQ(Platform.GetScheduled().Num(), 2);
	EXPECT_TEXT(Platform.GetScheduled()[0].SoundName, TEXT("NotificationSound.mp3"));
	EXPECT_TEXT(Platform.GetScheduled()[1].SoundName, TEXT(""));
	FClock::Advance(FTimespan::FromSeconds(25));
	EXPECT_EQ(Platform.GetScheduled().Num(), 1);
	// The player has seen the other one, and taps it.
	FString Followed;
	Platform.OnNotificationOpened.AddLambda(
		[&Followed](const FLocalNotificationData& Data) { Followed = Data.AlertBody; });
	Platform.FollowNotification();
	EXPECT_TEXT(Followed, TEXT("Lottery"));
	EXPECT_EQ(Platform.GetScheduled().Num(), 1);
}

TEST_F(Notifications, ReportOnceThatNobodyAnswers)
{
	FString Reports;
	Platform.OnRegistered.BindLambda(
		[&](bool bRegistered, const FString& Token) { Reports += bRegistered ? TEXT("yes ") : TEXT("no "); });
	Platform.RegisterForRemoteNotifications(true, true, true);
	FTicker::GetCoreTicker().Tick(19.0f);
	EXPECT_TEXT(Reports, TEXT(""));
	FTicker::GetCoreTicker().Tick(1.0f);
	Platform.RegisterForRemoteNotifications(true, true, true);
	FTicker::GetCoreTicker().Tick(20.0f);
	EXPECT_TEXT(Reports, TEXT("no "));
	EXPECT_FALSE(Platform.IsAlertEnabled());
}
