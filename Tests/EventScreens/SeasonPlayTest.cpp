#include "Career/MapTutorial.h"
#include "Career/PG2ControllerCareer.h"
#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/Log.h"
#include "Events/EventFights.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Events/PG2ControllerTournaments.h"
#include "Events/PG2StarChampionshipTypes.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "ServerData/PG2LeaderboardTournament.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "Shared/ServerTime.h"
#include "Support/ServerPlay.h"
#include "Support/TestGameServer.h"
#include "World/Engine.h"
#include "World/Ticker.h"

namespace
{
constexpr int32 SecondsPerHour = 3600;
/** 5 January 2026. */
constexpr int64 Monday = 1767571200;
constexpr int64 WeekEnd = Monday + 7 * SecondsPerDay;

enum EBoard : int32
{
	OpenBoard = 7,
	StarBoard = 11,
	FirstNightBoard = 101,
	WorldBoard = 3000,
	RegionBoard = 3002
};
/** Comes before the player where both have the same points. */
constexpr int32 Twin = 3;

std::string Describe(int32 Id, const char* Name, int32 BoardId, int64 End, const char* Config)
{
	return "\"tid\":" + std::to_string(Id) + ",\"n\":\"" + Name + "\",\"bid\":" + std::to_string(BoardId)
		+ ",\"lgs\":[{\"lid\":1,\"r\":0}],\"st\":" + std::to_string(Monday) + ",\"et\":" + std::to_string(End)
		+ ",\"tcfg\":{" + Config + "}";
}

/**
 * A week with a star championship, a tournament, the online rankings, boxing nights and a live event, in which the
 * player does what his play says. All others are on the server. Fights take no time.
 */
class SeasonPlay : public testing::Test
{
protected:
	const FTestCertificate Certificate;
	FTestGameServer Server{&Certificate};
	/** So many fights the others win, from 0 to 1. */
	float Strength = 0.0f;

	SeasonPlay();
	~SeasonPlay() override;
	void Play(const TCHAR* Name);

private:
	const std::string Open = Describe(7, "Weekly", OpenBoard, WeekEnd - 12 * SecondsPerHour,
		R"("resid":"Tournament_Open","buf":600,"rec":1768435200)");
	const std::string Star = Describe(1, "StarChampionship", StarBoard, WeekEnd,
		R"("TournamentType":"StarChampionship","TournamentClass":"OpenClass")");
	TArray<FName> Commands;
	/** What happens once the server and the game know the same. */
	TArray<TFunction<void()>> Later;
	FDelegateHandle Ticker;
	/** What the player had when he was asked last. */
	int32 Coins = 0, Gems = 0;

	static UPG2GameInstance& GetGame() { return *CastChecked<UPG2GameInstance>(GEngine->GameInstance); }
	void Add(const TCHAR* Name, TFunction<void(const TArray<FString>& Words)> Run);
	/** Nothing is on its way, and the day has arrived everywhere. */
	static bool IsUpToDate();
	/** Everything is open to the player, and he knows it. */
	static void Begin();
	/** "2 21:00" is Wednesday evening. */
	void GoTo(const TArray<FString>& Words);
	void LetOthersBox(int64 Now);
	static void Box(const FString& Kind, bool bWins);
	void PutTwinBesideThePlayer();
	void End();
	void Tell(const std::string& Tournament, int32 BoardId);
	void ExpectPrize(const TArray<FString>& Words);
};

SeasonPlay::SeasonPlay()
{
	Server.Time = 0;
	Server.SetRankingEnd(WeekEnd);
	Server.Announce(7, OpenBoard, "{" + Open + "}");
	Server.Announce(1, StarBoard, "{" + Star + "}");
	Add(TEXT("BeginSeason"), [](const TArray<FString>&) { Begin(); });
	Add(TEXT("GoTo"), [this](const TArray<FString>& Words) { GoTo(Words); });
	Add(TEXT("Box"), [](const TArray<FString>& Words) { Box(Words[0], Words[1].Equals(TEXT("win"))); });
	Add(TEXT("FindOpponent"),
		[](const TArray<FString>&)
		{
			GetGame().GetControllerOnlineFight()->FindOpponent(
				FSimpleDelegate::CreateLambda([] { PG_LOG(LogTemp, Log, TEXT("Opponent found")); }));
		});
	Add(TEXT("OpenMenu"),
		[](const TArray<FString>& Words) { GetGame().GetMenuHUD()->GetNavigation()->OpenPanel(*Words[0]); });
	Add(TEXT("OpenTournament"),
		[this](const TArray<FString>&) { Later.Add([] { GetGame().GetControllerTournaments()->Enter(); }); });
	Add(TEXT("OpenLiveEvent"),
		[](const TArray<FString>&) { GetGame().GetControllerLiveOpsWidgets()->ShowEvent(TEXT("MenuTile")); });
	Add(TEXT("MeetTwin"), [this](const TArray<FString>&) { Later.Add([this] { PutTwinBesideThePlayer(); }); });
	Add(TEXT("EndSeason"), [this](const TArray<FString>&) { Later.Add([this] { End(); }); });
	Add(TEXT("ExpectPrize"), [this](const TArray<FString>& Words) { ExpectPrize(Words); });
	Ticker = FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateLambda(
		[this](float)
		{
			if (!Later.IsEmpty() && IsUpToDate())
			{
				const TFunction<void()> Next = Later[0];
				Later.RemoveAt(0);
				Next();
			}
			return true;
		}));
}

