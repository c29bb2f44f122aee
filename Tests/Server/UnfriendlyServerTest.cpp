#include "Core/Clock.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerTournaments.h"
#include "Fighter/PG2FighterProfile.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Profile/OthersProfile.h"
#include "Server/IncomingLimits.h"
#include "Server/ServerGameFixture.h"
#include "Server/PG2ServerConnection.h"
#include "Server/PG2StateManager.h"
#include "ServerData/PG2ELOSynchronizer.h"
#include "ServerData/PG2FriendsManager.h"
#include "ServerData/PG2LeaderboardMiniGame.h"
#include "ServerData/PG2LeaderboardTournament.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "ServerData/PG2MessagesManager.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerGifts.h"
#include "Support/ProcessorTime.h"

#include <cstdlib>

namespace
{
/** Bad luck at the server, and what other players try. */
class UnfriendlyServer : public FServerGameFixture
{
protected:
	static std::string Pack(const TSharedPtr<FJsonObject>& Json)
	{
		return "[{\"aid\":5,\"pckg\":\"" + PackJson(Json).ToUtf8() + "\"}]";
	}
	/** A message of another player. With an id, the server keeps it. */
	void Send(int32 Sender, const std::string& Body, const char* Id = "", int64 Time = 1700000000)
	{
		Server.Push(EServerPush::GetMessagesListener,
			std::string("{\"md\":true,\"mid\":\"") + Id + "\",\"sid\":" + std::to_string(Sender)
				+ ",\"t\":" + std::to_string(Time) + ",\"mt\":\"\",\"mb\":" + Body + "}");
	}
	void SendGift(int32 Sender, int32 DaysAgo = 0)
	{
		Send(Sender, "{\"t\":1,\"v\":{\"t\":0,\"s\":\"Coins 5\"}}", "", 1700000000 - 86400 * DaysAgo);
	}
	void PassFrames(int32 Count = 100)
	{
		for (; Count > 0; --Count)
		{
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			Game.Tick(0.02f);
		}
	}
	/** The number of the question. */
	int32 AskInVain(EServerRequest Request, TFunctionRef<void()> Ask)
	{
		const int32 Count = Server.CountRequests(Request);
		Server.Answer(Request, "", 0);
		Ask();
		EXPECT_TRUE(WaitUntil([&] { return Server.CountRequests(Request) > Count; }));
		Server.ForgetAnswer(Request);
		return ParseJsonObjectText(FString::FromUtf8(Server.GetHeader(Request)))->GetIntegerField(TEXT("id"));
	}
	void AnswerLate(int32 Id, const std::string& Body)
	{
		Server.Say("{\"id\":" + std::to_string(Id) + ",\"s\":200,\"h\":{\"X-Time\":1700000000}}\n\n" + Body);
	}
	UPG2ControllerGifts& Gifts() { return *GameInstance->GetGiftsController(); }
	/** SOAK=50000 takes its time. */
	static int32 GetRounds(int32 Usual)
	{
		const char* const Soak = std::getenv("SOAK");
		return Soak ? std::atoi(Soak) : Usual;
	}
};

std::string Damage(std::string Text, FRandomStream& Random)
{
	for (int32 Count = Random.RandHelper(4); Count > 0; --Count)
		Text[static_cast<size_t>(Random.RandHelper(static_cast<int32>(Text.size())))] =
			static_cast<char>(Random.RandHelper(256));
	return Text;
}
}

TEST_F(UnfriendlyServer, NothingTakesThePlaceOfTheProfileUnlessItIsOne)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Profile().AddCoins(1234);
	Profile().Save(true);
	Game.Tick(0.02f);
	const int32 Coins = Profile().GetCoins();
	const std::string Answers[] = {
		Pack(ParseJsonObjectText(TEXT("{\"x\":999999}"))),
		Pack(ParseJsonObjectText(TEXT("{\"x\":999999,\"g\":\"much\",\"d\":1,\"F1\":{\"F\":{\"b\":{}}}}"))),
		"[{\"aid\":5,\"pckg\":\"bm90aGluZw==\"}]",
		"[{\"aid\":5,\"pckg\":7}]",
	};
	for (const std::string& Answer : Answers)
	{
		SCOPED_TRACE(Answer);
		Server.Answer(EServerRequest::GetPackages, Answer);
		const int32 Asked = Server.CountRequests(EServerRequest::GetPackages);
		StartGame();
		const int32 Sent = Server.CountRequests(EServerRequest::SendPackage);
		ASSERT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::GetPackages) > Asked; }));
		PassFrames(50);
		EXPECT_EQ(Profile().GetCoins(), Coins);
		EXPECT_FALSE(GameInstance->GetProfilesManager()->IsSynchronized());
		EXPECT_EQ(Server.CountRequests(EServerRequest::SendPackage), Sent) << "What can't be read may still be good.";
	}
}

