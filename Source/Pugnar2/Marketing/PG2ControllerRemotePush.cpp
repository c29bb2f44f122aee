#include "Marketing/PG2ControllerRemotePush.h"

#include "Core/Async.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerDeeplinks.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "UltimateMobileKit.h"

namespace
{
const FString GlobalTopic = TEXT("PG2");
const FString PlatformTopic = TEXT("PG2iOS");
const FString PayingTopic = TEXT("PG2PayingUsers");
const FString NonPayingTopic = TEXT("PG2NonPayingUsers");
/** Frames between two looks at what has come. */
constexpr int32 ProcessInterval = 100;

void ShowMessage(UPG2GameInstance& Game, const TCHAR* Event)
{
	constexpr float Seconds = 20.0f;
	Game.PrintMessage(
		FString(TEXT("[UPG2ControllerRemotePush] Firebase Message ")) + Event, Seconds, FLinearColor::Yellow);
}
}

void UPG2ControllerRemotePush::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	IUltimateMobileKit* Kit = IUltimateMobileKit::Get();
	Messaging = Kit ? Kit->GetMessaging() : nullptr;
	if (Messaging)
		Messaging->Init(FOnMobileServiceReady::CreateUObject(this, &UPG2ControllerRemotePush::OnMessagingInitialized));
}

void UPG2ControllerRemotePush::BeginDestroy()
{
	if (Messaging)
		Messaging->SetMessageHandler({});
	Super::BeginDestroy();
}

void UPG2ControllerRemotePush::OnMessagingInitialized(bool bSuccess)
{
	if (!bSuccess)
		return;
	Messaging->SetMessageHandler([this](const FRemoteMessage& Message) { OnMessageReceived(Message); });
	UpdateTopicSubscriptions();
	UPG2ControllerSegmentation& Segmentation = *GameInstance->GetControllerSegmentation();
	Segmentation.OnInitialized.AddUObject(this, &UPG2ControllerRemotePush::UpdateSegmentTopics);
	Segmentation.OnGroupChanged.AddUObject(this, &UPG2ControllerRemotePush::UpdateSegmentTopics);
	if (Segmentation.IsInitialized())
		UpdateSegmentTopics();
}

void UPG2ControllerRemotePush::OnMessageReceived(const FRemoteMessage& Message)
{
	AsyncTask(ENamedThreads::GameThread,
		[Game = GameInstance]
		{
			if (Game.IsValid())
				ShowMessage(*Game, TEXT("Received"));
		});
	const std::lock_guard Guard(QueueLock);
	MessageQueue.Add(Message);
}

void UPG2ControllerRemotePush::EnqueueDeepLink(const FString& Link)
{
	const std::lock_guard Guard(QueueLock);
	if (!Link.IsEmpty())
		DeepLinkQueue.Add(Link);
}

bool UPG2ControllerRemotePush::HasMessageForPlayer() const
{
	const std::lock_guard Guard(QueueLock);
	return !MessageQueue.IsEmpty() || !DeepLinkQueue.IsEmpty();
}

void UPG2ControllerRemotePush::UpdateTopicSubscriptions()
{
	if (!Messaging)
		return;
	Messaging->SubscribeToTopic(GlobalTopic);
	Messaging->SubscribeToTopic(PlatformTopic);
	const bool bPaying = GameInstance->GetPlayerProfile()->GetProgressTier() != 0;
	Messaging->SubscribeToTopic(bPaying ? PayingTopic : NonPayingTopic);
	if (bPaying)
		Messaging->UnsubscribeFromTopic(NonPayingTopic);
}

void UPG2ControllerRemotePush::UpdateSegmentTopics()
{
	const UPG2ControllerSegmentation& Segmentation = *GameInstance->GetControllerSegmentation();
	const TArray<FString> Topics = {
		GlobalTopic + UPG2ControllerSegmentation::GetBasketGroupName(Segmentation.GetBasketGroup()),
		GlobalTopic + UPG2ControllerSegmentation::GetSegmentName(Segmentation.GetSegment())};
	for (const FString& Old : SegmentTopics)
	{
		if (!Topics.Contains(Old))
			Messaging->UnsubscribeFromTopic(Old);
	}
	for (const FString& New : Topics)
	{
		if (!SegmentTopics.Contains(New))
			Messaging->SubscribeToTopic(New);
	}
	SegmentTopics = Topics;
}

bool UPG2ControllerRemotePush::IsMenuReady() const
{
	// Who creates or changes his boxer, picks the cards that he has paid for, or watches a video for something,
	// finishes that first.
	const TArray<FString> Busy = {TEXT("loading"), TEXT("fighterCreator"), TEXT("surgeon"), TEXT("lotteryPacks")};
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	return HUD && HUD->GetMenuInitializeFlag() == EInitializeHUD::LoadingMainMenu && HUD->GetNavigation()
		&& !GameInstance->GetControllerAds()->IsVideoRunning() && HUD->GetNavigation()->GetCurrentPanel()
		&& !Busy.Contains(HUD->GetNavigation()->GetCurrentMenuName());
}

void UPG2ControllerRemotePush::Tick(float)
{
	if (++TickCounter % ProcessInterval != 0 || !IsMenuReady())
		return;
	ProcessMessages();
	ProcessDeepLink();
}

void UPG2ControllerRemotePush::ProcessMessages()
{
	TArray<FRemoteMessage> Messages;
	{
		const std::lock_guard Guard(QueueLock);
		Messages = std::exchange(MessageQueue, {});
	}
	for (const FRemoteMessage& Message : Messages)
	{
		ShowMessage(*GameInstance, TEXT("will be processed now"));
		const FString Link = Message.Data.FindRef(TEXT("deeplink"));
		EnqueueDeepLink(Link);
		GameInstance->GetControllerAnalytics()->LogEvent(TEXT("push.opened"),
			{.Texts = {{TEXT("id"), Message.Id}, {TEXT("topic"), Message.From},
				 {TEXT("action"), Link.IsEmpty() ? TEXT("none") : Link}, {TEXT("title"), Message.Title},
				 {TEXT("fcm"), Message.Body}},
				.Integers = {{TEXT("opened"), Message.bOpened}}});
	}
}

void UPG2ControllerRemotePush::ProcessDeepLink()
{
	FString Link;
	{
		const std::lock_guard Guard(QueueLock);
		TArray<FString>& Queue = DeepLinkQueue.IsEmpty() ? RefusedLinks : DeepLinkQueue;
		if (Queue.IsEmpty())
			return;
		Link = Queue[0];
		Queue.RemoveAt(0);
	}
	// A wrong signature won't get better with time.
	UPG2ControllerDeeplinks& Deeplinks = *GameInstance->GetControllerDeeplinks();
	if (Deeplinks.IsSignatureValid(Link) && !Deeplinks.ExecuteCommand(Link, true))
		RefusedLinks.Add(Link);
}
