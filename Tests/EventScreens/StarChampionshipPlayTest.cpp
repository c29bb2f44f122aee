#include "Events/PG2StarChampionshipTypes.h"
#include "Support/ServerPlay.h"
#include "Support/TestGameServer.h"

namespace
{
/** From the moment at which plays begin until a week later. */
const char* const Tournament = R"({"tid":1,"bid":11,"n":"Week","st":1767600000,"et":1768219200,
	"lgs":[{"lid":1,"r":0}],"tcfg":{"TournamentType":"StarChampionship","TournamentClass":"OpenClass"}})";

/** The player, and eleven others who are a little worse each. */
std::string MakeStandings()
{
	static const char* const Names[] = {
		"Rocco", "Amir", "Dusty", "Hank", "Ilya", "Jorge", "Kenji", "Lars", "Milo", "Nico", "Otis"};
	constexpr int32 Monday = 1;
	std::string Players = "{\"aid\":5,\"an\":\"Rookie\"}", Places = "{\"aid\":5,\"p\":11,\"s\":0}";
	int32 Place = 0;
	for (const char* const Name : Names)
	{
		const std::string Id = std::to_string(100 + Place);
		const int32 Score = FStarChampionshipScore{20 - 5 * (Place / 3), 120 - 4 * Place, 0, Monday, true}.Encode();
		Players += ",{\"aid\":" + Id + ",\"an\":\"" + Name + "\"}";
		Places += ",{\"aid\":" + Id + ",\"p\":" + std::to_string(Place) + ",\"s\":" + std::to_string(Score) + "}";
		++Place;
	}
	return "{\"plrs\":[" + Players + "],\"resp\":[{\"id\":0,\"brds\":[{\"bid\":11,\"plrs\":[" + Places + "]}]}]}";
}
}

TEST(StarChampionshipPlay, FromTheTileToTheReward)
{
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	const std::string List = std::string("[") + Tournament + "]";
	Server.Answer(EServerRequest::ListTournaments, "{\"trnts\":" + List + "}");
	Server.Answer(EServerRequest::GetPlayerTournaments, "{\"trooms\":[]}");
	Server.Answer(EServerRequest::JoinTournement, Tournament);
	Server.AnswerAfter(
		EServerRequest::JoinTournement, EServerRequest::GetPlayerTournaments, "{\"trooms\":" + List + "}");
	Server.Answer(EServerRequest::GetScores, MakeStandings());

	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("StarChampionship.play")), 0);
}