TEST_F(UnfriendlyServer, ADamagedValueCostsNothingElse)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	UPG2PlayerProfile* Newer = UPG2PlayerProfile::CreateFromData(Profile().SerializeToJson());
	Newer->AddCoins(500);
	Newer->MarkChanged(Newer->GetChangeCounter() + 1000);
	const int32 Coins = Newer->GetCoins();
	const TSharedPtr<FJsonObject> Damaged = Newer->SerializeToJson();
	Damaged->SetStringField(TEXT("OFC"), TEXT("?"));
	Damaged->SetObjectField(TEXT("vp"), MakeShared<FJsonObject>());
	Server.Answer(EServerRequest::GetPackages, Pack(Damaged));
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	EXPECT_EQ(Profile().GetCoins(), Coins);
}

TEST_F(UnfriendlyServer, WhatChangesByItselfMakesNoOldProfileNew)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Profile().Save(true);
	PassFrames(50);
	UPG2PlayerProfile* Newer = UPG2PlayerProfile::CreateFromData(Profile().SerializeToJson());
	Newer->AddCoins(500);
	Newer->MarkChanged(Newer->GetChangeCounter() + 5000);
	const int32 Coins = Newer->GetCoins();
	Server.Answer(EServerRequest::GetPackages, Pack(Newer->SerializeToJson()));
	Server.Time = Server.Time + 10000;
	StartGame();
	bool bSaved = false;
	ASSERT_TRUE(WaitUntil(
		[&]
		{
			const UPG2ControllerServer* Controller = GameInstance->GetControllerServer();
			if (!bSaved && Controller && Controller->IsServerClockReady())
				bSaved = Profile().Save();
			return GameInstance->GetProfilesManager()->IsSynchronized();
		}));
	EXPECT_TRUE(bSaved);
	EXPECT_EQ(Profile().GetCoins(), Coins);
}

TEST_F(UnfriendlyServer, ThePlayerChoosesBetweenTwoAccounts)
{
	for (const bool bOther : {false, true})
	{
		Server.Answer(EServerRequest::CheckIn, "{\"aid\":5}");
		Server.Answer(EServerRequest::GetPackages, "[]");
		ForgetEverything();
		StartGame();
		ASSERT_TRUE(WaitForProfile());
		Profile().AddCoins(1234);
		Profile().Save(true);
		PassFrames(20);
		const int32 Coins = Profile().GetCoins();

		// An accident gives the device to somebody else.
		UPG2PlayerProfile* Stranger = UPG2PlayerProfile::CreateFromData(Profile().SerializeToJson());
		Stranger->SetAccountId(9);
		Stranger->SpendCoins(Coins - 7);
		Stranger->MarkChanged(1000000);
		Server.Answer(EServerRequest::CheckIn, "{\"aid\":9}");
		Server.Answer(EServerRequest::GetPackages,
			"[{\"aid\":9,\"pckg\":\"" + PackJson(Stranger->SerializeToJson()).ToUtf8() + "\"}]");
		// The game may end while he still thinks about it.
		for (int32 Start = 0; Start < 2; ++Start)
		{
			StartGame();
			ASSERT_TRUE(WaitUntil(
				[this] { return GameInstance->GetControllerServer() && Controller().GetProfileConflict().IsValid(); }));
			PassFrames(20);
			EXPECT_EQ(Profile().GetCoins(), Coins);
		}
		if (bOther)
			Controller().UseDetectedProfile();
		else
			Controller().KeepCurrentProfile();
		EXPECT_TRUE(GameInstance->GetProfilesManager()->IsSynchronized());
		EXPECT_EQ(Profile().GetCoins(), bOther ? 7 : Coins);
		EXPECT_EQ(Profile().GetAccountId(), 9);
		EXPECT_EQ(FPaths::FileExists(UPG2ProfilesManager::GetProfileFilePath() + TEXT(".replaced")), bOther);
	}
}

