#include "Server/PG2ServerConnection.h"

#include "Core/Clock.h"
#include "Core/Json/JsonSerializer.h"
#include "Support/ErrorLog.h"
#include "Support/Test.h"
#include "Support/TestGameServer.h"
#include "WebSocketsExtModule.h"

namespace
{
/** The connection alone, with a real line to a server on this machine. */
class ServerConnection : public testing::Test
{
protected:
	FTestGameServer Server;
	FServerConnectionSettings Settings;
	TSharedPtr<FServerConnection> Connection;
	FErrorLog Errors;

	ServerConnection()
	{
		FClock::Stop(FDateTime(2026, 5, 1));
		Settings.Address = TEXT("localhost");
		Settings.Port = Server.GetPort();
		Settings.SSL = false;
	}
	~ServerConnection() override
	{
		Connection.Reset();
		FWebSocketsExtModule::Get().Shutdown();
		FClock::Restart();
	}

	void Start()
	{
		Connection.Reset();
		Connection = MakeShared<FServerConnection>(Settings);
		Connection->Start();
	}
	void Frame(float Seconds = 0.0f)
	{
		FWebSocketsExtModule::Get().Tick(Seconds);
		Connection->Tick(Seconds);
	}
	/** Lets frames pass without any time. */
	bool WaitUntil(TFunctionRef<bool()> IsDone)
	{
		for (int32 Count = 0; Count < 10000 && !IsDone(); ++Count)
		{
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			Frame();
		}
		return IsDone();
	}
	bool WaitForCheckIn()
	{
		return WaitUntil([this] { return Session().IsCheckedIn() && Connection->GetSocket().IsConnected(); });
	}
	bool WaitFor(EServerConnectionState State)
	{
		return WaitUntil([=, this] { return Connection->GetSocket().GetState() == State; });
	}
	void PassSeconds(int32 Seconds) { FClock::Advance(FTimespan::FromSeconds(Seconds)); }
	FServerSession& Session() { return Connection->GetSession(); }
	FServerApi& Api() { return Connection->GetApi(); }

	/** What became of an echo: nothing yet, "text", or "failed". */
	FString Echoed;
	FOnServerText RecordEcho()
	{
		return FOnServerText::CreateLambda([this](const FString& Context, const FString& Text, bool bSuccess)
			{ Echoed += bSuccess ? Context + TEXT("=") + Text : Context + TEXT(" failed"); });
	}
};
}

TEST_F(ServerConnection, RegistersTheDeviceOnceAndChecksInEachTime)
{
	Start();
	Connection->SetGameVersion(TEXT("2.0.0.0"));
	EXPECT_FALSE(Api().GetFriends(TEXT(""), FOnServerAccountsDone())) << "Nobody knows us yet.";
	ASSERT_TRUE(WaitForCheckIn());
	EXPECT_EQ(Session().GetDeviceId(), FTestGameServer::DeviceId);
	EXPECT_EQ(Session().GetAccountId(), FTestGameServer::AccountId);
	EXPECT_TEXT(Session().GetCheckIn().Text, TEXT("whales"));
	EXPECT_EQ(Connection->GetTimeLocks().Now(), Server.Time);
	EXPECT_EQ(Server.GetHeader(EServerRequest::Register).find("X-Device"), std::string::npos);
	const std::string Header = Server.GetHeader(EServerRequest::CheckIn);
	EXPECT_NE(Header.find("\"X-Device\":77,\"X-Auth\":\""), std::string::npos) << Header;

	Start();
	ASSERT_TRUE(WaitForCheckIn());
	EXPECT_EQ(Server.CountRequests(EServerRequest::Register), 1);
	EXPECT_EQ(Server.CountRequests(EServerRequest::CheckIn), 2);
	EXPECT_FALSE(Connection->TakeContentOutdated()) << "It is still the same game, whatever the server was told.";
}

