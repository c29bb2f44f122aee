#include "Career/CareerMapFixture.h"
#include "Core/Clock.h"
#include "Economy/PG2ControllerPushNotifications.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Events/EventsFixture.h"
#include "PushNotification.h"

namespace
{
class Reminders : public FEventsFixture
{
};
}

TEST_F(Reminders, OnlyNewcomersAreInvitedToComeBack)
{
	SetSection(TEXT("LocalPushNotificationConfig"), TEXT(R"({"FirstSessionRetentionNotify_1": "true,3600,HOUR",
		"FirstSessionRetentionNotify_2": "false,7200,DAY", "FirstSessionRetentionNotify_3": "true,soon,WEEK"})"));
	Start();
	FPushNotificationIOS& Device = FPushNotificationIOS::Get();
	Device.CancelAllLocalNotifications();
	UPG2ControllerPushNotifications* Controller = GameInstance->GetControllerPushNotifications();
	Controller->ScheduleInvitations();
	Controller->ScheduleInvitations();
	ASSERT_EQ(Device.GetScheduled().Num(), 1);

	while (Profile->GetSessionCount() < 2)
		Profile->StartSession();
	Controller->ScheduleInvitations();
	EXPECT_TRUE(Device.GetScheduled().IsEmpty());
}

TEST(Reminder, TellsTheTiredThatTheyHaveRested)
{
	FClock::Stop(FDateTime(2026, 6, 1, 12));
	FCareerMapFixture Game;
	FPushNotificationIOS& Device = FPushNotificationIOS::Get();
	UPG2PlayerProfile& Profile = *Game.GameInstance->GetPlayerProfile();
	Profile.SetMaxCondition(10);
	Profile.SetCurrentCondition(2);
	Device.CancelAllLocalNotifications();
	Game.GameInstance->OnApplicationEnteredBackground.Broadcast();
	ASSERT_EQ(Device.GetScheduled().Num(), 1);
	EXPECT_EQ((Device.GetScheduled()[0].FireDate - FDateTime::Now()).GetTotalSeconds(),
		Game.GameInstance->GetControllerRangeValues()->GetTotalRefillTime(8));

	Profile.SetCurrentCondition(3);
	Game.GameInstance->OnApplicationEnteredBackground.Broadcast();
	EXPECT_TRUE(Device.GetScheduled().IsEmpty());
	FClock::Restart();
}
