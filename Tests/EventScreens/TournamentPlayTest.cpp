#include "Core/Console.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "Support/ServerPlay.h"
#include "Support/TestGameServer.h"
#include "Support/TestRankings.h"
#include "World/Engine.h"

namespace
{
constexpr int32 Board = 7;

/** Its first two days have passed. */
const char* const Tournament = R"("tid":7,"n":"Weekly","st":1767441600,"et":1767787200,
	"lgs":[{"lid":1,"r":0}],"tcfg":{"resid":"Tournament_Open","buf":600,"rec":1767960000}})";

/** The player was first. */
const char* const End = R"({"md":false,"mt":"control:tournament-end","mb":{"tid":7,"n":"Weekly","st":1767441600,
	"et":1767614400,"bp":0,"sv":1700,"tcfg":{"resid":"Tournament_Open","rec":1767960000}}})";
}

TEST(TournamentPlay, FromTheTileToTheReward)
{
	const FName Command = TEXT("EndTournament");
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	Server.Answer(EServerRequest::ListTournaments, std::string("{\"trnts\":[{") + Tournament + "]}");
	Server.Answer(EServerRequest::GetPlayerTournaments, "{\"trooms\":[]}");
	// Only who has joined has a board.
	Server.AnswerAfter(EServerRequest::JoinTournement, EServerRequest::GetPlayerTournaments,
		std::string("{\"trooms\":[{\"bid\":7,") + Tournament + "]}");
	IConsoleManager::Get().RegisterConsoleCommand(
		Command, [&Server](const TArray<FString>&) { Server.PushAndWait(EServerPush::GetMessagesListener, End); });
	const FName Refuse = TEXT("RefuseProfiles");
	IConsoleManager::Get().RegisterConsoleCommand(Refuse,
		[&Server](const TArray<FString>& Words)
		{
			if (Words[0].Equals(TEXT("true")))
				Server.Answer(EServerRequest::GetPackages, "", 500);
			else
				Server.ForgetAnswer(EServerRequest::GetPackages);
		});
	const FName Hold = TEXT("HoldOwnProfile");
	IConsoleManager::Get().RegisterConsoleCommand(Hold,
		[&Server](const TArray<FString>& Words)
		{
			const UPG2GameInstance& Game = *CastChecked<UPG2GameInstance>(GEngine->GameInstance);
			if (Words[0].Equals(TEXT("true")))
			{
				Server.Answer(EServerRequest::SendPackage, "", 0);
				Game.GetPlayerProfile()->Save(true);
				return;
			}
			Server.ForgetAnswer(EServerRequest::SendPackage);
			Game.GetControllerServer()->GetConnection()->GetQueue().FailAll();
		});
	for (int32 Rival = 0; Rival < FTestRankings::RivalCount; ++Rival)
		Server.SetScore(FTestRankings::FirstBoardOfTimes, FTestRankings::FirstRival + Rival, 200 + 9 * Rival);
	Server.SetScore(FTestRankings::FirstBoardOfTimes, FTestGameServer::AccountId, 299);

	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("Tournament.play")), 0);
	for (const FName Name : {Command, Refuse, Hold})
		IConsoleManager::Get().UnregisterConsoleCommand(Name);
	EXPECT_GT(Server.GetScore(Board), 0);
}
