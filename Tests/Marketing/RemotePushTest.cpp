#include "Marketing/LinkSigner.h"
#include "Marketing/PG2ControllerRemotePush.h"
#include "MenuHUD/MenuFixture.h"
#include "MessagingService.h"
#include "Support/PlayerFixture.h"
#include "UltimateMobileKit.h"
#include "World/GameplayStatics.h"
#include "World/Ticker.h"

namespace
{
class FTopicList : public IMessagingService
{
public:
	TSet<FString> Topics;

	virtual void Init(const FOnMobileServiceReady& OnReady) override
	{
		FTicker::GetCoreTicker().ExecuteNextTick([OnReady] { OnReady.ExecuteIfBound(true); });
	}
	virtual void SetMessageHandler(const FOnRemoteMessage&) override {}
	virtual void SubscribeToTopic(const FString& Topic) override { Topics.Add(Topic); }
	virtual void UnsubscribeFromTopic(const FString& Topic) override { Topics.Remove(Topic); }
};

class FPushKit : public IUltimateMobileKit
{
public:
	const TSharedPtr<FTopicList> Messaging = MakeShared<FTopicList>();

	virtual TSharedPtr<IMessagingService> GetMessaging() override { return Messaging; }
};

class RemotePush : public FPlayerFixture
{
protected:
	const TSharedPtr<FPushKit> Kit = MakeShared<FPushKit>();
	TSharedPtr<IOnlineSubsystem> OldKit;
	TSet<FString>& Topics = Kit->Messaging->Topics;

	void SetUp() override
	{
		FPlayerFixture::SetUp();
		OldKit = IOnlineSubsystem::Register(IUltimateMobileKit::SubsystemName, Kit);
	}
	void TearDown() override
	{
		FPlayerFixture::TearDown();
		IOnlineSubsystem::Register(IUltimateMobileKit::SubsystemName, OldKit);
	}
};
}

TEST_F(RemotePush, WhoPaysHearsOfOtherThings)
{
	// Whatever he has answered about his data.
	GameInstance->GetConsentState().bConsentDecided = true;
	GameInstance->GetConsentState().bConsentDataUse = false;
	GameInstance->InitControllers();
	Game.Tick(1.0f, 0.1f);
	// The game's, the platform's, his own kind's, and those of his group and segment.
	EXPECT_EQ(Topics.Num(), 5);
	EXPECT_TRUE(Topics.Contains(TEXT("PG2NonPayingUsers")));

	GameInstance->GetPlayerProfile()->AddProgressPoints(100000);
	EXPECT_EQ(Topics.Num(), 5);
	EXPECT_TRUE(Topics.Contains(TEXT("PG2PayingUsers")));
}

TEST(RemotePushMenu, NothingWaitsForALinkToWhatIsClosed)
{
	const FLinkSigner Signer;
	const FMenuFixture Menu{TEXT("Start")};
	Menu.GameInstance->InitControllers();
	UGameplayStatics::OpenLevel(Menu.GameInstance, TEXT("Menu_Back"));
	UPG2ControllerRemotePush& Push = *Menu.GameInstance->GetControllerRemotePush();
	const auto Receive = [&](const char* Link)
	{
		Push.EnqueueDeepLink(FString::FromUtf8(Signer.Sign(Link).c_str()));
		EXPECT_TRUE(Push.HasMessageForPlayer());
		for (int32 Frame = 0; Frame < 110; ++Frame)
			Menu.Frame();
		EXPECT_FALSE(Push.HasMessageForPlayer()) << Link;
	};
	Receive("@5000000;all;goto-tournaments;setinterstitials-1231");
	Receive("@6000000;setinterstitials-10");
	EXPECT_TEXT(Menu.GameInstance->GetPlayerProfile()->GetInterstitialOverride(), "10");
}
