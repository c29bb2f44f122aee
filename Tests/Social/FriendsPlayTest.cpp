#include "Core/Console.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/ScriptedAccounts.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2FriendsManager.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerGifts.h"
#include "Social/PG2PanelMenuFriendsMain.h"
#include "Support/ServerPlay.h"
#include "Support/TestGameServer.h"
#include "Support/TestSocialNetwork.h"
#include "World/Engine.h"

#include <mutex>
#include <thread>

static void SendGift(FTestGameServer& Server, int32 Sender, const std::string& Gift)
{
	const std::string Id = std::to_string(Sender);
	Server.Push(EServerPush::GetMessagesListener,
		"{\"md\":false,\"mt\":\"\",\"sid\":" + Id + ",\"t\":176760" + Id + ",\"mb\":{\"t\":1,\"v\":{\"t\":0,\"s\":\""
			+ Gift + "\"}}}");
}

/** Three players send something, as soon as the game wants to know what there is. */
static void SendGifts(FTestGameServer& Server, const std::atomic<bool>& bOver)
{
	while (!bOver && Server.CountRequests(EServerRequest::GetMessages) == 0)
		std::this_thread::sleep_for(std::chrono::milliseconds(5));
	int32 Sender = 1001;
	// What is too good to be a gift isn't one.
	for (const char* const Gift : {"Coins 200", "Diamonds 1", "Diamonds 100000"})
		SendGift(Server, Sender++, Gift);
}

TEST(FriendsPlay, GiftsComeAndGo)
{
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	// The device gets it in the middle of the play.
	const FTestSocialNetwork Web;
	ScriptedAccounts::Open(TEXT("ExtendedFacebook"), FString());
	Server.Time = 0;
	std::atomic<bool> bOver = false;
	std::thread Others(&SendGifts, std::ref(Server), std::cref(bOver));
	const FName Gives = TEXT("viktor.Gives");
	IConsoleManager::Get().RegisterConsoleCommand(
		Gives, [&Server](const TArray<FString>&) { SendGift(Server, 1004, "Coins 100"); });
	const FName Taken = TEXT("gifts.TakenElsewhere");
	IConsoleManager::Get().RegisterConsoleCommand(Taken,
		[](const TArray<FString>&)
		{
			UPG2GameInstance& Game = *CastChecked<UPG2GameInstance>(GEngine->GameInstance);
			Game.GetPlayerProfile()->GetFriendsState().GiftsText.Empty();
			Game.GetGiftsController()->OnProfileReplaced();
		});
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("Friends.play")), 0);
	IConsoleManager::Get().UnregisterConsoleCommand(Gives);
	IConsoleManager::Get().UnregisterConsoleCommand(Taken);
	bOver = true;
	Others.join();
	EXPECT_NE(Server.GetBody(EServerRequest::SendMessage).find("1004"), std::string::npos);
}

/** Whoever is challenged challenges in return, with the same words. */
static void AnswerChallenges(FTestGameServer& Server, const std::atomic<bool>& bOver)
{
	for (int32 Answered = 0; !bOver; std::this_thread::sleep_for(std::chrono::milliseconds(5)))
	{
		const int32 Sent = Server.CountRequests(EServerRequest::SendMessage);
		const std::string Message = Server.GetBody(EServerRequest::SendMessage);
		if (Sent == Answered)
			continue;
		Answered = Sent;
		if (Message.find("\"an\"") != std::string::npos)
		{
			// The list of messages has this one only.
			const size_t Begin = Message.find("[{") + 2;
			std::string Words = Message.substr(Begin, Message.rfind("}]") + 1 - Begin);
			const std::string Player = "\"aid\":" + std::to_string(FTestGameServer::AccountId);
			Words.replace(Words.find(Player), Player.size(), "\"aid\":1004");
			Server.Push(EServerPush::GetMessagesListener, "{\"sid\":1004,\"t\":1767601004," + Words);
		}
	}
}

TEST(FriendsPlay, FriendsChallengeEachOther)
{
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	std::atomic<bool> bOver = false;
	std::thread Others(&AnswerChallenges, std::ref(Server), std::cref(bOver));
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("FriendFight.play")), 0);
	bOver = true;
	Others.join();
	// His friends see that he has won.
	EXPECT_NE(Server.GetBody(EServerRequest::SetCustomData).find("\"f\\\":\\\"1.0.0."), std::string::npos)
		<< Server.GetBody(EServerRequest::SetCustomData);
}

/**
 * Viktor would like to be a friend. He declines the first challenge, takes up two others, and leaves the last ones
 * without an answer. At some point the server has lost his boxer, and he sends it himself.
 */
class FViktor
{
public:
	explicit FViktor(FTestGameServer& InServer) : Server(InServer) {}
	~FViktor()
	{
		bOver = true;
		Thread.join();
	}
	void Challenge()
	{
		std::lock_guard Guard(Lock);
		Send("3", "{\"aid\":1004,\"an\":\"Viktor\",\"p\":\"" + Boxer + "\"}");
	}
	void GiveUp() { Send("4", "{\"aid\":1004,\"r\":2}"); }

	std::atomic<int32> SentBoxers = 0;
	/** The player has told him that it is too late. */
	std::atomic<bool> bTold = false;

private:
	FTestGameServer& Server;
	std::atomic<bool> bOver = false;
	std::mutex Lock;
	std::string Boxer;
	int32 Challenges = 0;
	/** The last member, because it uses the others. */
	std::thread Thread{[this] { Live(); }};

