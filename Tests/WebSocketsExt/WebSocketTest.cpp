/*
 * Tests the web socket client against a small server whose behaviour each test gives as a function
 * that talks to one peer. The client's callbacks write their events as lines into one string, so a
 * test can compare what happened and in which order. Events are waited for by ticking the client.
 * The server function runs beside the test, so what both use is captured by reference, is declared
 * before the server and, where they use it at the same time, is atomic.
 */
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Support/ProcessorTime.h"
#include "Support/Test.h"
#include "Support/TestWebSocketServer.h"
#include "WebSocketClient.h"

#include <random>

namespace
{
using FPeer = FTestWebSocketServer::FPeer;
using FFrame = FTestWebSocketServer::FFrame;

/** Sends everything back until the client goes. */
void Echo(FPeer& Peer)
{
	FFrame Frame;
	// The opcode goes back as it came, so text returns as text and binary data as binary data.
	for (Peer.Accept(); Peer.Receive(Frame);)
		Peer.Send(static_cast<FTestWebSocketServer::EOpcode>(Frame.Opcode), Frame.Data);
}

class WebSocket : public testing::Test
{
protected:
	FWebSocketClient Client;
	/** All that was reported, one line each. */
	FString Events;

	virtual void SetUp() override
	{
		Client.OnConnected.BindLambda([this] { Events += TEXT("connected\n"); });
		Client.OnTextMessage.BindLambda([this](const FString& Text) { Events += TEXT("text ") + Text + TEXT("\n"); });
		Client.OnBinaryMessage.BindLambda(
			[this](const TArray<uint8>& Data) { Events.Appendf(TEXT("data %d\n"), Data.Num()); });
		Client.OnError.BindLambda(
			[this](const FString& Text, int32 Code)
			{
				// The wording of an error goes to LastError and stays out of Events, so that tests
				// can compare the events by code alone.
				Events.Appendf(TEXT("error %d\n"), Code);
				LastError = Text;
			});
		Client.OnClosed.BindLambda(
			[this](const FString& Reason, int32 Code) { Events.Appendf(TEXT("closed %d %s\n"), Code, *Reason); });
	}

	FString LastError;

	EWebSocketConnectResult Connect(const FTestWebSocketServer& Server, bool bTls = false)
	{
		// Host and path come in one string, the port apart from them.
		return Client.Connect(TEXT("localhost/api/ws"), Server.GetPort(), bTls, false);
	}
	/** Lets frames pass until there is such an event. */
	bool WaitFor(const TCHAR* Event)
	{
		// Ends after 10000 rounds of at least a millisecond, so a missing event fails the test
		// instead of hanging it. It looks through all of Events: a test that waits for the same
		// event twice must empty them in between.
		for (int32 Frame = 0; Frame < 10000 && !Events.Contains(Event); ++Frame)
		{
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			Client.Tick(0.0f);
		}
		return Events.Contains(Event);
	}
};
}

TEST_F(WebSocket, TalksToTheServer)
{
	std::string Head;
	const FTestWebSocketServer Server(
		[&Head](FPeer& Peer)
		{
			Echo(Peer);
			// Echo returns when the client has gone, so Head is filled at the end of a connection,
			// not at its start.
			Head = Peer.Head;
		});
	EXPECT_EQ(Connect(Server), EWebSocketConnectResult::Started);
	// While the connection is being made, a second one is refused and there is nothing yet to
	// close. The text sent below at this stage is dropped: it is missing from the events compared
	// later.
	EXPECT_EQ(Connect(Server), EWebSocketConnectResult::NotIdle);
	EXPECT_FALSE(Client.Close());
	Client.SendText(TEXT("too early"));
	ASSERT_TRUE(WaitFor(TEXT("connected")));

	const std::string Large(3000000, 'x');
	// An empty text leaves no line in the events, neither an error nor an empty message.
	Client.SendText(TEXT(""));
	Client.SendText(TEXT("Grüße"));
	Client.SendBinary(Large.data(), static_cast<uint32>(Large.size()));
	// The data was sent last, so once it is back the text before it has been reported too.
	EXPECT_TRUE(WaitFor(TEXT("data")));
	EXPECT_TRUE(Client.Close());
	EXPECT_TRUE(Client.IsIdle());
	// Closing from this side is reported as well, with code 0 and no reason.
	EXPECT_TEXT(Events, TEXT("connected\ntext Grüße\ndata 3000000\nclosed 0 \n"));

	// The next connection needn't wait for the end of the last one.
	Events.Empty();
	EXPECT_EQ(Connect(Server), EWebSocketConnectResult::Started);
	EXPECT_TRUE(WaitFor(TEXT("connected")));
	EXPECT_NE(Head.find("GET /api/ws HTTP/1.1"), std::string::npos);
	EXPECT_NE(Head.find("Sec-WebSocket-Protocol: NULL"), std::string::npos);
}