TEST_F(UnfriendlyServer, WhatOneAccountWasOwedIsNotPaidToTheOther)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Profile().GetMenuMarks().FighterCreatorVisits = 1;
	Profile().Save(true);
	UPG2LeaderboardsManager& Boards = *Controller().GetLeaderboardsManager();
	ASSERT_TRUE(WaitUntil(
		[&]
		{
			return Boards.IsReady() && Controller().GetMessagesManager()->IsInboxRead()
				&& GameInstance->GetProfilesManager()->IsUploaded();
		}));
	const int32 Inbox =
		AskInVain(EServerRequest::GetMessages, [this] { Controller().GetMessagesManager()->FetchMessages(); });
	const int32 Rating =
		AskInVain(EServerRequest::SendScores, [&] { Boards.GetELOSynchronizer()->ApplyEloChange(12); });
	Controller().GetFriendsManager()->GetFriendsInviting()->InviteFriend(1004);

	Server.Answer(EServerRequest::AddNetwork, R"({"ec":51,"cnfl":[{"aid":9,"an":"Old me"}]})", 403);
	Controller().GetConnection()->GetSession().SetNetwork(1, TEXT("bob"));
	ASSERT_TRUE(WaitUntil([this] { return Controller().GetProfileConflict().IsValid(); }));
	Boards.GetTotalLeaderboard()->AddScore(700);
	Server.Answer(EServerRequest::AddNetwork, "");
	Server.Answer(EServerRequest::CheckIn, R"({"aid":9,"acts":[{"nt":1,"nid":"bob"}]})");
	Controller().UseDetectedProfile();
	ASSERT_TRUE(WaitUntil([this] { return Controller().GetAccountId() == 9; }));
	ASSERT_TRUE(WaitForProfile());
	AnswerLate(Inbox,
		R"({"msgs":[{"md":true,"mid":"g","sid":7,"t":1700000000,"mt":"","mb":{"t":1,"v":{"t":0,"s":"Coins 5"}}}]})");
	AnswerLate(Rating, R"([{"b":1,"v":1512,"ts":1700000001}])");
	PassFrames(300);
	EXPECT_EQ(Gifts().GetGifts().Num(), 0);
	EXPECT_EQ(Boards.GetELOSynchronizer()->GetElo(), 0);
	EXPECT_EQ(Boards.GetTotalLeaderboard()->GetOwnEntry().Score, 0);
	EXPECT_TRUE(Controller().GetFriendsManager()->GetFriendsInviting()->InviteFriend(1004));
}

TEST_F(UnfriendlyServer, WhoHasJoinedIsInWhateverHeAskedBefore)
{
	constexpr int32 Cup = 7;
	Server.Announce(Cup, 4711, R"({"tid":7,"bid":4711,"n":"Cup","st":1699990000,"et":1700090000})");
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	UPG2ControllerTournaments& Tournaments = *GameInstance->GetControllerTournaments();
	ASSERT_TRUE(WaitUntil([&] { return Tournaments.GetActiveTournament() != nullptr; }));
	const int32 Question = AskInVain(EServerRequest::GetPlayerTournaments,
		[&] { Tournaments.GetTournaments(ETournamentRequestStrategy::ETRS_RequestOnly); });
	ASSERT_TRUE(Tournaments.JoinTournament(Cup));
	ASSERT_TRUE(WaitUntil([&] { return Tournaments.IsPlayerInCurrentTournament(); }));
	PassFrames();
	AnswerLate(Question, "{\"trooms\":[]}");
	PassFrames();
	EXPECT_TRUE(Tournaments.IsPlayerInCurrentTournament());
}

TEST_F(UnfriendlyServer, TournamentsOpenLateWhenTheirListWasLost)
{
	constexpr int32 Cup = 7;
	Server.Announce(Cup, 4711, R"({"tid":7,"bid":4711,"n":"Cup","st":1699990000,"et":1700090000})");
	Server.Announce(1, 4712,
		R"({"tid":1,"bid":4712,"st":1699990000,"et":1700090000,"tcfg":{"TournamentType":"StarChampionship"}})");
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	ASSERT_TRUE(WaitUntil([&] { return GameInstance->GetControllerTournaments()->JoinTournament(Cup); }));
	ASSERT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::JoinTournement) > 0; }));
	for (const EServerRequest Lost :
		{EServerRequest::ListTournaments, EServerRequest::GetPlayerTournaments, EServerRequest::ListFutureTournaments})
	{
		SCOPED_TRACE(static_cast<int32>(Lost));
		const int32 Before = Server.CountRequests(Lost);
		Server.Answer(Lost, "", 0);
		StartGame();
		ASSERT_TRUE(WaitUntil([&] { return Server.CountRequests(Lost) > Before; }));
		PassFrames();
		Server.ForgetAnswer(Lost);
		Server.Cut();
		EXPECT_TRUE(WaitWithoutPauses(
			[&]
			{
				return Server.CountRequests(Lost) > Before + 1
					&& GameInstance->GetControllerTournaments()->IsPlayerInCurrentTournament()
					&& GameInstance->GetControllerStarChampionshipOpenClass()->GetActiveTournament();
			}));
	}
}

TEST_F(UnfriendlyServer, AnotherDeviceIsAskedBeforeItsProfileIsReplaced)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	PassFrames(50);
	UPG2PlayerProfile* Newer = UPG2PlayerProfile::CreateFromData(Profile().SerializeToJson());
	Newer->AddCoins(500);
	Newer->MarkChanged(Newer->GetChangeCounter() + 100);
	const int32 Coins = Newer->GetCoins();
	Server.Answer(EServerRequest::GetPackages, Pack(Newer->SerializeToJson()));
	Server.Push(EServerPush::CheckInFromAnotherDevice, "{}");
	PassFrames(300);
	const int32 Sent = Server.CountRequests(EServerRequest::SendPackage);
	Profile().Save(true);
	EXPECT_TRUE(WaitUntil([&] { return Profile().GetCoins() == Coins; }));
	if (Server.CountRequests(EServerRequest::SendPackage) == Sent)
		return;
	const TSharedPtr<FJsonObject> Body =
		ParseJsonObjectText(FString::FromUtf8(Server.GetBody(EServerRequest::SendPackage)));
	EXPECT_EQ(UPG2PlayerProfile::CreateFromData(UnpackJson(Body->GetStringField(TEXT("pckg"))))->GetCoins(), Coins);
}

