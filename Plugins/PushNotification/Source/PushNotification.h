#pragma once

#include "Core/DateTime.h"
#include "Core/Map.h"
#include "Core/Modules/ModuleManager.h"
#include "Object/DelegateMacros.h"

/** Whether the device can be reached from outside, and by which token. */
DECLARE_DELEGATE_TwoParams(FOnRemoteNotificationsRegistered, bool bRegistered, const FString& Token);

struct FLocalNotificationData
{
	FString AlertBody;
	/** Shown on the game's icon. */
	int32 BadgeNumber = 0;
	/** What the game wants to know again when the player follows the notification. Only then it makes a sound. */
	TMap<FString, FString> UserInfo;
	bool bAlsoAtNight = false;
};

/**
 * Reminds the player of the game while it doesn't run. The machines that this runs on have no such reminders, so what
 * is due is written into the log, and can be followed from there, as long as the program runs.
 */
class FPushNotificationIOS : public IModuleInterface
{
public:
	struct FScheduled
	{
		FLocalNotificationData Data;
		/** Local time. */
		FDateTime FireDate;
		/** Empty for a silent one. */
		FString SoundName;
	};

	static FPushNotificationIOS& Get();
	virtual void ShutdownModule() override;

	/** Dropped when it would come at once, or at night and isn't meant to. */
	void ScheduleLocalNotification(const FLocalNotificationData& Data, int32 DelaySeconds);
	void CancelAllLocalNotifications() { Scheduled.Empty(); }
	/** What the player has seen and not followed yet; the last one comes last. */
	const TArray<FScheduled>& GetShown() const { return Shown; }
	/** Those whose information holds this value. */
	void CancelLocalNotification(const FString& Key, const FString& Value);
	/** Those that are still to come. */
	const TArray<FScheduled>& GetScheduled();

	/** Asks the player for leave. Reports at most once a run, and no later than after 20 seconds. */
	void RegisterForRemoteNotifications(bool bAlert, bool bSound, bool bBadge);
	FOnRemoteNotificationsRegistered OnRegistered;

	/** True once after the player came to the game through a notification. */
	bool ConsumeOpenedFromNotification() { return std::exchange(bOpenedFromNotification, false); }

	bool AreNotificationsEnabled() const { return true; }
	bool IsAlertEnabled() const { return HasLeave(Alert); }
	bool IsSoundEnabled() const { return HasLeave(Sound); }
	bool IsBadgeEnabled() const { return HasLeave(Badge); }

	/** "notifications.Follow": the player taps the last one that he has seen, or else the next. */
	void FollowNotification();
	TMulticastDelegate<void(const FLocalNotificationData&)> OnNotificationOpened;

private:
	enum ELeave
	{
		Badge = 1,
		Sound = 2,
		Alert = 4
	};

	TArray<FScheduled> Scheduled;
	TArray<FScheduled> Shown;
	FDelegateHandle ShowTicker;
	bool bOpenedFromNotification = false;
	int32 Leave = 0;
	FDelegateHandle ReportTicker;

	void ShowDue();
	bool HasLeave(ELeave Kind) const { return (Leave & Kind) != 0; }
};