bool SeasonPlay::IsUpToDate()
{
	UPG2ControllerServer& Server = *GetGame().GetControllerServer();
	if (!Server.IsCheckedIn() || Server.GetConnection()->GetQueue().GetPendingCount() > 0
		|| FMath::Abs(ServerTime::GetNow() - FClock::GetUtc().ToUnixTimestamp()) > SecondsPerHour / 60)
		return false;
	for (const int32 Board : {OpenBoard, StarBoard, FirstNightBoard, WorldBoard, RegionBoard})
	{
		if (Server.GetLeaderboardsManager()->GetLeaderboard(Board)->HasUnsentScores())
			return false;
	}
	return true;
}

SeasonPlay::~SeasonPlay()
{
	FTicker::GetCoreTicker().RemoveTicker(Ticker);
	for (const FName Name : Commands)
		IConsoleManager::Get().UnregisterConsoleCommand(Name);
}

void SeasonPlay::Add(const TCHAR* Name, TFunction<void(const TArray<FString>& Words)> Run)
{
	IConsoleManager::Get().RegisterConsoleCommand(Name, MoveTemp(Run));
	Commands.Add(Name);
}

void SeasonPlay::Play(const TCHAR* Name)
{
	constexpr float MostPoints = 3000.0f;
	for (int32 Rival = 0; Rival < Server.GetRivalCount(); ++Rival)
	{
		for (const int32 Board : {OpenBoard, WorldBoard, RegionBoard})
			Server.SetScore(Board, FTestRankings::FirstRival + Rival, FMath::TruncToInt(Strength * MostPoints));
		Server.SetScore(FirstNightBoard, FTestRankings::FirstRival + Rival, Strength > 0.0f ? 20 : 900);
	}
	EXPECT_EQ(RunServerPlay(Server, Certificate, Name), 0);
}

void SeasonPlay::Begin()
{
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("WinCareerStages 10"));
	UPG2PlayerProfile& Profile = *GetGame().GetPlayerProfile();
	Profile.GetCurrentFighter()->Career.FirstStageReward = 2;
	Profile.SetBoxingNightUnlockedPopupShown(true);
	Profile.SetServerValue(EPlayerStep::MapLesson, MapTutorial::Finished);
}

void SeasonPlay::GoTo(const TArray<FString>& Words)
{
	FString Hours, Minutes;
	Words[1].Split(TEXT(":"), &Hours, &Minutes);
	const int64 Now = Monday + FCString::Atoi(*Words[0]) * SecondsPerDay + FCString::Atoi(*Hours) * SecondsPerHour
		+ FCString::Atoi(*Minutes) * 60;
	LetOthersBox(Now);
	// He looks at something else meanwhile.
	GetGame().OnApplicationWillDeactivate.Broadcast();
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Now));
	GetGame().OnApplicationHasReactivated.Broadcast();
	// No gifts today.
	GetGame().DebugSetLastLotteryTime(99999);
}

void SeasonPlay::LetOthersBox(int64 Now)
{
	constexpr int32 HoursPerFight = 4, PointsPerWin = 5, DaysPerWeek = 7;
	const int32 Day = static_cast<int32>((Now - Monday) / SecondsPerDay);
	if (Now >= WeekEnd || Server.GetRivalCount() == 0)
		return;
	const int32 Fights = Day == 0 ? 0 : 1 + static_cast<int32>(Now % SecondsPerDay) / (HoursPerFight * SecondsPerHour);
	const int32 Wins = FMath::TruncToInt(Strength * static_cast<float>(Fights));
	const int32 Stats = Strength > 0.0f ? 900 : 4;
	for (int32 Rival = 0; Rival < Server.GetRivalCount(); ++Rival)
		Server.SetScore(StarBoard, FTestRankings::FirstRival + Rival,
			FStarChampionshipScore{PointsPerWin * Wins, Stats, Fights, (Day + 1) % DaysPerWeek, true}.Encode());
}