TEST_F(UnfriendlyServer, EachMessageCountsOnceAlsoWhenItCannotBeDeleted)
{
	const auto GetGranted = [this] { return Profile().GetNamedRecord(TEXT("ServerGrants")).GetInt(TEXT("Coins")); };
	Server.Answer(EServerRequest::GetMessages,
		"{\"msgs\":[{\"md\":true,\"mid\":\"a;1\",\"mt\":\"control:profile-update\",\"mb\":{\"op\":\"add-gold\","
		"\"prms\":"
		"{\"v\":70}}}]}");
	Server.Answer(EServerRequest::DeleteMessages, "{", 200);
	for (int32 Run = 0; Run < 3; ++Run)
	{
		const int32 Asked = Server.CountRequests(EServerRequest::DeleteMessages);
		StartGame();
		ASSERT_TRUE(WaitForProfile());
		Profile().GetMenuMarks().FighterCreatorVisits = 1;
		ASSERT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::GetMessages) > Run; }));
		if (Run > 0)
		{
			ASSERT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::DeleteMessages) > Asked; }));
			EXPECT_EQ(GetGranted(), 70);
		}
		Profile().Save();
		PassFrames(20);
	}
}

TEST_F(UnfriendlyServer, AGiftThatCameWhileTheLineWasBrokenArrives)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Profile().GetMenuMarks().FighterCreatorVisits = 1;
	PassFrames();
	Server.Answer(EServerRequest::GetMessages,
		R"({"msgs":[{"md":true,"mid":"g","sid":7,"t":1700000000,"mt":"","mb":{"t":1,"v":{"t":0,"s":"Coins 5"}}}]})");
	Server.Cut();
	EXPECT_TRUE(WaitWithoutPauses([this] { return Gifts().GetGifts().Num() == 1; }));
}

TEST_F(UnfriendlyServer, AGiftThatComesBeforeTheNewerProfileIsInIt)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	PassFrames();
	// He has gone on with another device, whose profile takes its time.
	UPG2PlayerProfile* Newer = UPG2PlayerProfile::CreateFromData(Profile().SerializeToJson());
	Newer->AddCoins(500);
	Newer->MarkChanged(Newer->GetChangeCounter() + 100);
	const std::string Package = Pack(Newer->SerializeToJson());
	const int32 Coins = Newer->GetCoins();
	Server.Answer(EServerRequest::GetPackages, "", 0);
	StartGame();
	ASSERT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::GetPackages) > 1; }));
	SendGift(7);
	PassFrames();
	Server.Answer(EServerRequest::GetPackages, Package);
	Server.Cut();
	EXPECT_TRUE(WaitWithoutPauses([&] { return Profile().GetCoins() == Coins; }));
	EXPECT_TRUE(WaitWithoutPauses([this] { return Gifts().GetGifts().Num() == 1; }));
}

TEST_F(UnfriendlyServer, AnInboxThatItRefusesIsReadLater)
{
	Server.SendToInbox(
		R"({"md":true,"mid":"g","sid":7,"t":1700000000,"mt":"","mb":{"t":1,"v":{"t":0,"s":"Coins 5"}}})");
	Server.Answer(EServerRequest::GetMessages, "{}", 500);
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Profile().GetMenuMarks().FighterCreatorVisits = 1;
	ASSERT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::GetMessages) == 1; }));
	PassFrames(20);
	Server.ForgetAnswer(EServerRequest::GetMessages);
	EXPECT_TRUE(WaitWithoutPauses([this] { return Gifts().GetGifts().Num() == 1; }));
}

TEST_F(UnfriendlyServer, AGiftThatCannotBeSentIsSentLater)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	// Now it isn't time for another try before the game ends.
	FClock::Stop(FClock::GetUtc());
	Server.Answer(EServerRequest::SendMessage, "{", 200);
	Controller().GetMessagesManager()->GetGiftsMessages()->SendGift(9, 0, TEXT("Coins 5"));
	ASSERT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::SendMessage) == 1; }));
	PassFrames(20);

	// Also when the game ends in between, and the next gift is quicker than the profile.
	Server.Answer(EServerRequest::SendMessage, "");
	FClock::Restart();
	StartGame();
	ASSERT_TRUE(WaitUntil([this] { return GameInstance->GetControllerServer() && Controller().IsCheckedIn(); }));
	Controller().GetMessagesManager()->GetGiftsMessages()->SendGift(8, 0, TEXT("Coins 5"));
	ASSERT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::SendMessage) == 3; }));
	EXPECT_NE(Server.GetBody(EServerRequest::SendMessage).find("{\"rid\":8,"), std::string::npos)
		<< Server.GetBody(EServerRequest::SendMessage);
	PassFrames(50);
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	PassFrames(50);
	EXPECT_EQ(Server.CountRequests(EServerRequest::SendMessage), 3);
}