TEST_F(WebSocket, PutsPiecesTogetherAndHearsTheLastWord)
{
	const FTestWebSocketServer Server(
		[](FPeer& Peer)
		{
			Peer.Accept();
			const std::string Frame = FPeer::MakeFrame(FTestWebSocketServer::Binary, std::string(200000, 'x'));
			// The first piece holds the frame's head and a part of its data. The pause gives the
			// client time to meet an unfinished frame, which it has to keep until the rest comes.
			Peer.SendBytes(Frame.substr(0, 1000));
			std::this_thread::sleep_for(std::chrono::milliseconds(20));
			Peer.SendBytes(Frame.substr(1000));
			// A letter of two bytes, cut in two.
			Peer.Send(FTestWebSocketServer::Text, "f\xC3", false);
			// In UTF-8 the ü is C3 BC, and its halves lie in two frames. Turning each frame into
			// text by itself would spoil the letter, so the bytes must be joined first.
			Peer.Send(FTestWebSocketServer::Continuation, "\xBCnf");
			// A close frame begins with its code, high byte first: 03 E8 is 1000. The reason
			// follows.
			Peer.Send(FTestWebSocketServer::Close, "\x03\xE8good night");
			FFrame Answer;
			// Keeps the line open until the client answers or goes, so that the close frame is
			// what ends the connection.
			Peer.Receive(Answer);
		});
	Connect(Server);
	EXPECT_TRUE(WaitFor(TEXT("closed")));
	EXPECT_TEXT(Events, TEXT("connected\ndata 200000\ntext fünf\nclosed 1000 good night\n"));
	EXPECT_TRUE(Client.IsIdle());
}

TEST_F(WebSocket, UnpacksFrames)
{
	const FTestWebSocketServer Server(
		[](FPeer& Peer)
		{
			Peer.Accept("Sec-WebSocket-Extensions: permessage-deflate\r\n");
			// The length is given because the bytes end in a zero, which a plain C string would
			// lose.
			Peer.SendBytes({"\xC1\x07\xF2\x48\xCD\xC9\xC9\x07\x00", 9});
			FFrame Answer;
			Peer.Receive(Answer);
		});
	// The last argument, false in the other tests, goes with the compression that the server
	// agrees to.
	Client.Connect(TEXT("localhost"), Server.GetPort(), false, true);
	EXPECT_TRUE(WaitFor(TEXT("text Hello")));
}

TEST_F(WebSocket, TellsWhyThereIsNoConnection)
{
	// Tells the server what to do: at 503 it reads the request and refuses it, at 0 it leaves
	// without a word. It changes after the first error has come, before the next connection
	// begins.
	int32 Code = 503;
	const FTestWebSocketServer Server(
		[&Code](FPeer& Peer)
		{
			if (Code == 0 || !Peer.ReadHead())
				return;
			Peer.SendBytes("HTTP/1.1 503 Service Unavailable\r\nContent-Length: 0\r\n\r\n");
		});
	Connect(Server);
	EXPECT_TRUE(WaitFor(TEXT("error 503")));
	Code = 0;
	EXPECT_EQ(Connect(Server), EWebSocketConnectResult::Started);
	EXPECT_TRUE(WaitFor(TEXT("error 0")));
	// Nobody is expected to listen on this port. That too is no failure of Connect itself, which
	// has merely started.
	EXPECT_EQ(Client.Connect(TEXT("127.0.0.1"), 1, false, false), EWebSocketConnectResult::Started);
	// Emptied after the call, as the old events contain "error 0" already. The new one must
	// therefore come from a later tick and not from within Connect.
	Events.Empty();
	EXPECT_TRUE(WaitFor(TEXT("error 0")));
	EXPECT_TEXT(Events, TEXT("error 0\n"));
}

