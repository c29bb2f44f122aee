#pragma once

#include "Controllers/PG2Controller.h"
#include "MessagingService.h"

#include <mutex>

#include "PG2ControllerRemotePush.generated.h"

/**
 * Messages from the makers of the game. They come at any time and on any thread; what they lead to or give waits for
 * the menu.
 */
UCLASS()
class UPG2ControllerRemotePush : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void Tick(float DeltaTime) override;
	virtual void BeginDestroy() override;

	/** For signed links that reach the game by other ways. An empty one is ignored. */
	void EnqueueDeepLink(const FString& Link);
	/** It will be shown as soon as the menu is ready. */
	bool HasMessageForPlayer() const;
	/** Who pays hears of other things. */
	void UpdateTopicSubscriptions();

private:
	TSharedPtr<IMessagingService> Messaging;
	int32 TickCounter = 0;
	/** Those of the player's group and segment. */
	TArray<FString> SegmentTopics;

	mutable std::mutex QueueLock;
	TArray<FRemoteMessage> MessageQueue;
	TArray<FString> DeepLinkQueue;
	/** They lead to what isn't open yet. Perhaps it never will be, so nothing else waits for them. */
	TArray<FString> RefusedLinks;

	void OnMessagingInitialized(bool bSuccess);
	void OnMessageReceived(const FRemoteMessage& Message);
	void UpdateSegmentTopics();
	bool IsMenuReady() const;
	void ProcessMessages();
	void ProcessDeepLink();
};