TEST_F(UnfriendlyServer, AGiftThatIsSentTwiceArrivesOnce)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Server.Answer(EServerRequest::SendMessage, "", 0);
	Controller().GetMessagesManager()->GetGiftsMessages()->SendGift(9, 0, TEXT("Coins 5"));
	ASSERT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::SendMessage) == 1; }));
	const std::string First = Server.GetBody(EServerRequest::SendMessage);
	Server.Cut();
	ASSERT_TRUE(WaitWithoutPauses([this] { return Server.CountRequests(EServerRequest::SendMessage) == 2; }));
	EXPECT_EQ(Server.GetBody(EServerRequest::SendMessage), First);

	const size_t Begin = First.find("\"mb\":") + 5, End = First.find("}}", Begin) + 2;
	for (int32 Count = 0; Count < 2; ++Count)
		Send(7, First.substr(Begin, End - Begin));
	ASSERT_TRUE(WaitWithoutPauses([this] { return !Gifts().GetGifts().IsEmpty(); }));
	PassFrames();
	EXPECT_EQ(Gifts().GetGifts().Num(), 1);
}

TEST_F(UnfriendlyServer, WhatItRefusesIsTriedLessAndLess)
{
	const EServerRequest Refused[] = {
		EServerRequest::SendPackage, EServerRequest::SendScores, EServerRequest::DeleteMessages};
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	// Whoever has two devices compares them before each upload.
	GameInstance->GetProfilesManager()->OnCheckedInElsewhere();
	ASSERT_TRUE(WaitForProfile());
	Profile().GetMenuMarks().FighterCreatorVisits = 1;
	UPG2LeaderboardsManager& Boards = *Controller().GetLeaderboardsManager();
	ASSERT_TRUE(WaitUntil([&] { return Boards.IsReady(); }));
	PassFrames();
	for (const EServerRequest Request : Refused)
		Server.Answer(Request, "{}", 500);
	const int32 Sent = Server.CountRequests(EServerRequest::SendPackage);
	Server.SendToInbox(
		R"({"md":true,"mid":"g","sid":7,"t":1700000000,"mt":"","mb":{"t":1,"v":{"t":0,"s":"Coins 5"}}})");
	Controller().GetMessagesManager()->FetchMessages();
	Boards.GetTotalLeaderboard()->AddScore(700);
	Profile().AddCoins(5);
	Profile().Save(true);
	FClock::Stop(FClock::GetUtc());
	for (int32 Seconds = 0; Seconds < 600; ++Seconds)
	{
		FClock::Advance(FTimespan::FromSeconds(1));
		PassFrames(1);
	}
	EXPECT_LT(Server.CountRequests(EServerRequest::SendPackage) - Sent, 15);
	EXPECT_LT(Server.CountRequests(EServerRequest::SendScores), 15);

	Server.ForgetAnswer(EServerRequest::SendPackage);
	Server.Answer(EServerRequest::SendScores, "[{\"b\":5,\"v\":700}]");
	EXPECT_TRUE(WaitWithoutPauses([&] { return Boards.GetTotalLeaderboard()->GetOwnEntry().Score == 700; }));

	// What can't be deleted keeps nobody from sending something.
	EXPECT_TRUE(WaitWithoutPauses([&] { return Server.CountRequests(EServerRequest::DeleteMessages) > 1; }));
	EXPECT_LT(Server.CountRequests(EServerRequest::DeleteMessages), 15);
	Controller().GetMessagesManager()->GetGiftsMessages()->SendGift(9, 0, TEXT("Coins 5"));
	EXPECT_TRUE(WaitWithoutPauses([&] { return Server.CountRequests(EServerRequest::SendMessage) == 1; }));
}

