#include "Support/ServerPlay.h"
#include "Support/TestGameServer.h"

#include <thread>

/** Three players send something, as soon as the game wants to know what there is. */
static void SendGifts(FTestGameServer& Server, const std::atomic<bool>& bOver)
{
	while (!bOver && Server.CountRequests(EServerRequest::GetMessages) == 0)
		std::this_thread::sleep_for(std::chrono::milliseconds(5));
	int32 Sender = 1001;
	// What is too good to be a gift isn't one.
	for (const char* const Gift : {"Coins 200", "Diamonds 1", "Diamonds 100000"})
	{
		const std::string Id = std::to_string(Sender);
		Server.Push(EServerPush::GetMessagesListener,
			"{\"md\":false,\"mt\":\"\",\"sid\":" + Id + ",\"t\":176760" + Id
				+ ",\"mb\":{\"t\":1,\"v\":{\"t\":0,\"s\":\"" + Gift + "\"}}}");
		++Sender;
	}
}

TEST(FriendsPlay, GiftsComeAndGo)
{
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	std::atomic<bool> bOver = false;
	std::thread Others(&SendGifts, std::ref(Server), std::cref(bOver));
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("Friends.play")), 0);
	bOver = true;
	Others.join();
	EXPECT_NE(Server.GetBody(EServerRequest::SendMessage).find("1004"), std::string::npos);
}
