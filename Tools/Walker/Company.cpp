#include "Company.h"

#include "Career/MapTutorial.h"
#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/Log.h"
#include "Earned.h"
#include "EventScreens/PG2BoxingNightMenu.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Events/PG2ControllerTournaments.h"
#include "Events/PG2StarChampionshipTypes.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Lottery/LotteryLesson.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Profile/PlayerSteps.h"
#include "Server/PG2ControllerServer.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "World/Engine.h"
#include "World/PlayerController.h"
#include "World/Ticker.h"

namespace
{
constexpr int64 Hour = 3600, Day = 24 * Hour, WeekLength = 7 * Day;
/** 5 January 1970 was one. */
constexpr int64 FirstMonday = 4 * Day;
constexpr int32 StarId = 1, OpenId = 7;
/** In frames; nobody hears the server while the line is broken. */
constexpr int32 LongestWait = 100;

int32 GetBoard(int32 TournamentId, int64 Week)
{
	constexpr int32 FirstBoard = 10000;
	return FirstBoard + static_cast<int32>(Week) * 10 + TournamentId;
}

std::string Describe(int32 Id, int64 Week)
{
	const bool bStar = Id == StarId;
	const int64 Start = FirstMonday + Week * WeekLength, End = Start + (bStar ? WeekLength : 5 * Day);
	return "\"tid\":" + std::to_string(Id) + ",\"n\":\"" + (bStar ? "StarChampionship" : "Weekly")
		+ "\",\"bid\":" + std::to_string(GetBoard(Id, Week)) + R"(,"lgs":[{"lid":1,"r":0}],"st":)"
		+ std::to_string(Start) + ",\"et\":" + std::to_string(End) + ",\"tcfg\":{"
		+ (bStar ? R"("TournamentType":"StarChampionship","TournamentClass":"OpenClass"})"
				 : R"("resid":"Tournament_Open","buf":600,"rec":)" + std::to_string(End + 2 * Day) + "}");
}
}

FCompany::FCompany(const FString& Saved) : Nearby(Server, Certificate, Saved, LongestWait)
{
	Server.Time = 0;
	Add(TEXT("others.Gift"),
		[this](int32 Kind)
		{
			static const char* const Things[] = {"Coins 200", "Diamonds 1", "Coins 100"};
			const std::string Number = std::to_string(++Gifts);
			Server.SendToInbox("{\"mid\":" + Number + R"(,"md":false,"mt":"","sid":)" + std::to_string(1001 + Gifts % 9)
				+ ",\"t\":1767600" + std::to_string(100 + Gifts) + R"(,"mb":{"t":1,"v":{"t":0,"s":")"
				+ Things[Kind % static_cast<int32>(std::size(Things))] + "\"}}}");
		});
	Add(TEXT("others.Line"), [this](int32 Works) { Server.SetAway(Works == 0); });
	Add(TEXT("others.Mood"), [this](int32 Mood) { Server.Mood = static_cast<ETestServerMood>(Mood); });
	Add(TEXT("others.Elsewhere"),
		[this](int32 Coins)
		{
			Server.ChangeProfile(
				[Coins](UPG2PlayerProfile& Profile)
				{
					Profile.AddCoins(Coins);
					Profile.MarkChanged(Profile.GetChangeCounter() + 1);
				});
			Server.TellDevices();
		});
	Add(TEXT("others.Championship"),
		[](int32)
		{
			const UPG2GameInstance& Game = *CastChecked<UPG2GameInstance>(GEngine->GameInstance);
			APG2HUD* Menu = Game.GetMenuHUD();
			if (Menu && !Menu->CheckPopupVisible()
				&& Game.GetControllerStarChampionshipMaster()->IsChampionshipAvailable())
				Menu->GetNavigation()->OpenPanel(TEXT("starChampionship"));
		});
	Add(TEXT("others.Join"),
		[](int32)
		{
			const UPG2GameInstance& Game = *CastChecked<UPG2GameInstance>(GEngine->GameInstance);
			UPG2ControllerStarChampionship& Stars = *Game.GetControllerStarChampionshipOpenClass();
			if (!Stars.HasJoined())
				Stars.JoinWith(Game.GetControllerStarChampionshipMaster()->FindSCBoxer(TEXT("default")));
			UPG2ControllerTournaments& Tournaments = *Game.GetControllerTournaments();
			if (!Tournaments.IsPlayerInCurrentTournament())
				Tournaments.JoinTournament(OpenId);
		});
	Add(TEXT("others.Begin"),
		[](int32)
		{
			UPG2PlayerProfile& Profile = *CastChecked<UPG2GameInstance>(GEngine->GameInstance)->GetPlayerProfile();
			const TPair<EPlayerStep, int32> Lessons[] = {{EPlayerStep::LotteryLesson, LotteryLesson::Finished},
				{EPlayerStep::MapLesson, MapTutorial::Finished},
				{EPlayerStep::StageMenuLesson, MapTutorial::StageStepsDone}, {EPlayerStep::GymLesson, 4},
				{EPlayerStep::BoxingNightLesson, BNMTS_End}, {EPlayerStep::ShopLesson, ESITS_End},
				{EPlayerStep::FirstFightLesson, 1}, {EPlayerStep::KnowsCareer, 1}};
			for (const auto& [Lesson, Step] : Lessons)
				Profile.SetServerValue(Lesson, Step);
			Profile.Save();
		});
	Add(TEXT("others.Return"),
		[](int32)
		{
			UPG2GameInstance& Game = *CastChecked<UPG2GameInstance>(GEngine->GameInstance);
			// He is asked anew the next time that he checks in, and nothing is sent while a fight stands still.
			if (Game.GetProfilesManager()->IsChoicePutOff() || Game.GetFirstLocalPlayerController()->IsPaused())
				Game.StartOfflineMode();
			Game.EndOfflineMode();
		});
	Add(TEXT("others.Choose"),
		[](int32 Other)
		{
			UPG2GameInstance& Game = *CastChecked<UPG2GameInstance>(GEngine->GameInstance);
			if (!Game.GetProfilesManager()->GetOtherProfile())
				return;
			if (Other != 0)
				Game.GetControllerServer()->UseDetectedProfile();
			else
				Game.GetControllerServer()->KeepCurrentProfile();
		});
	Add(TEXT("others.Compare"), [this](int32) { Compare(); });
	Ticker = FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateLambda(
		[this](float)
		{
			Live();
			return true;
		}));
}

