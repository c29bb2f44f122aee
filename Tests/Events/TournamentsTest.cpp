#include "Events/PG2ControllerTournaments.h"
#include "Events/ScriptedTournaments.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "PushNotification.h"

namespace
{
class Tournaments : public FEventsFixture
{
protected:
	FScriptedTournaments Server;
	UPG2ControllerTournaments* Controller = nullptr;

	void SetUp() override
	{
		FEventsFixture::SetUp();
		FPushNotificationIOS::Get().CancelAllLocalNotifications();
		SetSection(TEXT("Spring"), TEXT(R"({"Reward1stRange": 1, "Reward2ndRange": 10, "Reward3rdRange": 100,
			"Reward2nd": "Coins 200", "TextName": "Spring", "PushEndEnabled": true, "TextPushEndClaim1": "End"})"));
		Start();
		Controller = GameInstance->GetControllerTournaments();
		FPG2Tournament Spring;
		Spring.Id = 7;
		Spring.ResId = TEXT("Spring");
		Spring.StartTime = Noon - 3600;
		Spring.EndTime = Noon + 7200;
		Spring.TimeBuffer = 600;
		Spring.RewardExpirationDate = Noon + 86400;
		Spring.Leagues = {{1, 300}, {2, 100}, {3, 200}};
		Server.Tournaments = {Spring};
	}
};
}

TEST_F(Tournaments, PlayerJoinsTheLeagueThatFits)
{
	EXPECT_EQ(Controller->GetActiveTournament(), nullptr);
	Controller->OnCheckedIn();
	ASSERT_NE(Controller->GetActiveTournament(), nullptr);
	EXPECT_EQ(Controller->GetJoinSecondsLeft(), 6600);
	const TArray<FPushNotificationIOS::FScheduled>& Reminders = FPushNotificationIOS::Get().GetScheduled();
	ASSERT_EQ(Reminders.Num(), 1);
	EXPECT_TEXT(Reminders[0].Data.UserInfo.FindRef(TEXT("Type")), "PushTournamentEnd");
	EXPECT_TEXT(Reminders[0].Data.UserInfo.FindRef(TEXT("Time")), "7200");

	EXPECT_FALSE(Controller->AddTournamentPoints(5));
	SetStats(37);
	EXPECT_FALSE(Controller->JoinTournament(8));
	EXPECT_TRUE(Controller->JoinTournament(7));
	EXPECT_EQ(Server.JoinedLeague, 3);
	EXPECT_TRUE(Controller->IsPlayerInCurrentTournament());
	EXPECT_FALSE(Controller->JoinTournament(7));
	EXPECT_TRUE(Controller->AddTournamentPoints(5));
	EXPECT_EQ(Server.AddedScore, 5);
	PassHours(2);
	EXPECT_EQ(Controller->GetActiveTournament(), nullptr);
}

TEST_F(Tournaments, TheNextOneIsAnnouncedAndBeginsByItself)
{
	SetSection(TEXT("Spring"), TEXT(R"({"PushStartEnabled": true, "TextPushStart": "Start"})"));
	FPG2Tournament Later = Server.Tournaments[0], Sooner = Later;
	Later.StartTime = Noon + 7200;
	Sooner.StartTime = Noon + 3600;
	Server.FutureTournaments = {Later, Sooner};
	Server.Tournaments.Empty();
	Controller->OnCheckedIn();
	const TArray<FPushNotificationIOS::FScheduled>& Reminders = FPushNotificationIOS::Get().GetScheduled();
	ASSERT_EQ(Reminders.Num(), 1);
	EXPECT_TEXT(Reminders[0].Data.UserInfo.FindRef(TEXT("Type")), "PushTournamentStart");
	EXPECT_TEXT(Reminders[0].Data.UserInfo.FindRef(TEXT("Time")), "3600");

	PassHours(1);
	Game.Tick(3601.0f, 60.0f);
	// The server's clock is a little behind.
	Server.Tournaments = {Sooner};
	Game.Tick(5.0f);
	EXPECT_NE(Controller->GetActiveTournament(), nullptr);
}