	void Send(const std::string& Kind, const std::string& Content)
	{
		Server.Push(EServerPush::GetMessagesListener,
			"{\"md\":false,\"mt\":\"\",\"sid\":1004,\"t\":1767601004,\"mb\":{\"t\":" + Kind + ",\"v\":" + Content
				+ "}}");
	}
	void Live()
	{
		bool bAsked = false;
		for (int32 Sent = 0; !bOver; std::this_thread::sleep_for(std::chrono::milliseconds(2)))
		{
			if (!bAsked && Server.CountRequests(EServerRequest::GetMessages) > 0)
			{
				Send("7", "{\"n\":\"Viktor\",\"i\":1004}");
				bAsked = true;
			}
			for (; Sent < Server.CountRequests(EServerRequest::SendMessage); ++Sent)
				Read(Server.GetBody(EServerRequest::SendMessage, Sent));
		}
	}
	void Read(const std::string& Message)
	{
		std::lock_guard Guard(Lock);
		const auto Says = [&Message](const char* Words) { return Message.find(Words) != std::string::npos; };
		if (Says("\"t\":6"))
		{
			Send("6", "{\"aid\":1004,\"r\":false,\"p\":\"" + Boxer + "\"}");
			++SentBoxers;
		}
		bTold = bTold || (Says("\"t\":4") && Says("\"r\":2"));
		if (Says("\"t\":3"))
			OnChallenged(Message);
	}
	void OnChallenged(const std::string& Message)
	{
		const size_t Begin = Message.find("\"p\":\"") + 5;
		Boxer = Message.substr(Begin, Message.find('"', Begin) - Begin);
		++Challenges;
		if (Challenges == 2)
			Server.Answer(EServerRequest::GetPackages, "[]");
		if (Challenges <= 3)
			Send("4", std::string("{\"aid\":1004,\"r\":") + (Challenges == 1 ? "1}" : "0}"));
	}
};

TEST(FriendsPlay, WhoIsThereAnswersForHimself)
{
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	const std::string Friends = "\"frds\":[{\"aid\":1004,\"an\":\"Viktor\",\"o\":true}]}";
	Server.Answer(EServerRequest::AddFriends, "{" + Friends);
	FViktor Viktor(Server);
	const FName Challenges = TEXT("viktor.Challenges"), GivesUp = TEXT("viktor.GivesUp");
	IConsoleManager::Get().RegisterConsoleCommand(Challenges, [&](const TArray<FString>&) { Viktor.Challenge(); });
	IConsoleManager::Get().RegisterConsoleCommand(GivesUp, [&](const TArray<FString>&) { Viktor.GiveUp(); });
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("FriendAnswers.play")), 0);
	IConsoleManager::Get().UnregisterConsoleCommand(Challenges);
	IConsoleManager::Get().UnregisterConsoleCommand(GivesUp);
	EXPECT_GT(Viktor.SentBoxers, 0);
	EXPECT_TRUE(Viktor.bTold);
}

TEST(FriendsPlay, TheOlderScreenOpensWithItsInvitations)
{
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	const FTestSocialNetwork Web;
	ScriptedAccounts::Open(TEXT("ExtendedFacebook"), FString());
	Server.Time = 0;
	const std::string Friends =
		R"({"frds":[{"aid":1004,"an":"Viktor","o":true,"ad":"{\"a\":\"IT_players_profile_avatar_3\",\"l\":7}"},)"
		R"({"aid":1001,"an":"Santos","ad":"{\"a\":\"IT_players_profile_avatar_5\",\"l\":3}"}]})";
	Server.Answer(EServerRequest::AddFriends, Friends);
	Server.AnswerAfter(EServerRequest::AddFriends, EServerRequest::GetFriends, Friends);
	const FName Command = TEXT("MeetViktor");
	IConsoleManager::Get().RegisterConsoleCommand(Command,
		[](const TArray<FString>&)
		{ CastChecked<UPG2GameInstance>(GEngine->GameInstance)->GetFriendsController()->RememberOpponent(1004); });
	const FName Gives = TEXT("viktor.Gives");
	IConsoleManager::Get().RegisterConsoleCommand(
		Gives, [&Server](const TArray<FString>&) { SendGift(Server, 1004, "Coins 100"); });
	const FName ComesBack = TEXT("friends.ComeBackWhileTheyAreRead");
	IConsoleManager::Get().RegisterConsoleCommand(ComesBack,
		[](const TArray<FString>&)
		{
			const UPG2GameInstance& Game = *CastChecked<UPG2GameInstance>(GEngine->GameInstance);
			UPG2FriendsManager& Manager = *Game.GetControllerServer()->GetFriendsManager();
			Manager.SyncFriends();
			Manager.Tick();
			EXPECT_FALSE(Manager.IsReady());
			CastChecked<UPG2PanelMenuFriendsMain>(Game.GetMenuHUD()->GetNavigation()->GetCurrentPanel())
				->ShowFriendsTab();
		});
	const FName Leaves = TEXT("viktor.Leaves");
	IConsoleManager::Get().RegisterConsoleCommand(Leaves,
		[&Server](const TArray<FString>&)
		{
			Server.Answer(EServerRequest::GetFriends, R"({"frds":[{"aid":1001,"an":"Santos"}]})");
			CastChecked<UPG2GameInstance>(GEngine->GameInstance)
				->GetControllerServer()
				->GetFriendsManager()
				->SyncFriends();
		});
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("OlderFriends.play")), 0);
	IConsoleManager::Get().UnregisterConsoleCommand(Leaves);
	IConsoleManager::Get().UnregisterConsoleCommand(ComesBack);
	IConsoleManager::Get().UnregisterConsoleCommand(Command);
	IConsoleManager::Get().UnregisterConsoleCommand(Gives);
}