TEST_F(ServerConnection, WhoIsNotLetInIsNotCheckedIn)
{
	Server.Answer(EServerRequest::CheckIn, "{\"c\":\"no account\"}");
	Start();
	const auto HasAsked = [this](EServerRequest Request, int32 Times)
	{
		PassSeconds(1);
		return Server.CountRequests(Request) >= Times;
	};
	ASSERT_TRUE(WaitUntil([&] { return HasAsked(EServerRequest::CheckIn, 2); }));
	EXPECT_FALSE(Session().IsCheckedIn());

	// A device that the server has forgotten registers anew.
	Server.Answer(EServerRequest::CheckIn, "{\"ec\":20}", 400);
	ASSERT_TRUE(WaitUntil([&] { return HasAsked(EServerRequest::Register, 2); }));
	Server.Answer(EServerRequest::CheckIn, "{\"aid\":6}");
	ASSERT_TRUE(WaitUntil([&] { return HasAsked(EServerRequest::CheckIn, 0) && Session().IsCheckedIn(); }));
	EXPECT_EQ(Session().GetAccountId(), 6);
}

TEST_F(ServerConnection, AnswersEachRequestOnce)
{
	const struct
	{
		const char* Body;
		int32 Status;
		const TCHAR* Result;
	} Cases[] = {
		{"{\"m\":\"hello\"}", 200, TEXT("e=hello")},
		{"{\"m\":\"hello\"}", 201, TEXT("e=hello")},
		{"", 200, TEXT("e=")},
		{"{\"m\":", 200, TEXT("e failed")},
		{"[\"not an object\"]", 200, TEXT("e failed")},
		{"Bad gateway", 502, TEXT("e failed")},
		{"{\"m\":\"hello\"}", 500, TEXT("e failed")},
	};
	Start();
	ASSERT_TRUE(WaitForCheckIn());
	for (const auto& Case : Cases)
	{
		SCOPED_TRACE(Case.Body);
		Echoed.Empty();
		Server.Answer(EServerRequest::Echo, Case.Body, Case.Status);
		ASSERT_TRUE(Api().Echo(TEXT("e"), RecordEcho(), TEXT("hello")));
		EXPECT_TRUE(Echoed.IsEmpty());
		EXPECT_TRUE(WaitUntil([this] { return !Echoed.IsEmpty(); }));
		EXPECT_TEXT(Echoed, Case.Result);
	}
	const FString Before = Echoed;
	Api().Echo(TEXT("e"), RecordEcho(), TEXT("hello"));
	int32 FramesLeft = 50;
	WaitUntil([&FramesLeft] { return --FramesLeft == 0; });
	EXPECT_TEXT(Echoed, Before) << "After an error the game leaves the server alone for a while.";
}

TEST_F(ServerConnection, WaitsLongerAfterEachFailure)
{
	const auto PassMinute = [this](TFunctionRef<int32()> Count)
	{
		const int32 Before = Count();
		for (int32 Second = 0; Second < 60; ++Second)
		{
			PassSeconds(1);
			for (int32 Step = 0; Step < 20; ++Step)
			{
				std::this_thread::sleep_for(std::chrono::microseconds(500));
				Frame(0.05f);
			}
		}
		return Count() - Before;
	};
	// A server that never says who we are.
	Server.Answer(EServerRequest::CheckIn, "{}");
	Start();
	EXPECT_LT(PassMinute([this] { return Server.CountRequests(EServerRequest::CheckIn); }), 9);

	// One that hangs up as soon as we call.
	Server.Answer(EServerRequest::CheckIn, "{\"aid\":5}");
	ASSERT_TRUE(WaitUntil(
		[this]
		{
			PassSeconds(1);
			return Session().IsCheckedIn();
		}));
	Server.bHangsUp = true;
	Server.Cut();
	EXPECT_LT(PassMinute([this] { return Server.Lines.load(); }), 6);
	ASSERT_TRUE(WaitUntil(
		[this]
		{
			PassSeconds(1);
			return Connection->GetSocket().GetState() == EServerConnectionState::WaitingForReconnect;
		}));

	// The player needn't wait.
	Server.bHangsUp = false;
	Connection->GetSocket().Reconnect();
	EXPECT_TRUE(WaitForCheckIn());
}

TEST_F(ServerConnection, SilenceFailsARequestInTime)
{
	Start();
	ASSERT_TRUE(WaitForCheckIn());
	Server.Answer(EServerRequest::Echo, "", 0);
	Api().Echo(TEXT("e"), RecordEcho(), TEXT("hello"));
	Frame(Settings.DefaultAskTimeOut - 1.0f);
	EXPECT_TRUE(Echoed.IsEmpty());
	Frame(1.0f);
	Frame(1.0f);
	EXPECT_TEXT(Echoed, TEXT("e failed"));
	EXPECT_TEXT(Connection->GetQueue().GetLog().GetLines()[0].Right(9), TEXT(" [Failed]"));
}