TEST_F(UnfriendlyServer, WhoeverGetsNoTournamentsAndNoFriendAsksLessAndLess)
{
	for (const EServerRequest Request :
		{EServerRequest::ListTournaments, EServerRequest::GetPlayerTournaments, EServerRequest::JoinTournement})
		Server.Answer(Request, "{}", 500);
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	// The player has looked at the championship, too, and has been in an online fight.
	GameInstance->GetControllerStarChampionshipOpenClass()->StartRoundProcessing();
	GameInstance->GetControllerOnlineFight()->GetBoards().QueuePlayerScore(EOnlineFightBoard::Global, {});
	Server.Answer(EServerRequest::GetPackages, "{}", 500);
	GameInstance->GetFriendsController()->RequestFriendProfile(1004);
	FClock::Stop(FClock::GetUtc());
	constexpr int32 Step = 5;
	for (int32 Seconds = 0; Seconds < 1200; Seconds += Step)
	{
		FClock::Advance(FTimespan::FromSeconds(Step));
		PassFrames(2);
		Game.Tick(Step, Step);
	}
	FClock::Restart();
	EXPECT_LT(Server.CountRequests(EServerRequest::ListTournaments), 100);
	EXPECT_LT(Server.CountRequests(EServerRequest::GetPlayerTournaments), 100);
	EXPECT_LT(Server.CountRequests(EServerRequest::GetPackages), 100);
	const int32 Joins = Server.CountRequests(EServerRequest::JoinTournement);
	EXPECT_TRUE(Joins > 1 && Joins < 50) << Joins;
}

TEST_F(UnfriendlyServer, WhoIsForgottenComesAgainButNotAllTheTime)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	ASSERT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::SetCustomData) > 0; }));
	Server.Answer(EServerRequest::CheckIn, "{\"aid\":9}");
	Server.Answer(EServerRequest::GetPackages, "[]");
	Server.Answer(EServerRequest::SetState, "{\"ec\":20}", 400);
	Controller().GetStateManager()->SetState(TEXT("Elsewhere"));
	const int32 Told = Server.CountRequests(EServerRequest::SetCustomData);
	FClock::Stop(FClock::GetUtc());
	for (int32 Seconds = 0; Seconds < 60; ++Seconds)
	{
		FClock::Advance(FTimespan::FromSeconds(1));
		PassFrames(8);
	}
	EXPECT_GT(Server.CountRequests(EServerRequest::Register), 2);
	EXPECT_LT(Server.CountRequests(EServerRequest::Register), 8);

	Server.ForgetAnswer(EServerRequest::SetState);
	const auto IsKnown = [&]
	{
		// The game tells it from time to time.
		Game.Tick(1.0f);
		return Server.CountRequests(EServerRequest::SetCustomData) > Told;
	};
	EXPECT_TRUE(WaitWithoutPauses(IsKnown)) << "Nobody knows anything of the new account.";
}

TEST_F(UnfriendlyServer, PointsCountOnceAlsoWhenTheirAnswerIsLost)
{
	constexpr int32 Board = 4711;
	for (const bool bArrives : {true, false})
	{
		Server.SetScore(Board, FTestGameServer::AccountId, 100);
		StartGame();
		ASSERT_TRUE(WaitForProfile());
		UPG2LeaderboardsManager& Boards = *Controller().GetLeaderboardsManager();
		ASSERT_TRUE(WaitUntil([&] { return Boards.IsReady(); }));
		UPG2Leaderboard& Tournament = *Boards.GetLeaderboard(Board);
		Server.Answer(EServerRequest::SendScores, "", 0);
		const int32 Sent = Server.CountRequests(EServerRequest::SendScores);
		Tournament.AddScore(7);
		ASSERT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::SendScores) > Sent; }));
		if (bArrives)
			Server.SetScore(Board, FTestGameServer::AccountId, 107);
		Server.ForgetAnswer(EServerRequest::SendScores);
		Server.Cut();
		Tournament.AddScore(20);
		EXPECT_TRUE(WaitWithoutPauses([&] { return !Tournament.HasUnsentScores(); }));
		EXPECT_EQ(Server.GetScore(Board), 127);
	}
}

TEST_F(UnfriendlyServer, OtherPlayersGiveWhatFriendsGive)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Profile().GetFriendsData().Set(TEXT("FL"), TEXT("7 8 "));
	// Some have waited for the player.
	for (const int32 DaysAgo : {3, 2, 1})
		SendGift(7, DaysAgo);
	for (int32 Count = 0; Count < 10; ++Count)
		SendGift(7);
	for (int32 Stranger = 100; Stranger < 110; ++Stranger)
		SendGift(Stranger);
	SendGift(8);
	const auto CountOf = [this](TFunctionRef<bool(int32)> IsMeant)
	{
		int32 Count = 0;
		for (const TSharedPtr<FPG2GiftData>& Gift : Gifts().GetGifts())
			Count += IsMeant(Gift->SenderAccountId);
		return Count;
	};
	ASSERT_TRUE(WaitUntil([&] { return CountOf([](int32 Id) { return Id == 8; }) == 1; }));
	EXPECT_EQ(CountOf([](int32 Id) { return Id == 7; }), 5);
	EXPECT_EQ(CountOf([](int32 Id) { return Id >= 100; }), 3);
}