TEST_F(WebSocket, TrustsOnlyItsAuthorities)
{
	// The server keeps using the certificate, so it is declared first and destroyed last.
	const FTestCertificate Certificate;
	const FTestWebSocketServer Server(Echo, &Certificate);
	Connect(Server, true);
	// The certificate was made for the test and no authority in the usual list vouches for it.
	EXPECT_TRUE(WaitFor(TEXT("error")));
	EXPECT_TEXT(Events, TEXT("error 0\n"));

	// Whoever puts another list there keeps it.
	FFileHelper::SaveUtf8ToFile(Certificate.Pem, *(FPaths::ProjectSavedDir() / TEXT("kelpca.pem")));
	// The same client and server now agree, so the list must be read again for a new connection
	// and not kept from the first one.
	Connect(Server, true);
	ASSERT_TRUE(WaitFor(TEXT("connected"))) << LastError.ToUtf8();
	Client.SendText(TEXT("secret"));
	EXPECT_TRUE(WaitFor(TEXT("text secret")));
}

TEST_F(WebSocket, GivesUpOnASilentServer)
{
	std::atomic<int32> Pings = 0;
	const FTestWebSocketServer Server(
		[&Pings](FPeer& Peer)
		{
			FFrame Frame;
			for (Peer.Accept(); Peer.Receive(Frame);)
			{
				// Pings are counted but get no answer, while other frames are sent back as text.
				// So the client hears from this server just when it has sent something.
				if (Frame.Opcode == FTestWebSocketServer::Ping)
					++Pings;
				else
					Peer.Send(FTestWebSocketServer::Text, Frame.Data);
			}
		});
	Client.Connect(TEXT("localhost"), Server.GetPort(), false, false, {true, 10.0f, 3, 3});
	ASSERT_TRUE(WaitFor(TEXT("connected")));

	// Passes periods without waiting for them: a tick of 10 seconds must bring exactly one ping.
	// The ping travels through a real socket, so the next period begins when the server has
	// counted it.
	const auto PassPeriods = [&](int32 Count)
	{
		for (const int32 Last = Pings + Count; Pings < Last;)
		{
			const int32 Before = Pings;
			Client.Tick(10.0f);
			for (int32 Wait = 0; Wait < 10000 && Pings == Before; ++Wait)
				std::this_thread::sleep_for(std::chrono::milliseconds(1));
			ASSERT_EQ(Pings, Before + 1);
		}
	};
	PassPeriods(2);
	Client.SendText(TEXT("Are you there?"));
	ASSERT_TRUE(WaitFor(TEXT("text Are you there?")));
	PassPeriods(3);
	// Five pings have gone unanswered by now, two before the text and three after it. The client
	// is still there because the text made it count anew; the next period is one too many.
	EXPECT_TRUE(Client.IsConnected());
	Client.Tick(10.0f);
	EXPECT_TRUE(Client.IsIdle());
	EXPECT_TEXT(Events, TEXT("connected\ntext Are you there?\nerror 0\n"));
	EXPECT_TEXT(LastError, TEXT("Ping timeout"));
}

TEST_F(WebSocket, LosesNothingAndNeverWaits)
{
	constexpr int32 Messages = 10000;
	constexpr int32 Ahead = 50;
	// Answers each number with itself and cuts the line now and then.
	const FTestWebSocketServer Server(
		[Random = std::minstd_rand(7)](FPeer& Peer) mutable
		{
			FFrame Frame;
			int32 Expected = INDEX_NONE;
			for (Peer.Accept(); Peer.Receive(Frame); ++Expected)
			{
				const int32 Number = std::atoi(Frame.Data.c_str());
				// A connection may begin with any number; from then on they must follow without a
				// gap. If 120 comes first, 121 has to be next.
				if (Expected == INDEX_NONE)
					Expected = Number;
				// Returning cuts the line, either for a number out of order or by chance, about
				// once in 1000. For 10000 messages that makes some ten cuts, well over the three
				// connections asked for below.
				if (Number != Expected || Random() % 1000 == 0)
					return;
				Peer.Send(FTestWebSocketServer::Text, Frame.Data);
			}
		});

	int32 Sent = 0, Received = 0, Wrong = 0, Lines = 0, Calls = 0, SlowCalls = 0;
	const auto Measure = [&](auto Call)
	{
		const auto Start = std::chrono::steady_clock::now();
		const long Waits = ProcessorTime::CountWaits();
		Call();
		++Calls;
		// Other programs may take the processor away for a moment.
		const bool bWaited = ProcessorTime::CountWaits() > Waits;
		// A call is slow if the thread gave up the processor by itself and the call took more than
		// a millisecond. Time alone would also blame the client for what other programs do.
		SlowCalls += bWaited && std::chrono::steady_clock::now() - Start > std::chrono::milliseconds(1);
	};
	Client.OnTextMessage.BindLambda(
		[&](const FString& Text)
		{
			// Answers must come as 0, 1, 2 and so on across all connections, so one that is lost,
			// doubled or out of place shows here.
			Wrong += FCString::Atoi(*Text) != Received;
			++Received;
		});
	for (int32 Frame = 0; Frame < 1000000 && Received < Messages; ++Frame)
	{
		if (Client.IsIdle())
		{
			Measure([&] { Connect(Server); });
			// What was under way when the line was cut is sent again. With 170 sent and 120
			// answered, the new connection begins at number 120.
			Sent = Received;
			++Lines;
		}
		// At most 50 numbers are sent ahead of the answers. The connection is asked for each time,
		// as it can end between two calls.
		while (Client.IsConnected() && Sent < FMath::Min(Received + Ahead, Messages))
			Measure([&] { Client.SendText(FString::FromInt(Sent++)); });
		const int32 Before = Received;
		// The answers are handed over in here, which is why Received can grow during the call.
		Measure([&] { Client.Tick(0.0f); });
		if (Received == Before)
			std::this_thread::sleep_for(std::chrono::microseconds(50));
	}
	EXPECT_EQ(Received, Messages);
	EXPECT_EQ(Wrong, 0);
	EXPECT_GT(Lines, 3);
	EXPECT_LT(SlowCalls, Calls / 100);
}