void SeasonPlay::Box(const FString& Kind, bool bWins)
{
	const UPG2GameInstance& Game = GetGame();
	UPG2ControllerCareer& Career = *Game.GetControllerCareer();
	UPG2ControllerBoxingNight& Nights = *Game.GetControllerBoxingNight();
	const bool bNight = Kind.Equals(TEXT("BoxingNight"));
	if (bNight)
		Nights.StartNight(0);
	else
	{
		FCareerEventSettings Fight;
		Fight.SetEventWord(Kind);
		Fight.Opponents.AddDefaulted_GetRef().SetName(TEXT("Somebody"));
		Career.SetCurrentEventOverride(Fight);
		Game.GetControllerTournaments()->StoreTournamentFightInfo(1000);
	}
	for (int32 Fights = bNight ? Nights.GetNightOpponentCount(0) : 1; Fights > 0; --Fights)
	{
		UPG2CurrentFightController& Ring = *Game.GetFightController();
		Ring.ResetRoundStatistics();
		Ring.PlayerRoundStatistics[0].Timeleft = Ring.ServerFightConfig.RoundLength - 40;
		Ring.SetCurrentRound(0);
		Career.OnFightStarting();
		Career.SetLastFightResult(bWins ? EFightResult::EFR_WinByKD : EFightResult::EFR_Lose);
		Game.GetControllerPostFight()->EndFight();
	}
}

void SeasonPlay::PutTwinBesideThePlayer()
{
	for (const int32 Board : {OpenBoard, StarBoard, FirstNightBoard, WorldBoard, RegionBoard})
		Server.SetScore(Board, Twin, Server.GetScore(Board));
}

void SeasonPlay::End()
{
	const std::string Ranking = "\"st\":1,\"et\":4000000000,\"ret\":" + std::to_string(WeekEnd);
	Tell(Open, OpenBoard);
	Tell(Star, StarBoard);
	Tell("\"n\":\"OnlineFightWorld\"," + Ranking, WorldBoard);
	Tell("\"n\":\"OnlineFightRegion\"," + Ranking + R"(,"tcfg":{"resid":"OnlineFightRegional2"})", RegionBoard);
}

void SeasonPlay::Tell(const std::string& Tournament, int32 BoardId)
{
	if (Server.GetPlace(BoardId) >= 0)
		Server.PushAndWait(EServerPush::GetMessagesListener,
			R"({"md":false,"mt":"control:tournament-end","mb":{"bp":)" + std::to_string(Server.GetPlace(BoardId))
				+ ",\"sv\":" + std::to_string(Server.GetScore(BoardId)) + "," + Tournament + "}}");
}

void SeasonPlay::ExpectPrize(const TArray<FString>& Words)
{
	constexpr int32 CoinsPerStarToken = 100;
	const UPG2PlayerProfile& Profile = *GetGame().GetPlayerProfile();
	const int32 CoinsBefore =
		std::exchange(Coins, Profile.GetCoins() + CoinsPerStarToken * Profile.GetStarChampionshipTokens());
	const int32 GemsBefore = std::exchange(Gems, Profile.GetGems());
	if (Words.IsEmpty())
		return;
	EXPECT_EQ(Coins - CoinsBefore, FCString::Atoi(*Words[0])) << "coins for the " << Words.Last().ToUtf8();
	EXPECT_EQ(Gems - GemsBefore, FCString::Atoi(*Words[1])) << "diamonds for the " << Words.Last().ToUtf8();
}
}

TEST_F(SeasonPlay, WhoBoxesEveryDay)
{
	Play(TEXT("SeasonOfTheFaithful.play"));
}

TEST_F(SeasonPlay, WhoComesLate)
{
	Play(TEXT("SeasonOfTheLate.play"));
}

TEST_F(SeasonPlay, WhoStaysAway)
{
	Play(TEXT("SeasonOfTheAbsent.play"));
}

TEST_F(SeasonPlay, WhoIsAlone)
{
	Server.SetRivalCount(0);
	Play(TEXT("SeasonOfTheLonely.play"));
}

TEST_F(SeasonPlay, WhoHasAsManyPointsAsAnother)
{
	Play(TEXT("SeasonOfEquals.play"));
}

TEST_F(SeasonPlay, WhoIsLast)
{
	Strength = 1.0f;
	Play(TEXT("SeasonOfTheLast.play"));
}