TEST_F(UnfriendlyServer, FriendsStayWhateverTheServerSays)
{
	constexpr int32 Asker = 1004, Asked = 1005;
	StartGame(true,
		[](FPG2OnlineSettingsStore& Store)
		{
			Store.SetSectionFromText(TEXT("Friends"),
				TEXT("{\"NewFriendsFeatureEnabled\":true,\"MaxFriends\":20,\"FriendProfileCacheExpirationTime\":0}"));
		});
	ASSERT_TRUE(WaitForProfile());
	Profile().Save(true);
	PassFrames(50);
	UPG2ControllerFriends& Friends = *GameInstance->GetFriendsController();

	// One accepts while the line is broken.
	Server.SetAway(true);
	Friends.AcceptFriend(Asker);
	PassFrames(50);
	EXPECT_TRUE(Friends.IsFriend(Asker));
	Server.SetAway(false);
	ASSERT_TRUE(WaitWithoutPauses([this] { return Controller().GetConnection()->GetSocket().IsConnected(); }));

	// The other one accepts what the player has asked.
	Server.Answer(EServerRequest::GetFriends, "{\"frds\":[{\"aid\":1005,\"an\":\"Bob\"}]}");
	Send(Asked, "{\"t\":2,\"v\":{\"p\":{\"aid\":1005,\"an\":\"Bob\"}}}");
	EXPECT_TRUE(WaitWithoutPauses([&] { return Friends.IsFriend(Asked); }));

	for (const char* Answer : {"", "[{\"aid\":1004}]", "[{\"aid\":1004,\"pckg\":\"\"}]"})
	{
		SCOPED_TRACE(Answer);
		Server.Answer(EServerRequest::GetPackages, Answer);
		const int32 Before = Server.CountRequests(EServerRequest::GetPackages);
		Friends.RequestFriendProfile(Asker);
		EXPECT_TRUE(WaitWithoutPauses([&] { return Server.CountRequests(EServerRequest::GetPackages) > Before + 1; }));
		EXPECT_TRUE(Friends.IsFriend(Asker));
	}
}

TEST_F(UnfriendlyServer, HearsOfAFriendAgainAfterItsSilence)
{
	constexpr int32 Friend = 1004;
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	UPG2FriendsManager& Friends = *Controller().GetFriendsManager();
	ASSERT_TRUE(WaitUntil([&] { return Friends.IsReady(); }));
	Server.Answer(EServerRequest::AddFriends, "", 0);
	Friends.AddFriend(Friend);
	for (const int32 Times : {1, 2})
	{
		EXPECT_TRUE(WaitWithoutPauses([&] { return Server.CountRequests(EServerRequest::AddFriends) == Times; }));
		Game.Tick(21.0f, 0.5f);
	}
	// It may have done as it was told.
	Friends.RemoveFriend(Friend);
	EXPECT_TRUE(WaitWithoutPauses([&] { return Server.CountRequests(EServerRequest::RemoveFriends) == 1; }));
}

TEST_F(UnfriendlyServer, NamesComeWithoutMarkupAndEnd)
{
	const struct
	{
		FString Sent;
		const TCHAR* Shown;
	} Cases[] = {
		{TEXT("<coins><color=ff0000>EVIL</color>"), TEXT("EVIL")},
		{TEXT(" Bob <3 "), TEXT("Bob 3")},
		{TEXT("Zażółć\n"), TEXT("Zażółć")},
		{FString::ChrN(90000, 'x'), TEXT("xxxxxxxxxxxxxxx")},
		{FString::ChrN(90000, '<'), TEXT("")},
	};
	for (const auto& Case : Cases)
	{
		EXPECT_TEXT(IncomingLimits::CleanName(Case.Sent, IncomingLimits::FighterNameLetters), Case.Shown);
		UPG2PlayerProfile* Sender = NewObject<UPG2PlayerProfile>();
		Sender->GetCurrentFighter()->SetName(Case.Sent);
		Sender->AddCoins(5000);
		Sender->SetEmail(TEXT("me@home"));
		const TSharedPtr<FJsonObject> Sent = OthersProfile::MakeOwn(*Sender);
		EXPECT_FALSE(WriteJsonObjectText(Sent).Contains(TEXT("me@home")));
		const UPG2PlayerProfile* Received = OthersProfile::Unpack(PackJson(Sent));
		ASSERT_NE(Received, nullptr);
		EXPECT_TEXT(Received->GetCurrentFighter()->GetName(), Case.Shown);
		EXPECT_EQ(Received->GetCoins(), 0);
	}
}