TEST_F(WebSocket, HangsUpOnAServerThatSaysTooMuch)
{
	// Chooses what the server does in each round: one message in eight unfinished pieces of 1 MiB,
	// or up to 20000 complete short ones.
	std::atomic<bool> bOneLongMessage = true;
	std::atomic<bool> bHungUp = false;
	const FTestWebSocketServer Server(
		[&](FPeer& Peer)
		{
			FFrame Frame;
			Peer.Accept();
			// Waits for the client's text, so the flood begins after the connection has been
			// reported.
			Peer.Receive(Frame);
			const std::string Piece(1 << 20, 'x');
			for (int32 Count = 0; Count < 8 && bOneLongMessage; ++Count)
				Peer.Send(Count == 0 ? FTestWebSocketServer::Text : FTestWebSocketServer::Continuation, Piece, false);
			for (int32 Count = 0; Count < 20000 && !bOneLongMessage; ++Count)
				Peer.Send(FTestWebSocketServer::Text, "hello");
			// Comes back when the client has hung up, which the flag then tells the test.
			Peer.Receive(Frame);
			bHungUp = true;
		});
	for (const TCHAR* Reason : {TEXT("A message without end"), TEXT("Too many messages")})
	{
		Events.Empty();
		Connect(Server);
		ASSERT_TRUE(WaitFor(TEXT("connected")));
		Client.SendText(TEXT("Tell me"));
		// A game that hangs takes nothing.
		for (int32 Pause = 0; Pause < 10000 && !bHungUp; ++Pause)
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
		// No tick has passed since the text was sent, so the client must have hung up by itself.
		// The error waits until the ticks go on.
		EXPECT_TRUE(WaitFor(TEXT("error")));
		EXPECT_TEXT(LastError, Reason);
		// The second round sends the many short messages, so both flags must be reset before it
		// connects.
		bOneLongMessage = bHungUp = false;
	}
}

TEST_F(WebSocket, EndsInTheMiddleOfATransfer)
{
	const FTestWebSocketServer Server(
		[](FPeer& Peer)
		{
			Peer.Accept();
			const std::string Frame = FPeer::MakeFrame(FTestWebSocketServer::Binary, std::string(100000, 'x'));
			// 70000 bytes of a longer frame arrive and the rest never does, so the client is left
			// in the middle of receiving.
			Peer.SendBytes(Frame.substr(0, 70000));
			FFrame Never;
			Peer.Receive(Never);
		});
	Connect(Server);
	ASSERT_TRUE(WaitFor(TEXT("connected")));
	const std::string Large(10000000, 'x');
	Client.SendBinary(Large.data(), static_cast<uint32>(Large.size()));
	// Comes right after 10 MB were handed over for sending, so both directions are unfinished.
	Client.Shutdown();
	Client.Tick(0.0f);
	// After a shutdown nothing more is reported: no half message, no error and no closing, not
	// even at the next tick.
	EXPECT_TEXT(Events, TEXT("connected\n"));
	EXPECT_TRUE(Client.IsIdle());
}