TEST_F(ServerConnection, KnowsThePlayerByHisLastName)
{
	Start();
	ASSERT_TRUE(WaitForCheckIn());
	const auto CountNames = [this] { return Server.CountRequests(EServerRequest::SetName); };
	Server.Answer(EServerRequest::SetName, "", 0);
	Session().SetName(TEXT("Rocky"));
	ASSERT_TRUE(WaitUntil([&] { return CountNames() == 1; }));
	Server.ForgetAnswer(EServerRequest::SetName);
	Session().SetName(TEXT("Rocco"));
	ASSERT_TRUE(WaitUntil([&] { return CountNames() == 2 && Connection->GetQueue().GetPendingCount() == 1; }));
	// Nobody will answer the first one any more.
	Frame(Settings.DefaultAskTimeOut);
	PassSeconds(60);
	Frame();
	Api().Echo(TEXT("e"), RecordEcho(), TEXT("hello"));
	ASSERT_TRUE(WaitUntil([this] { return !Echoed.IsEmpty(); }));
	EXPECT_EQ(CountNames(), 2);
}

TEST_F(ServerConnection, GoesOnWhereTheLineBroke)
{
	Start();
	ASSERT_TRUE(WaitForCheckIn());
	Server.Answer(EServerRequest::Echo, "", 0);
	Api().Echo(TEXT("e"), RecordEcho(), TEXT("hello"));
	ASSERT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::Echo) == 1; }));

	Server.Cut();
	ASSERT_TRUE(WaitUntil([this] { return !Connection->GetSocket().IsConnected(); }));
	EXPECT_TEXT(Echoed, TEXT("e failed"));
	EXPECT_FALSE(Api().Echo(TEXT("e"), RecordEcho(), TEXT("hello")));
	PassSeconds(static_cast<int32>(Settings.QuickReconnectPeriod));
	ASSERT_TRUE(WaitForCheckIn());
	EXPECT_EQ(Server.CountRequests(EServerRequest::Reconnect), 1);
	EXPECT_EQ(Server.CountRequests(EServerRequest::CheckIn), 1);

	// A server that won't have the old session any more gets a new one.
	Server.Answer(EServerRequest::Reconnect, "{}", 404);
	Server.Cut();
	ASSERT_TRUE(WaitUntil([this] { return !Connection->GetSocket().IsConnected(); }));
	ASSERT_TRUE(WaitUntil(
		[this]
		{
			PassSeconds(1);
			return Server.CountRequests(EServerRequest::CheckIn) == 2 && Session().IsCheckedIn();
		}));
}

TEST_F(ServerConnection, TriesAgainAfterALongTimeWhereNobodyWasLetInYet)
{
	Server.SetAway(true);
	Start();
	ASSERT_TRUE(WaitFor(EServerConnectionState::WaitingForReconnect));
	Server.SetAway(false);
	PassSeconds(static_cast<int32>(Settings.LongReconnectPeriod) - 1);
	Frame();
	EXPECT_EQ(Connection->GetSocket().GetState(), EServerConnectionState::WaitingForReconnect);
	PassSeconds(1);
	EXPECT_TRUE(WaitForCheckIn());
}

TEST_F(ServerConnection, WaitsForTheEndOfMaintenance)
{
	Start();
	ASSERT_TRUE(WaitForCheckIn());
	FString Message;
	Connection->GetErrorHandler().OnBlocked.BindLambda([&](EServerBlock, const FString& Text) { Message = Text; });
	Server.Answer(EServerRequest::Echo, "{\"m\":\"back soon\",\"sst\":1700000600}", 510);
	Api().Echo(TEXT("e"), RecordEcho(), TEXT("hello"));
	ASSERT_TRUE(WaitFor(EServerConnectionState::Disconnected));
	EXPECT_TEXT(Message, TEXT("back soon"));
	EXPECT_TEXT(Echoed, TEXT("e failed"));

	PassSeconds(599);
	Frame();
	EXPECT_EQ(Connection->GetSocket().GetState(), EServerConnectionState::Disconnected);
	PassSeconds(1);
	EXPECT_TRUE(WaitForCheckIn());
}

