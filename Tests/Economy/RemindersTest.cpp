#include "Economy/PG2ControllerPushNotifications.h"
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
