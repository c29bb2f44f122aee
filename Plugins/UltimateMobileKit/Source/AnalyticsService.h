#pragma once

#include "Core/Map.h"
#include "Object/DelegateMacros.h"

DECLARE_DELEGATE_OneParam(FOnMobileServiceReady, bool bSuccess);

/** The values that go with an event, by name. */
struct FAnalyticsEventValues
{
	TMap<FString, FString> Texts;
	TMap<FString, int32> Integers;
	TMap<FString, float> Floats;
};

/** Counts what happens in the game, for those who make it. Before it is ready, it takes nothing. */
class IAnalyticsService
{
public:
	virtual ~IAnalyticsService() = default;

	/** Answers in a later frame. */
	virtual void Init(const FOnMobileServiceReady& OnReady) = 0;
	virtual void SetUserId(const FString& UserId) = 0;
	virtual void SetUserProperty(const FString& Name, const FString& Value) = 0;
	virtual void SetAnalyticsCollectionEnabled(bool bEnabled) = 0;
	/** Names have no full stops. */
	virtual void LogEvent(const FString& Name, const FAnalyticsEventValues& Values) = 0;
};