TEST_F(UnfriendlyServer, DamagedMessagesChangeNothing)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	PassFrames(50);
	const int32 Coins = Profile().GetCoins(), Gems = Profile().GetGems();
	const std::string Bodies[] = {
		"{\"sid\":9,\"mt\":\"\",\"mb\":{\"t\":3,\"v\":{\"aid\":9,\"an\":\"Eve\",\"p\":\"eJwDAAAAAAE=\"}}}",
		"{\"sid\":9,\"mt\":\"control:profile-update\",\"mb\":{\"op\":\"add-gold\",\"prms\":{\"v\":70}}}",
		"{\"sid\":9,\"mt\":\"\",\"mb\":{\"t\":11,\"v\":{\"t\":0,\"f\":9,\"o\":5,\"d\":2,\"r\":0,\"s\":1e300}}}",
		"{\"sid\":9,\"mt\":\"\",\"mb\":{\"t\":6,\"v\":{\"aid\":9,\"r\":true}}}",
	};
	const int32 Rounds = GetRounds(2000);
	FRandomStream Random(11);
	double Slowest = 0.0;
	for (int32 Round = 0; Round < Rounds; ++Round)
	{
		Server.Say(Damage("{\"ty\":32}\n\n" + Bodies[Random.RandHelper(4)], Random));
		if (Round % 20 == 0)
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
		const double Start = ProcessorTime::GetThreadSeconds();
		Game.Tick(0.001f);
		Slowest = FMath::Max(Slowest, ProcessorTime::GetThreadSeconds() - Start);
	}
	PassFrames();
	EXPECT_EQ(Profile().GetCoins(), Coins);
	EXPECT_EQ(Profile().GetGems(), Gems);
	EXPECT_LT(Slowest, 0.5);
	EXPECT_LT(Server.CountRequests(EServerRequest::SendMessage), 3) << "Strangers get no answer.";
}

TEST_F(UnfriendlyServer, NonsensicalAnswersCostNothing)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Profile().AddCoins(1234);
	Profile().Save(true);
	PassFrames(50);
	const int32 Coins = Profile().GetCoins(), Gems = Profile().GetGems();
	const std::string Own = Server.GetBody(EServerRequest::SendPackage);
	const EServerRequest Requests[] = {EServerRequest::CheckIn, EServerRequest::GetConfigs, EServerRequest::GetTime,
		EServerRequest::GetCustomData, EServerRequest::GetPackages, EServerRequest::ListTournaments,
		EServerRequest::GetPlayerTournaments, EServerRequest::Reconnect, EServerRequest::Echo,
		EServerRequest::GetFriends, EServerRequest::GetScores, EServerRequest::GetMessages,
		EServerRequest::GetGhostParams, EServerRequest::GetEvents};
	const std::string Answers[] = {"", "[]", "{}", "{", "7", "[[[[{}]]]]", "{\"aid\":-1,\"ts\":1e300}",
		"{\"aid\":5,\"ts\":99999999999999,\"msgs\":[{\"mid\":7}],\"fs\":{\"a\":null}}", "[" + Own + "]"};
	FRandomStream Random(5);
	for (int32 Session = GetRounds(15); Session > 0; --Session)
	{
		for (int32 Count = Random.RandRange(1, 4); Count > 0; --Count)
			Server.Answer(Requests[Random.RandHelper(std::size(Requests))],
				Damage(Answers[Random.RandHelper(std::size(Answers))] + " ", Random),
				Random.RandHelper(4) == 0 ? Random.RandHelper(600) : 200);
		StartGame();
		PassFrames(30);
		ASSERT_EQ(Profile().GetCoins(), Coins);
		ASSERT_EQ(Profile().GetGems(), Gems);
	}
}

TEST_F(UnfriendlyServer, DamagedSettingsKeepNobodyOut)
{
	StartGame(false);
	Profile().AddCoins(1234);
	Profile().Save(true);
	PassFrames(50);
	const int32 Coins = Profile().GetCoins(), Gems = Profile().GetGems();
	const FString Values[] = {TEXT("2147483647"), TEXT("-2147483648"), TEXT("1e300"), TEXT("nan"), TEXT(""),
		TEXT(",,,;;;"), TEXT("true"), TEXT("0"), TEXT("31.12.9999 25:61:61"), TEXT("%s%n%d"),
		FString::ChrN(10000, '9')};
	constexpr int32 Damaged = 40;
	int32 Started = 0, Games = 0;
	FRandomStream Random(3);
	for (int32 Left = GetRounds(400); Left > 0; Left -= Damaged)
	{
		StartGame(false,
			[&](FPG2OnlineSettingsStore& Store)
			{
				const TArray<FString> Names = Store.GetSectionNames();
				for (int32 Count = Damaged; Count > 0;)
				{
					const TSharedPtr<FJsonObject> Section = Store.GetSection(Names[Random.RandHelper(Names.Num())]);
					TArray<FString> Keys;
					Section->Values.GetKeys(Keys);
					if (!Keys.IsEmpty())
						Section->SetStringField(
							Keys[Random.RandHelper(Keys.Num())], Values[Random.RandHelper(std::size(Values))]);
					Count -= !Keys.IsEmpty();
				}
			});
		PassFrames(30);
		ASSERT_EQ(Profile().GetCoins(), Coins);
		ASSERT_EQ(Profile().GetGems(), Gems);
		Started += GameInstance->GetControllerSegmentation() != nullptr;
		++Games;
	}
	EXPECT_GT(Started, Games / 2) << "Few settings may ask for a newer game or tell of a pause.";
}
