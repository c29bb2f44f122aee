#include "Economy/PG2ControllerPushNotifications.h"

#include "Economy/PG2ControllerRangeValues.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "Marketing/PG2ControllerRemotePush.h"
#include "Profile/PG2PlayerProfile.h"
#include "PushNotification.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"

static const TCHAR* const TypeKey = TEXT("Type");

void UPG2ControllerPushNotifications::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	FPushNotificationIOS::Get().RegisterForRemoteNotifications(true, true, false);
	FPushNotificationIOS::Get().OnNotificationOpened.AddWeakLambda(this,
		[this](const FLocalNotificationData& Data)
		{
			if (UPG2ControllerAnalytics* Analytics = GetGameInstance()->GetControllerAnalytics())
				Analytics->LogEvent(TEXT("push.clicked"), {.Texts = Data.UserInfo});
			if (UPG2ControllerRemotePush* Links = GetGameInstance()->GetControllerRemotePush())
				Links->EnqueueDeepLink(Data.UserInfo.FindRef(TEXT("deeplink")));
		});
	FPushNotificationIOS::Get().OnRegistered.BindWeakLambda(this,
		[this](bool bRegistered, const FString& Token)
		{
			MessagingToken = Token;
			if (bRegistered)
				GetGameInstance()->GetControllerMarketingAnalyticsAttribution()->SetUninstallToken(Token);
		});
	InGameInstance->OnApplicationEnteredBackground.AddUObject(
		this, &UPG2ControllerPushNotifications::ScheduleConditionReminder);
}

void UPG2ControllerPushNotifications::ScheduleWithPayload(
	const FString& Type, const FString& Text, const TMap<FString, FString>& Values, int32 DelaySeconds)
{
	FLocalNotificationData Data{.AlertBody = Text};
	Data.UserInfo.Add(TypeKey, Type);
	Data.UserInfo.Add(TEXT("Time"), FString::FromInt(DelaySeconds));
	for (const auto& [Key, Value] : Values)
		Data.UserInfo.Add(Key, Value);
	FPushNotificationIOS::Get().ScheduleLocalNotification(Data, DelaySeconds);
}

void UPG2ControllerPushNotifications::Cancel(const FString& Type)
{
	FPushNotificationIOS::Get().CancelLocalNotification(TypeKey, Type);
}

void UPG2ControllerPushNotifications::CancelAll()
{
	FPushNotificationIOS::Get().CancelAllLocalNotifications();
}

void UPG2ControllerPushNotifications::ScheduleInvitations()
{
	constexpr int32 Count = 6;
	const UPG2ControllerOnlineSettings& Settings = *GetGameInstance()->GetControllerOnlineSettings();
	const bool bNewPlayer = GetGameInstance()->GetPlayerProfile()->GetSessionCount() <= 1;
	for (int32 Number = 1; Number <= Count; ++Number)
	{
		const FString Type = FString::Printf(TEXT("FirstSessionRetentionNotify_%d"), Number);
		Cancel(Type);
		// Whether it is wanted, after how many seconds, and what it says.
		const TArray<FString> Parts = Settings.GetStringArray(Type, TEXT("LocalPushNotificationConfig"));
		const int32 Delay = Parts.Num() == 3 ? FCString::Atoi(*Parts[1]) : 0;
		if (!bNewPlayer || Delay <= 0 || !Parts[0].ToBool())
			continue;
		ScheduleWithPayload(Type, GetText(TEXT("LOCALPUSH"), Parts[2]), {{TEXT("GlossetId"), Parts[2]}}, Delay);
	}
}

void UPG2ControllerPushNotifications::ScheduleConditionReminder()
{
	const TCHAR* const Type = TEXT("Condition");
	Cancel(Type);
	const UPG2PlayerProfile* Profile = GetGameInstance()->GetPlayerProfile();
	const UPG2ControllerRangeValues* Ranges = GetGameInstance()->GetControllerRangeValues();
	const int32 Condition = Profile->GetCondition(), Most = Profile->GetMaxCondition();
	const bool bTired = Condition == 0 || static_cast<float>(Most) * 0.25f > static_cast<float>(Condition);
	if (!Ranges || !bTired)
		return;
	const FText Text = NSLOCTEXT("PUSH", "PUSH_1", "Condition restored! Now get back into the ring!");
	Schedule(Type, Text.ToString(), Ranges->GetTotalRefillTime(Most - Condition));
}