TEST_F(ServerConnection, ListensToWhatTheServerSays)
{
	Start();
	ASSERT_TRUE(WaitForCheckIn());
	FString Heard;
	Api().ListenForMessages(TEXT("m"),
		FOnServerMessage::CreateLambda([&](const FString&, const TSharedPtr<FServerMessage>& Message, bool)
			{ Heard.Appendf(TEXT("%s %d %s;"), *Message->Type, Message->AccountId, *Message->Id); }));
	Api().ListenForFriendState(TEXT("f"),
		FOnFriendState::CreateLambda(
			[&](const FString&, int32 Id, const FString& State, bool) { Heard.Appendf(TEXT("%d %s;"), Id, *State); }));
	Server.Push(EServerPush::FriendBecameOnline, "{\"aid\":12}"); // Nobody listens.
	Server.Push(EServerPush::GetMessagesListener, "{\"md\":false,\"mid\":\"x\",\"sid\":12.9,\"mt\":\"hi\"}");
	Server.Push(EServerPush::GetMessagesListener, "{\"md\":true,\"mid\":\"x\",\"sid\":3,\"mt\":\"kept\"}");
	Server.Push(EServerPush::FriendStateModified, "{\"aid\":7,\"as\":\"InFight\"}");
	EXPECT_TRUE(WaitUntil([&] { return Heard.Contains(TEXT("InFight")); }));
	EXPECT_TEXT(Heard, TEXT("hi 12 ;kept 3 x;7 InFight;"));
}

TEST_F(ServerConnection, LinksAccountsAndLetsThePlayerDecide)
{
	TSharedPtr<FServerAccount> Other;
	Start();
	Session().OnConflictChanged.BindLambda([&](const TSharedPtr<FServerAccount>& New) { Other = New; });
	ASSERT_TRUE(WaitForCheckIn());
	Server.Answer(EServerRequest::AddNetwork, "{\"ec\":51,\"cnfl\":[{\"aid\":9,\"an\":\"Old me\"}]}", 403);
	Session().SetNetwork(1, TEXT("fb-1"));
	EXPECT_FALSE(Session().IsCheckedIn());
	ASSERT_TRUE(WaitUntil([&] { return Other.IsValid(); }));
	EXPECT_EQ(Other->AccountId, 9);

	Server.Answer(EServerRequest::AddNetwork, "");
	Server.Answer(EServerRequest::CheckIn, "{\"aid\":9,\"acts\":[{\"nt\":1,\"nid\":\"fb-1\"}]}");
	Session().UseDetectedProfile();
	EXPECT_FALSE(Other.IsValid());
	ASSERT_TRUE(WaitUntil([this] { return Session().GetAccountId() == 9; }));
	EXPECT_TRUE(WaitForCheckIn());
	EXPECT_NE(Server.GetBody(EServerRequest::AddNetwork).find("\"fa\":false,\"fr\":true"), std::string::npos);
}

TEST_F(ServerConnection, AnAccountStaysWithItsOwnerUntilThePlayerHasDecided)
{
	TSharedPtr<FServerAccount> Other;
	Server.Answer(EServerRequest::CheckIn, "{\"aid\":5,\"acts\":[{\"nt\":1,\"nid\":\"rocky\"}]}");
	Start();
	Session().OnConflictChanged.BindLambda([&](const TSharedPtr<FServerAccount>& New) { Other = New; });
	ASSERT_TRUE(WaitForCheckIn());
	Server.Answer(EServerRequest::AddNetwork, "{\"ec\":51,\"cnfl\":[{\"aid\":9,\"an\":\"Bob\"}]}", 403);
	Session().SetNetwork(1, TEXT("bob"));
	ASSERT_TRUE(WaitUntil([&] { return Other.IsValid(); }));
	EXPECT_TRUE(
		WaitUntil([this] { return Server.GetBody(EServerRequest::AddNetwork).find("rocky") != std::string::npos; }));
	EXPECT_EQ(Session().CancelConflict(), 1);
	EXPECT_TRUE(Session().IsCheckedIn());
}