TEST_F(Tournaments, AFightIsReportedWithItsTournamentAlsoAfterTheEnd)
{
	Controller->OnCheckedIn();
	ASSERT_TRUE(Controller->JoinTournament(7));
	Game.Tick(0.1f);
	FPG2EventParameters Told;
	GameInstance->GetControllerAnalytics()->OnEventLogged.AddLambda(
		[&Told](const FString&, const FPG2EventParameters& Parameters) { Told = Parameters; });
	PassHours(2);
	ASSERT_EQ(Controller->GetActiveTournament(), nullptr);
	Controller->Count(EGameEvent::TournamentFightEnded, {{.Name = TEXT("fightResult"), .StringValue = TEXT("Win")}});
	EXPECT_TEXT(Told.Texts.FindRef(TEXT("fightResult")), "Win");
	EXPECT_TEXT(Told.Texts.FindRef(TEXT("TournamentID")), "7");
}

TEST_F(Tournaments, SettingsMayBringTheTextsThatTheyName)
{
	SetSection(TEXT("Glosset_TOURNAMENTS_en"), TEXT(R"({"Spring": "SPRING CUP"})"));
	EXPECT_TEXT(Controller->GetNamedText(TEXT("Spring")), "SPRING CUP");
	EXPECT_TEXT(Controller->GetNamedText(TEXT("TOUR_NAME_OPEN")), "THE OPEN");
	EXPECT_TEXT(Controller->GetNamedText(TEXT("Autumn")), "Autumn");
}

TEST_F(Tournaments, SettingsThatComeLaterChangeThePrizes)
{
	Controller->OnCheckedIn();
	SetSection(TEXT("Spring"), TEXT(R"({"Reward1st": "Diamonds 60"})"));
	GameInstance->GetControllerOnlineSettings()->OnInitializedNative.Broadcast(true, true);
	EXPECT_TEXT(Controller->GetActiveTournament()->Reward1st, "Diamonds 60");
}

TEST_F(Tournaments, OwnRulesHoldForItsFightsOnly)
{
	SetSection(TEXT("Spring"), TEXT(R"({"CustomRulesID": "BareHands"})"));
	Controller->OnCheckedIn();
	EXPECT_TEXT(Controller->GetFightRules(), "");
	FCareerEventSettings Fight;
	Fight.SetEventWord(TEXT("Tournament"));
	Career->SetCurrentEventOverride(Fight);
	EXPECT_TEXT(Controller->GetFightRules(), "BareHands");
}

TEST_F(Tournaments, RivalIsWhoeverIsNextAhead)
{
	Controller->OnCheckedIn();
	SetStats(37);
	ASSERT_TRUE(Controller->JoinTournament(7));
	const auto MeetsWithPoints = [this](int32 OwnPlace)
	{
		Server.Board.Empty();
		for (int32 Place = 0; Place < 4; ++Place)
			Server.Board.Add({.AccountId = Place == OwnPlace ? Profile->GetAccountId() : 100 + Place,
				.Position = Place,
				.Score = 40 - 10 * Place});
		Server.OwnPlace = OwnPlace;
		Controller->GetTournamentEntry(ETournamentRequestStrategy::ETRS_RequestOnly);
		// His own place comes with every point, and the standings stay.
		Controller->AddTournamentPoints(1);
		Controller->StartFight();
		return Controller->GetFightRecord().OpponentPoints;
	};
	EXPECT_EQ(MeetsWithPoints(3), 20);
	EXPECT_EQ(MeetsWithPoints(1), 40);
	EXPECT_EQ(MeetsWithPoints(0), 30);
}

