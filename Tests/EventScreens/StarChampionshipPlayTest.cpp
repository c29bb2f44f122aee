#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/Files/Paths.h"
#include "Events/PG2StarChampionshipTypes.h"
#include "Support/ServerPlay.h"
#include "Support/TestGameServer.h"

namespace
{
constexpr int32 FirstWeek = 11;
constexpr int64 Monday = 1767571200;

/** From Monday to the next one. */
std::string MakeTournament(int32 BoardId)
{
	constexpr int64 Week = 7 * 86400;
	const int64 Start = Monday + (BoardId - FirstWeek) * Week;
	return R"({"tid":1,"n":"StarChampionship","lgs":[{"lid":1,"r":0}],"bid":)" + std::to_string(BoardId)
		+ ",\"st\":" + std::to_string(Start) + ",\"et\":" + std::to_string(Start + Week)
		+ R"(,"tcfg":{"TournamentType":"StarChampionship","TournamentClass":"OpenClass"}})";
}

void Announce(FTestGameServer& Server, int32 BoardId)
{
	const std::string Week = MakeTournament(BoardId);
	Server.Answer(EServerRequest::ListTournaments, "{\"trnts\":[" + Week + "]}");
	Server.Answer(EServerRequest::GetPlayerTournaments, "{\"trooms\":[]}");
	Server.Answer(EServerRequest::JoinTournement, Week);
	Server.AnswerAfter(
		EServerRequest::JoinTournement, EServerRequest::GetPlayerTournaments, "{\"trooms\":[" + Week + "]}");
}

/**
 * The others have had their fights of that day, counted from Monday, until that hour. Strong ones have more points than
 * the player can win, so that no luck saves him.
 */
void LetOthersFight(FTestGameServer& Server, int32 BoardId, int32 Day, int32 Hour, bool bStrong = false)
{
	constexpr int32 RivalCount = 60, HoursPerFight = 4, PointsPerWin = 5, DaysPerWeek = 7;
	const int32 Fights = Day == 0 ? 0 : 1 + Hour / HoursPerFight;
	for (int32 Index = 0; Index < RivalCount; ++Index)
	{
		const int32 Wins = bStrong ? Fights + 1 : Fights * (RivalCount - Index) / (RivalCount + RivalCount / 2);
		Server.SetScore(BoardId, FTestRankings::FirstRival + Index,
			FStarChampionshipScore{PointsPerWin * Wins, 90 + 3 * Day - Index, Fights, (Day + 1) % DaysPerWeek, true}
				.Encode());
	}
}
}

TEST(StarChampionshipPlay, AWeekOnTwoDevices)
{
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	Announce(Server, FirstWeek);
	int32 Board = FirstWeek;
	LetOthersFight(Server, Board, 0, 0);
	IConsoleManager::Get().RegisterConsoleCommand(TEXT("LetOthersFight"),
		[&](const TArray<FString>& Words)
		{ LetOthersFight(Server, Board, FCString::Atoi(*Words[0]), FCString::Atoi(*Words[1]), Words.Num() > 2); });
	IConsoleManager::Get().RegisterConsoleCommand(TEXT("EndStarChampionship"),
		[&](const TArray<FString>&)
		{
			std::string Ended = MakeTournament(Board);
			Ended.insert(1, "\"bp\":3,\"sv\":" + std::to_string(Server.GetScore(Board)) + ",");
			Announce(Server, ++Board);
			LetOthersFight(Server, Board, 0, 0);
			Server.PushAndWait(EServerPush::GetMessagesListener,
				"{\"md\":false,\"mt\":\"control:tournament-end\",\"mb\":" + Ended + "}");
		});

	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("StarChampionship.play")), 0);
	// The answer to the last score was lost, and it was sent once more.
	Server.SetScore(FirstWeek, FTestGameServer::AccountId, 2 * Server.GetScore(FirstWeek));
	FPaths::SetProjectSavedDir(FPaths::ProjectSavedDir() / TEXT("OtherDevice"));
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("StarChampionshipEnds.play")), 0);
	for (const TCHAR* Command : {TEXT("LetOthersFight"), TEXT("EndStarChampionship")})
		IConsoleManager::Get().UnregisterConsoleCommand(Command);
}