TEST_F(ServerConnection, WhoseAccountBelongsToSomebodyElseIsAskedForAnotherOnce)
{
	int32 Asked = 0;
	Server.Answer(EServerRequest::CheckIn, "{\"aid\":5,\"acts\":[{\"nt\":1,\"nid\":\"rocky\"}]}");
	Start();
	Session().OnNetworkLost.BindLambda([&](uint8) { ++Asked; });
	ASSERT_TRUE(WaitForCheckIn());
	Server.Answer(EServerRequest::AddNetwork, "{\"ec\":52,\"nt\":1}", 403);
	for (int32 Times = 0; Times < 2; ++Times)
	{
		Session().SetNetwork(1, TEXT("bob"));
		EXPECT_TRUE(WaitForCheckIn());
	}
	EXPECT_EQ(Asked, 1);
	EXPECT_TRUE(
		WaitUntil([this] { return Server.GetBody(EServerRequest::AddNetwork).find("rocky") != std::string::npos; }))
		<< "He has lost his own, too.";
}

TEST_F(ServerConnection, LinksWhoLogsInWhileTheLineIsBroken)
{
	Start();
	ASSERT_TRUE(WaitForCheckIn());
	Server.SetAway(true);
	ASSERT_TRUE(WaitUntil(
		[this]
		{
			PassSeconds(1);
			return !Session().IsCheckedIn();
		}));
	Session().SetNetwork(1, TEXT("rocky"));
	Server.SetAway(false);
	Connection->GetSocket().Reconnect();
	EXPECT_TRUE(WaitForCheckIn());
	EXPECT_EQ(Server.CountRequests(EServerRequest::AddNetwork), 1);
}

TEST(ServerAuthCipher, SignsWithWhatTheConfigurationSays)
{
	const FServerAuthCipher Cipher(TEXT("Key"), TEXT("Password"));
	EXPECT_EQ(Cipher.Encrypt(TEXT("0123456789abcdef")).Len(), 32);
	EXPECT_TEXT(Cipher.Encrypt(TEXT("a")), Cipher.Encrypt(TEXT("a")));
	EXPECT_NE(
		Cipher.Encrypt(TEXT("a")).ToUtf8(), FServerAuthCipher(TEXT("Key"), TEXT("Other")).Encrypt(TEXT("a")).ToUtf8());
}

TEST(TimeLock, ADamagedOffsetIsNone)
{
	const FServerConnectionSettings Settings;
	FTimeLockManager Clock(Settings);
	Clock.UpdateLocalTime();
	Clock.SetServerTimeOffset(MAX_int64);
	EXPECT_NEAR(Clock.Now(), Clock.GetLocalTime(), 60);
}

TEST(TimeLock, StaysClosedForItsTimeWhateverTheDeviceSays)
{
	FClock::Stop(FDateTime(2026, 5, 1));
	const FServerConnectionSettings Settings;
	FTimeLockManager Clock(Settings);
	Clock.UpdateLocalTime();
	Clock.GetOrCreateLock(TEXT("Gift"), true).Lock(100);
	FClock::Advance(FTimespan::FromSeconds(40));
	EXPECT_EQ(Clock.GetOrCreateLock(TEXT("Gift")).GetSecondsLeft(), 60) << "no frame since the device has slept";
	Clock.UpdateLocalTime();
	EXPECT_EQ(Clock.GetOrCreateLock(TEXT("Gift")).GetSecondsLeft(), 60);
	for (const int32 Year : {2027, 2020})
	{
		FClock::SetUtc(FDateTime(Year, 1, 1));
		EXPECT_TRUE(Clock.UpdateLocalTime());
		EXPECT_FALSE(Clock.UpdateLocalTime());
		EXPECT_EQ(Clock.GetOrCreateLock(TEXT("Gift")).GetSecondsLeft(), 60) << "somebody set the clock to " << Year;
	}

	FClock::Advance(FTimespan::FromDays(-30));
	FTimeLockManager NextRun(Settings);
	NextRun.UpdateLocalTime();
	FTimeLock& Lock = NextRun.GetOrCreateLock(TEXT("Gift"), true);
	EXPECT_TRUE(Lock.IsLocked());
	EXPECT_EQ(Lock.GetSecondsLeft(), 100);
	FClock::Advance(FTimespan::FromSeconds(100));
	NextRun.UpdateLocalTime();
	EXPECT_FALSE(Lock.IsLocked());
	FClock::Restart();
}