TEST_F(Tournaments, WhoJoinsTheNextOneKeepsTheRewardOfTheLast)
{
	Controller->OnCheckedIn();
	ASSERT_TRUE(Controller->JoinTournament(7));
	PassHours(3);
	const FPG2Tournament Spring = Server.Tournaments[0];
	Server.Tournaments[0].Id = 8;
	Server.Tournaments[0].EndTime = Noon + 86400;
	Controller->OnTournamentEndMessage(Spring, 40, 9);
	EXPECT_TRUE(Controller->JoinTournament(8));
	EXPECT_TRUE(Controller->IsRewardWaiting());
}

TEST_F(Tournaments, RewardWaitsUntilItIsTooLate)
{
	Controller->OnTournamentEndMessage(Server.Tournaments[0], 40, 9);
	EXPECT_FALSE(Controller->IsRewardWaiting());
	PassHours(3);
	EXPECT_TRUE(Controller->IsRewardWaiting());
	EXPECT_EQ(Controller->GetTournamentEndSettings().RewardTier, 2);
	EXPECT_TEXT(Controller->GetTournamentEndSettings().Reward, "Coins 200");
	PassHours(24);
	EXPECT_FALSE(Controller->IsRewardWaiting());
	EXPECT_TEXT(Controller->GetTournamentEndSettings().Reward, "");
}

TEST_F(Tournaments, ThePlaceAloneWinsAPrize)
{
	Controller->OnCheckedIn();
	ASSERT_TRUE(Controller->JoinTournament(7));
	PassHours(3);
	Controller->OnTournamentEndMessage(Server.Tournaments[0], 0, 0);
	EXPECT_EQ(Controller->GetTournamentEndSettings().RewardTier, 1);
	EXPECT_TRUE(Controller->IsRewardWaiting());
}

TEST_F(Tournaments, NobodySignsInWhenTheFightsAreOver)
{
	Controller->OnCheckedIn();
	PassHours(1.9);
	ASSERT_TRUE(Controller->GetActiveTournament());
	EXPECT_FALSE(Controller->JoinTournament(7));
}

TEST_F(Tournaments, ThePlayersOwnTournamentComesFirst)
{
	Controller->OnCheckedIn();
	ASSERT_TRUE(Controller->JoinTournament(7));
	FPG2Tournament Masters = Server.Tournaments[0];
	Masters.Id = 9;
	Server.Tournaments.Insert(Masters, 0);
	Server.PlayerTournaments[0].RoomEndTime = Noon + 1800;
	Controller->OnCheckedIn();
	EXPECT_TRUE(Controller->IsPlayerInCurrentTournament());
	EXPECT_EQ(Controller->GetTournamentSecondsLeft(), 1800);
}

TEST_F(Tournaments, APlaceInTheLastRoomIsNoneInTheNext)
{
	struct : FScriptedTournaments
	{
		TArray<FOnStandings> Answers;
		virtual void RequestStandings(const FString&, const FPG2StandingsQuery&, FOnStandings OnAnswer) override
		{
			Answers.Add(MoveTemp(OnAnswer));
		}
	} Slow;
	const auto EnterRoom = [&](int32 Board)
	{
		Slow.PlayerTournaments[0].BoardId = Board;
		Controller->OnCheckedIn();
	};
	const auto GetPlace = [this]
	{
		const FPG2Standing* Player = Controller->GetTournamentData(ETournamentRequestStrategy::ETRS_GetOnly);
		return Player ? Player->Position : -1;
	};
	Slow.Tournaments = Slow.PlayerTournaments = Server.Tournaments;
	EnterRoom(1);
	Slow.Answers[0](true, {{.Position = 3}});
	EXPECT_EQ(GetPlace(), 3);
	EnterRoom(1);
	EnterRoom(2);
	EXPECT_EQ(GetPlace(), -1);
	Slow.Answers[1](true, {{.Position = 3}});
	EXPECT_EQ(GetPlace(), -1);
	Slow.Answers[2](true, {{.Position = 8}});
	EXPECT_EQ(GetPlace(), 8);
}