FCompany::~FCompany()
{
	FTicker::GetCoreTicker().RemoveTicker(Ticker);
	for (const FName Name : Commands)
		IConsoleManager::Get().UnregisterConsoleCommand(Name);
}

FString FCompany::ThinkOf(int32 Kind)
{
	static const TCHAR* const Ideas[] = {TEXT("Gift 0"), TEXT("Gift 1"), TEXT("Gift 2"), TEXT("Line 0"), TEXT("Line 1"),
		TEXT("Line 1"), TEXT("Mood 0"), TEXT("Mood 0"), TEXT("Mood 2"), TEXT("Join 0"), TEXT("Join 0"),
		TEXT("Elsewhere 50"), TEXT("Elsewhere 50"), TEXT("Championship 0"), TEXT("Championship 0"),
		TEXT("Championship 0"), TEXT("Championship 0")};
	// He has been sent a link.
	static const TCHAR* const Modes[] = {TEXT("tournaments"), TEXT("onlinefights"), TEXT("careermap"),
		TEXT("boxingnights"), TEXT("liveops"), TEXT("dailytasks"), TEXT("menu")};
	if (Kind % 2 == 0)
		return FString::Printf(TEXT("console \"TestDeeplink goto-%s\""), Modes[Kind / 2 % ARRAY_COUNT(Modes)]);
	return FString::Printf(TEXT("console \"others.%s\""), Ideas[Kind / 2 % ARRAY_COUNT(Ideas)]);
}

TArray<FString> FCompany::MakePeace(bool bTakesOther)
{
	// After many failures the game is slow to try again.
	const TCHAR* const LongPause = TEXT("pause 200");
	const FString Choose = FString::Printf(TEXT("console \"others.Choose %d\""), bTakesOther);
	// When somebody has played on elsewhere while the question was open, it comes once more.
	return {TEXT("console \"net.Status 1\""), TEXT("console \"others.Line 1\""), TEXT("console \"others.Mood 0\""),
		TEXT("console \"others.Return 0\""), LongPause, Choose, LongPause, Choose, LongPause,
		TEXT("console \"others.Compare 0\"")};
}

void FCompany::Compare()
{
	const FString Here = Earned::Read(*CastChecked<UPG2GameInstance>(GEngine->GameInstance)->GetPlayerProfile());
	FString There;
	Server.ChangeProfile([&There](UPG2PlayerProfile& Profile) { There = Earned::Read(Profile); });
	if (There != Here)
		PG_LOG(LogTemp, Warning, TEXT("The server keeps %s"), *Earned::TellDifference(Here, There));
}

void FCompany::Add(const TCHAR* Name, TFunction<void(int32)> Run)
{
	IConsoleManager::Get().RegisterConsoleCommand(
		Name, [Run = MoveTemp(Run)](const TArray<FString>& Words) { Run(FCString::Atoi(*Words[0])); });
	Commands.Add(Name);
}

void FCompany::Live()
{
	const int64 Now = FClock::GetUtc().ToUnixTimestamp();
	const int64 NewWeek = (Now - FirstMonday) / WeekLength;
	if (NewWeek != Week)
		Begin(NewWeek);
	constexpr int32 HoursPerFight = 4, PointsPerWin = 5, DaysPerWeek = 7;
	const int64 Time = (Now - FirstMonday) % WeekLength;
	const int32 Today = static_cast<int32>(Time / Day);
	const int32 Fights = Today == 0 ? 0 : 1 + static_cast<int32>(Time % Day / Hour) / HoursPerFight;
	for (int32 Rival = 0; Rival < Server.GetRivalCount(); ++Rival)
		Server.SetScore(GetBoard(StarId, Week), FTestRankings::FirstRival + Rival,
			FStarChampionshipScore{PointsPerWin * (Fights * Rival / Server.GetRivalCount()), 90 + Rival, Fights,
				(Today + 1) % DaysPerWeek, true}
				.Encode());
}

void FCompany::Begin(int64 NewWeek)
{
	for (const int32 Id : {StarId, OpenId})
	{
		if (Week > 0)
			End(GetBoard(Id, Week), Describe(Id, Week));
		Server.Announce(Id, GetBoard(Id, NewWeek), "{" + Describe(Id, NewWeek) + "}");
	}
	Week = NewWeek;
}

void FCompany::End(int32 BoardId, const std::string& Tournament)
{
	if (Server.GetPlace(BoardId) >= 0)
		Server.SendToInbox(R"({"md":false,"mt":"control:tournament-end","mb":{"bp":)"
			+ std::to_string(Server.GetPlace(BoardId)) + ",\"sv\":" + std::to_string(Server.GetScore(BoardId)) + ","
			+ Tournament + "}}");
}
