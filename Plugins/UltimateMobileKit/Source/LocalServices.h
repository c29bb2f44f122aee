#pragma once

#include "MessagingService.h"
#include "TestLabService.h"

/** Stands in for the service: events end up in the log, and "analytics.Table" lists them all. */
class FLocalAnalytics : public IAnalyticsService
{
public:
	virtual void Init(const FOnMobileServiceReady& OnReady) override;
	virtual void SetUserId(const FString& UserId) override;
	virtual void SetUserProperty(const FString& Name, const FString& Value) override;
	virtual void SetAnalyticsCollectionEnabled(bool bEnabled) override { bCollects = bEnabled; }
	virtual void LogEvent(const FString& Name, const FAnalyticsEventValues& Values) override;

private:
	bool bCollects = true;
};

/** Stands in for the service. "push.Receive KEY=VALUE..." is a message with this data. */
class FLocalMessaging : public IMessagingService
{
public:
	virtual void Init(const FOnMobileServiceReady& OnReady) override;
	virtual void SetMessageHandler(const FOnRemoteMessage& Handler) override;
	virtual void SubscribeToTopic(const FString& Topic) override { Topics.AddUnique(Topic); }
	virtual void UnsubscribeFromTopic(const FString& Topic) override { Topics.Remove(Topic); }

private:
	TArray<FString> Topics;
};

/** Stands in for the laboratory. "testlab.Scenario" is its number. */
class FLocalTestLab : public ITestLabService
{
public:
	virtual int32 GetScenario() const override;
	virtual void FinishTest() override;
};
