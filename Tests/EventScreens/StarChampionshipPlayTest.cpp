#include "Core/Clock.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Events/PG2StarChampionshipTypes.h"
#include "Game/PG2GameInstance.h"
#include "Platform/Host/GameHost.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "Support/TestGameServer.h"
#include "World/Engine.h"
#include "World/Ticker.h"

#include <cstdlib>
#include <thread>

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

/** In a play, an hour takes a second. The game waits while the server, who lives in our time, has something to say. */
bool WaitForServer(float)
{
	constexpr std::chrono::milliseconds Frame{5};
	const UPG2GameInstance* Game = Cast<UPG2GameInstance>(GEngine->GameInstance);
	const UPG2ControllerServer* Server = Game ? Game->GetControllerServer() : nullptr;
	const bool bConnected = Server && Server->GetConnection();
	if (bConnected && (!Server->IsCheckedIn() || Server->GetConnection()->GetQueue().GetPendingCount() > 0))
		std::this_thread::sleep_for(Frame);
	return true;
}
}

/** A play as all others, but with a server. PICTURES says where its pictures go. */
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

	const FString Saved = FPaths::ProjectSavedDir();
	FFileHelper::SaveUtf8ToFile(Certificate.Pem, *(Saved / TEXT("kelpca.pem")));
	FFileHelper::SaveStringToFile(
		FString::Printf(TEXT("[ServerConnection]\nAddress_PROD=localhost\nPort=%d\n"), Server.GetPort()),
		*(Saved / TEXT("Config/Game.ini")));
	FHostOptions Options;
	const char* const Pictures = std::getenv("PICTURES");
	Options.bHeadless = true;
	Options.Play = TEXT("Tests/Play/Server/StarChampionship.play");
	Options.Saved = Saved;
	Options.Shots = Pictures ? FString::FromUtf8(Pictures) : Saved;
	const FDelegateHandle Waiter = FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateStatic(&WaitForServer));
	// The play says what went wrong.
	FLog::SetPrinted(ELogVerbosity::Warning);
	EXPECT_EQ(FGameHost(Options).Run(), 0);
	FLog::SetPrinted(ELogVerbosity::Fatal);
	FTicker::GetCoreTicker().RemoveTicker(Waiter);
	FClock::Restart();
}
