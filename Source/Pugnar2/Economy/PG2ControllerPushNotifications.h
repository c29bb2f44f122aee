#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerPushNotifications.generated.h"

/** Reminds the player of the game while it doesn't run. A reminder is known by its kind. */
UCLASS()
class UPG2ControllerPushNotifications : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;

	virtual void Schedule(const FString& Type, const FString& Text, int32 DelaySeconds)
	{
		ScheduleWithPayload(Type, Text, {}, DelaySeconds);
	}
	/** The game gets the values back when the player follows the reminder. */
	virtual void ScheduleWithPayload(
		const FString& Type, const FString& Text, const TMap<FString, FString>& Values, int32 DelaySeconds);
	virtual void Cancel(const FString& Type);
	virtual void CancelAll();

	/** Invites a player who has only just begun to come back. Whoever has come back needs no invitation. */
	void ScheduleInvitations();
	/** When the game goes, a tired boxer says when he will be rested. */
	void ScheduleConditionReminder();

	/** By which messages find this device; empty until the system has told. */
	const FString& GetMessagingToken() const { return MessagingToken; }

private:
	FString MessagingToken;
};
