#include "Economy/PG2ControllerPushNotifications.h"
#include "Career/CareerMapFixture.h"
#include "Core/Clock.h"
#include "Events/EventsFixture.h"
#include "Popups/PG2PopupConditionRefill.h"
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

TEST(Reminder, ComesWhenTheConditionIsBack)
{
	FCareerMapFixture Game;
	FClock::Stop(FDateTime(2026, 6, 1, 12));
	UPG2PlayerProfile& Profile = *Game.GameInstance->GetPlayerProfile();
	UPG2PopupConditionRefill& Clock = *Game.GetHUD()->GetNavigation()->ConditionRefill;
	const auto RestFor = [&](double Seconds)
	{
		FClock::Advance(FTimespan::FromSeconds(Seconds));
		Clock.UpdateCondition();
		return Profile.GetCondition();
	};
	for (const int32 Most : {3, 6, 12})
	{
		Profile.SetMaxCondition(Most);
		Profile.SetCurrentCondition(0);
		ASSERT_EQ(RestFor(100), 0);
		FClock::Advance(FTimespan::FromSeconds(30));
		FPushNotificationIOS::Get().CancelAllLocalNotifications();
		Game.GameInstance->OnApplicationEnteredBackground.Broadcast();
		ASSERT_EQ(FPushNotificationIOS::Get().GetScheduled().Num(), 1);
		const FTimespan Delay = FPushNotificationIOS::Get().GetScheduled()[0].FireDate - FDateTime::Now();
		EXPECT_EQ(RestFor(Delay.GetTotalSeconds() - 2), Most - 1);
		EXPECT_EQ(RestFor(2), Most);
	}
	FClock::Restart();
}
