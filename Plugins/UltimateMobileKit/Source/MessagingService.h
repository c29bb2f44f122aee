#pragma once

#include "AnalyticsService.h"

/** What somebody sent to many devices at once. */
struct FRemoteMessage
{
	FString Id;
	/** The topic, or who sent it. */
	FString From;
	FString Title;
	FString Body;
	/** The player came to the game through it. */
	bool bOpened = false;
	TMap<FString, FString> Data;
};

/** Called on any thread. */
using FOnRemoteMessage = TFunction<void(const FRemoteMessage&)>;

/** Messages that reach the device while the game runs, or brought the player to it. */
class IMessagingService
{
public:
	virtual ~IMessagingService() = default;

	/** Answers in a later frame. */
	virtual void Init(const FOnMobileServiceReady& OnReady) = 0;
	virtual void SetMessageHandler(const FOnRemoteMessage& Handler) = 0;
	virtual void SubscribeToTopic(const FString& Topic) = 0;
	virtual void UnsubscribeFromTopic(const FString& Topic) = 0;
};
