#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/DateTime.h"
#include "Core/Http/HttpRequest.h"
#include "Core/Optional.h"
#include "Segmentation/ChurnCollector.h"
#include "World/TimerManager.h"
#include "PG2ControllerRemoteMLChurn.generated.h"

class UPG2ControllerOnlineSettings;
class UPG2PlayerProfile;

/** Percent: the first one belongs to it, the second doesn't. */
struct FPG2ChurnFactorRange
{
	int32 Min = -100;
	int32 Max = -100;
};

/**
 * Asks a service how likely a player is to leave for good, from what he did. Who is about to go gets something: at
 * once, in the menu, or for following a reminder some hours later. It needs the player's leave and a switch in the
 * configuration.
 */
UCLASS()
class UPG2ControllerRemoteMLChurn : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	/** Whoever allows it later is watched from then on. */
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	/** By what he is known to the service. */
	void SetUserId(const FString& Id) { UserId = Id; }

	bool IsChurnEnabled() const;
	void SendChurnRequest();
	FPG2ChurnFactorRange GetChurnFactorRange() const;
	/** Percent, in the place of the answer. */
	void SetChurnFactorDebug(int32 Value);

	/** The present for players like this one, kept until it can be shown. */
	void TriggerInGameAction(bool bRespectLimit);
	void TryShowInGameAction();
	/** The player is in the menu and has nothing else to look at. */
	bool CanShowInGameAction() const;
	void ApplyPushAction();

private:
	FChurnCollector Collector;
	FString UserId = TEXT("0");
	bool bCollects = false;
	bool bInHook = false;
	bool bFirstRun = false;
	FDateTime InstallTime;

	TArray<FString> SendTriggers;
	int32 SendTriggerCount = 0;
	int32 SendTriggerThreshold = 0;
	/** Seconds. */
	int32 SendCooldown = 600;
	int32 ActionCooldown = 600;
	int32 NextPopupCooldown = 120;
	/** After the installation; below 0 for ever. */
	int32 MaxMinutes = -1;
	bool bActionsEnabled = false;
	bool bActionsInGameEnabled = false;
	int32 ActionsPerPlayer = -1;

	FDateTime LastSendTime;
	FDateTime LastActionCheckTime;
	FDateTime LastActionTime;
	FDateTime ScheduledPushTime;
	/** From 0 to 1; -1 while nobody has answered. */
	double ChurnProbability = -1.0;
	int32 ChurnFactorDebug = -100;
	bool bForceActionCheck = false;
	bool bScoreReportPending = false;
	bool bFirstAction = true;
	/** The player came through the reminder, and gets what it promised. */
	bool bFollowedPush = false;
	FString LastActionKey;
	FString LastAction = TEXT("none");
	TOptional<FPG2EventParameters> ReturnReport;
	FTimerHandle RetryTimer;

	UPG2PlayerProfile& GetProfile() const;
	const UPG2ControllerOnlineSettings& GetSettings() const;
	static double GetSecondsSince(FDateTime Time);
	void ReadRules();
	void ReadInstallTime();

	void OnAnalyticsEvent(const FString& EventName, const FPG2EventParameters& Parameters);
	void CheckSending(const FString& EventName);
	void OnChurnResponse(FHttpRequestPtr Request, FHttpResponsePtr Response, bool bSucceeded);
	void ReportModelScore();

	void CheckAction();
	int32 GetChurnPercent() const;
	/** As reports have it, from 0 to 1. */
	float GetReportedFactor() const;
	bool IsPayer() const;
	/** "Plankton", "Dolphin" or "Whale"; empty for all others. */
	FString GetPayerSize() const;
	FString GetInGameActionKey() const;
	FString GetPushActionKey() const;
	bool HasOwnedReward(const TArray<FString>& Fields) const;
	TArray<FString> GetFields(const FString& Key) const;

	void DropAction();
	void SchedulePushAction(FDateTime When, const FString& Title, const FString& Body, const FString& Action);
	void OnAppActivated();
	void RetryAction();
	void RememberReturn(const FString& Action);
	void ReportScheduled() const;
};
