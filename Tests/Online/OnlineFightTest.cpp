#include "Career/PG2ControllerCareer.h"
#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Events/EventFights.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Host/Play/ScreenNames.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/MenuFixture.h"
#include "Online/GhostOpponent.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Support/GameFixture.h"
#include "Support/ServerPlay.h"
#include "Support/TestGameServer.h"
#include "World/Engine.h"
#include "World/PlayerController.h"

namespace
{
constexpr int32 GlobalBoard = 3000;
constexpr int32 RegionalBoard = 3001;

/** A player who has just come to the online fights. */
class OnlineFight : public testing::Test
{
protected:
	const FTestCertificate Certificate;
	FTestGameServer Server{&Certificate};
	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;

	virtual void SetUp() override { StartGame(); }
	/** Also once more, with what the last game has saved. */
	void StartGame()
	{
		Game.Stop();
		FFileHelper::SaveUtf8ToFile(Certificate.Pem, *(FPaths::ProjectSavedDir() / TEXT("kelpca.pem")));
		GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
		GetStore().SetSectionFromText(TEXT("KELP_Configurations"),
			FString::Printf(TEXT("{\"Address_PROD\":\"localhost\",\"Port_PROD\":%d}"), Server.GetPort()));
		GetStore().SetSectionFromText(TEXT("OnlineFightConfig"),
			TEXT("{\"FeatureEnabled\":true,\"GlobalTournamentId\":3000,\"GlobalLeagueId\":1,\"RankingRestartTime\":2,"
				 "\"RegionalTournamentIds\":\"3001,3002\",\"RegionalLeagueIds\":\"1,1\","
				 "\"GlobalReward1\":\"1,1,Coins 500\",\"GlobalReward2\":\"2,10,Coins 100\"}"));
		GameInstance->GetControllerGameLaunch()->StartSequence();
		ASSERT_TRUE(WaitUntil([this] { return GameInstance->GetProfilesManager()->IsSynchronized(); }));
	}
	FPG2OnlineSettingsStore& GetStore() { return GameInstance->GetControllerOnlineSettings()->GetStore(); }
	UPG2ControllerOnlineFight& Controller() { return *GameInstance->GetControllerOnlineFight(); }
	bool WaitUntil(TFunctionRef<bool()> IsDone)
	{
		for (int32 Count = 0; Count < 10000 && !IsDone(); ++Count)
		{
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			Game.Tick(0.01f);
		}
		return IsDone();
	}
	FLeaderboardEntries LoadTopScores(int32 Count)
	{
		FLeaderboardEntries Rows;
		Controller().GetBoards().QueueTopScores(EOnlineFightBoard::Global, Count,
			FOnRankingScores::CreateLambda(
				[&](EOnlineFightBoard, bool, const FLeaderboardEntries& Found) { Rows = Found; }));
		WaitUntil([&] { return !Rows.IsEmpty(); });
		return Rows;
	}
	/** Into both rankings, as the search for an opponent does it. */
	void Join()
	{
		Controller().FindOpponent({});
		ASSERT_TRUE(WaitUntil([this] { return Controller().GetPlayerScoreInfo().Global.Position >= 0; }));
	}
	void ChooseFight()
	{
		FCareerEventSettings Fight;
		Fight.EventType = ECareerEventType::CareerEventType_OnlineFight;
		GameInstance->GetControllerCareer()->SetCurrentEventOverride(Fight);
	}
	/** He was second when he last looked, and ninth in the end. */
	void MissTheEnd()
	{
		Join();
		Controller().CancelOpponentSearch();
		Controller().SetLastPosition(EOnlineFightBoard::Global, 1, 1700);
		const int64 End = Server.Time - 7200;
		GameInstance->GetPlayerProfile()->GetOnlineFightData().SetInt(TEXT("GlobalEndTime"), static_cast<int32>(End));
		GameInstance->GetPlayerProfile()->GetMenuMarks().FighterCreatorVisits = 1;
		GameInstance->GetPlayerProfile()->Save();
		Server.SendToInbox("{\"md\":true,\"mid\":\"end\",\"sid\":0,\"mt\":\"control:tournament-end\",\"mb\":{\"n\":"
						   "\"OnlineFightWorld\",\"st\":1,\"et\":"
			+ std::to_string(End) + ",\"bp\":8,\"sv\":1100}}");
	}
	void StartFightAndLoseTheLine()
	{
		Join();
		ChooseFight();
		Controller().NotifyFightStarting();
		Server.SetAway(true);
		ASSERT_TRUE(WaitUntil([this] { return GameInstance->GetFirstLocalPlayerController()->IsPaused(); }));
	}
	bool Finish(EFightResult Result)
	{
		bool bDone = false;
		Controller().FinishFight(Result, FSimpleDelegate::CreateLambda([&] { bDone = true; }));
		return WaitUntil([&] { return bDone; });
	}
	int32 GetScore(int32 Board) const { return Server.GetScore(Board); }
};
}

TEST_F(OnlineFight, JoinsWithStartingPointsAndAsksForSomeMore)
{
	EXPECT_FALSE(Controller().HasJoinedRanking());
	EXPECT_EQ(LoadTopScores(20).Num(), 23);
	EXPECT_EQ(GetScore(GlobalBoard), 1000);
	EXPECT_TRUE(Controller().HasJoinedRanking());
	const int32 Requests = Server.CountRequests(EServerRequest::GetScores);
	EXPECT_EQ(LoadTopScores(20).Num(), 23);
	EXPECT_EQ(Server.CountRequests(EServerRequest::GetScores), Requests) << "It was asked a moment ago.";
}

TEST_F(OnlineFight, WaitsForTheNextRankingWhenOneIsOver)
{
	Server.Answer(EServerRequest::JoinTournement, R"({"bid":3000,"n":"OnlineFight","st":1,"et":4000000000,"ret":2})");
	Controller().GetBoards().QueueTopScores(EOnlineFightBoard::Global, 3, {});
	EXPECT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::JoinTournement) > 1; }));
	EXPECT_FALSE(Controller().HasJoinedRanking());
}

TEST_F(OnlineFight, CountsAsLostUntilItIsWon)
{
	Join();
	ChooseFight();
	EXPECT_EQ(Controller().GetPlayerScoreInfo().Global.Score, 1000);
	Controller().NotifyFightStarting();
	EXPECT_EQ(Controller().GetLosses(), 1);
	const int32 Cost = Controller().GetPlayerScoreInfo().PendingLossPoints;
	EXPECT_GT(Cost, 0);
	EXPECT_TRUE(WaitUntil([&] { return GetScore(RegionalBoard) == 1000 - Cost; }));
	EXPECT_EQ(GetScore(GlobalBoard), 1000 - Cost);

	// Whatever the opponent was worth, the two results are one base apart.
	ASSERT_TRUE(Finish(EFightResult::EFR_WinByKD));
	EXPECT_NEAR(GetScore(GlobalBoard), 1050 - Cost, 1);
	EXPECT_EQ(GetScore(RegionalBoard), GetScore(GlobalBoard));
	EXPECT_EQ(Controller().GetLosses(), 0);
	EXPECT_EQ(Controller().GetWins(), 1);
	EXPECT_EQ(Controller().GetRankingRecord().Global.Score, GetScore(GlobalBoard));
	EXPECT_EQ(Controller().GetRankingRecord().LastGlobal.Score, 1000);
	EXPECT_LE(Controller().GetRankingRecord().Global.Position, Controller().GetRankingRecord().LastGlobal.Position);

	const int32 Before = GetScore(GlobalBoard);
	Controller().NotifyFightStarting();
	ASSERT_TRUE(Finish(EFightResult::EFR_Draw));
	EXPECT_EQ(GetScore(GlobalBoard), Before);
	Controller().NotifyFightStarting();
	ASSERT_TRUE(Finish(EFightResult::EFR_Lose));
	EXPECT_LT(GetScore(GlobalBoard), Before);
	EXPECT_EQ(Controller().GetLosses(), 1) << "A loss counts once.";

	// Then the next ranking begins, or others go past him.
	Controller().SetLastPosition(EOnlineFightBoard::Global, 50, 1000);
	EXPECT_EQ(Controller().GetRankingRecord().Global.Position, 50);
	EXPECT_EQ(Controller().GetRankingRecord().LastGlobal.Position, 50);
	EXPECT_EQ(Controller().GetRankingRecord().Global.Score, 1000);
	EXPECT_EQ(Controller().GetRankingRecord().Regional.Score, GetScore(RegionalBoard));
}

TEST_F(OnlineFight, CountsAsLostAsSoonAsTheTwoHaveMet)
{
	Join();
	ChooseFight();
	Controller().NotifyOpponentMet();
	EXPECT_EQ(Controller().GetLosses(), 1);
	EXPECT_TRUE(WaitUntil([this] { return GetScore(RegionalBoard) < 1000; }));
	Controller().NotifyFightCalledOff();
	EXPECT_EQ(Controller().GetLosses(), 0);
	EXPECT_TRUE(WaitUntil([this] { return GetScore(RegionalBoard) == 1000; }));

	Controller().NotifyOpponentMet();
	Controller().NotifyFightStarting();
	EXPECT_EQ(Controller().GetLosses(), 1);
	Controller().NotifyFightCalledOff();
	EXPECT_EQ(Controller().GetLosses(), 1) << "The bell has rung.";
}

TEST_F(OnlineFight, GivesBackNoMoreThanThereWasToLose)
{
	Join();
	ChooseFight();
	Controller().NotifyFightStarting();
	ASSERT_TRUE(WaitUntil([this] { return GetScore(RegionalBoard) < 1000; }));
	Server.SetScore(GlobalBoard, FTestGameServer::AccountId, 1);
	ASSERT_TRUE(Finish(EFightResult::EFR_Lose));
	ASSERT_EQ(Controller().GetPlayerScoreInfo().Global.Score, 1);
	const int32 Regional = GetScore(RegionalBoard);

	Controller().NotifyFightStarting();
	EXPECT_TRUE(WaitUntil([&] { return GetScore(RegionalBoard) < Regional; }));
	EXPECT_EQ(GetScore(GlobalBoard), 0);
	ASSERT_TRUE(Finish(EFightResult::EFR_Draw));
	EXPECT_EQ(GetScore(GlobalBoard), 1);
	EXPECT_EQ(GetScore(RegionalBoard), Regional);
}

TEST_F(OnlineFight, PointsArriveOnceAlsoWhenTheGameEndsBeforeTheAnswer)
{
	for (const bool bServerHasThem : {false, true})
	{
		Join();
		ChooseFight();
		const int32 Before = GetScore(GlobalBoard);
		Controller().NotifyFightStarting();
		const int32 Cost = Controller().GetPlayerScoreInfo().PendingLossPoints;
		ASSERT_TRUE(WaitUntil([&] { return GetScore(RegionalBoard) == Before - Cost; }));
		Game.Tick(0.1f, 0.01f);
		if (!bServerHasThem)
			Server.SetAway(true);
		Controller().FinishFight(EFightResult::EFR_WinByKD, {});
		Game.Tick(0.1f, 0.01f);
		if (bServerHasThem)
			ASSERT_TRUE(WaitUntil([&] { return GetScore(GlobalBoard) > Before; }));
		EXPECT_EQ(GetScore(GlobalBoard) > Before, bServerHasThem);

		Server.SetAway(false);
		StartGame();
		EXPECT_TRUE(WaitUntil([&] { return GetScore(RegionalBoard) > Before; })) << bServerHasThem;
		EXPECT_NEAR(GetScore(RegionalBoard), Before + 50 - Cost, 1);
		EXPECT_EQ(GetScore(GlobalBoard), GetScore(RegionalBoard));
	}
}

TEST_F(OnlineFight, PointsWhoseAnswerIsLostCountOnce)
{
	Join();
	ChooseFight();
	Controller().NotifyFightStarting();
	ASSERT_TRUE(WaitUntil([&] { return GetScore(RegionalBoard) < 1000; }));
	int32 Count = Server.CountRequests(EServerRequest::SendScores);
	Server.Answer(EServerRequest::SendScores, "", 0);
	bool bDone = false;
	Controller().FinishFight(EFightResult::EFR_WinByKD, FSimpleDelegate::CreateLambda([&] { bDone = true; }));
	for (const int32 Board : {GlobalBoard, RegionalBoard})
	{
		++Count;
		ASSERT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::SendScores) == Count; }));
		EXPECT_NE(Server.GetBody(EServerRequest::SendScores).find(std::to_string(Board)), std::string::npos);
		Server.SetScore(Board, FTestGameServer::AccountId, 1025);
		// Longer than anybody waits for an answer.
		Game.Tick(30.0f);
	}
	EXPECT_TRUE(WaitUntil([&] { return bDone; }));
	EXPECT_EQ(Server.CountRequests(EServerRequest::SendScores), Count);
}

TEST_F(OnlineFight, AnotherAccountHasItsOwnPlaces)
{
	const auto Compare = [this](int32 AccountId)
	{
		GameInstance->GetPlayerProfile()->SetAccountId(AccountId);
		GameInstance->GetProfilesManager()->OnPlayerProfileChangedDelegate.Broadcast(true, true);
	};
	Join();
	Compare(FTestGameServer::AccountId);
	EXPECT_GE(Controller().GetPlayerScoreInfo().Global.Position, 0);
	Compare(FTestGameServer::AccountId + 1);
	EXPECT_EQ(Controller().GetPlayerScoreInfo().Global.Position, INDEX_NONE);
}

TEST_F(OnlineFight, WhoLeavesForTooLongHasLost)
{
	Join();
	ChooseFight();
	Controller().NotifyFightStarting();
	FClock::Stop(FDateTime(2026, 1, 5));
	const auto LeaveFor = [this](double Seconds)
	{
		GameInstance->OnApplicationWillDeactivate.Broadcast();
		FClock::Advance(FTimespan::FromSeconds(Seconds));
		GameInstance->OnApplicationHasReactivated.Broadcast();
	};
	LeaveFor(4.0);
	EXPECT_FALSE(Controller().ShouldEndFight());
	LeaveFor(7.0);
	EXPECT_TRUE(Controller().ShouldEndFight());
	FClock::Restart();
}

TEST_F(OnlineFight, EndsForWhoGoesOnWithoutALine)
{
	Join();
	ChooseFight();
	GameInstance->GetControllerCareer()->OnFightStarting();
	GameInstance->StartOfflineMode();
	EXPECT_FALSE(Controller().IsFightRunning());
	EXPECT_FALSE(GameInstance->GetControllerCareer()->IsFightOpen());
	EXPECT_EQ(Controller().GetLosses(), 1);
}

TEST_F(OnlineFight, TheEndOfARankingIsPaidOnce)
{
	// Whoever joins has a place, and needn't box for it.
	Join();
	EXPECT_FALSE(Controller().GetUnclaimedResult());
	// One ranking follows the other in the same tournament.
	const auto End = [this](int64 Time)
	{
		Server.Push(EServerPush::GetMessagesListener,
			"{\"md\":false,\"mt\":\"control:tournament-end\",\"mb\":{\"n\":\"OnlineFightWorld\",\"st\":1,\"et\":"
			"4000000000,"
			"\"rst\":1,\"ret\":"
				+ std::to_string(Time) + ",\"bp\":1,\"sv\":1000}}");
	};
	const int64 Time = Server.Time + 5;
	End(Time);
	ASSERT_TRUE(WaitUntil([this] { return Controller().GetUnclaimedResult().IsSet(); }));
	EXPECT_FALSE(Controller().HasJoinedRanking());

	const int32 Coins = GameInstance->GetPlayerProfile()->GetCoins();
	const FOnlineFightBoards::FResult Result = *Controller().GetUnclaimedResult();
	Controller().ClaimRankingReward(Result);
	Controller().ClaimRankingReward(Result);
	EXPECT_EQ(GameInstance->GetPlayerProfile()->GetCoins(), Coins + 100);
	EXPECT_EQ(GameInstance->GetPlayerProfile()->GetFightStatsData().GetInt(TEXT("OFBP")), 2);

	End(Time);
	Game.Tick(0.5f, 0.01f);
	EXPECT_FALSE(Controller().GetUnclaimedResult());
	End(Time + 1);
	EXPECT_TRUE(WaitUntil([this] { return Controller().GetUnclaimedResult().IsSet(); }));
}

TEST_F(OnlineFight, TheEndOfTheLastRankingLeavesTheNewOneAlone)
{
	Join();
	Controller().SetLastPosition(EOnlineFightBoard::Global, 4, 1200);
	Server.Push(EServerPush::GetMessagesListener,
		"{\"md\":false,\"mt\":\"control:tournament-end\",\"mb\":{\"n\":\"OnlineFightWorld\",\"bid\":7,\"st\":1,\"et\":"
			+ std::to_string(Server.Time - 60) + ",\"bp\":1,\"sv\":1700}}");
	ASSERT_TRUE(WaitUntil([this] { return Controller().GetUnclaimedResult().IsSet(); }));
	EXPECT_TRUE(Controller().HasJoinedRanking());
	EXPECT_EQ(GameInstance->GetPlayerProfile()->GetOnlineFightData().GetInt(TEXT("LastGlobalPos")), 4);
}

TEST_F(OnlineFight, ARankingEndsOnceAlsoWhenTheServersWordComesLate)
{
	Join();
	// Whoever still looks for somebody joins the next ranking.
	Controller().CancelOpponentSearch();
	const int64 End = Server.Time - 7200;
	GameInstance->GetPlayerProfile()->GetOnlineFightData().SetInt(TEXT("GlobalEndTime"), static_cast<int32>(End));
	Controller().SetLastPosition(EOnlineFightBoard::Global, 8, 1100);
	ASSERT_TRUE(WaitUntil(
		[this]
		{
			// The game looks once a minute, and the server needs time for its answers.
			Game.Tick(0.1f, 0.1f);
			return Controller().GetUnclaimedResult().IsSet();
		}));
	EXPECT_EQ(Controller().GetUnclaimedResult()->Position, 8);
	Server.Push(EServerPush::GetMessagesListener,
		"{\"md\":false,\"mt\":\"control:tournament-end\",\"mb\":{\"n\":\"OnlineFightWorld\",\"st\":1,\"et\":"
			+ std::to_string(End) + ",\"bp\":0,\"sv\":1700}}");
	Game.Tick(0.5f, 0.01f);
	EXPECT_EQ(Controller().GetUnclaimedResult()->Position, 8);
}

TEST_F(OnlineFight, WhoComesBackAfterTheEndHasTheServersPlace)
{
	MissTheEnd();
	StartGame();
	ASSERT_TRUE(WaitUntil([this] { return Controller().GetUnclaimedResult().IsSet(); }));
	EXPECT_EQ(Controller().GetUnclaimedResult()->Position, 8);
}

TEST_F(OnlineFight, WhoComesBackToAGameThatSleptHasTheServersPlace)
{
	constexpr float LookInterval = 60.0f;
	MissTheEnd();
	GameInstance->EnterBackground();
	GameInstance->Reactivate();
	Controller().Tick(LookInterval);
	ASSERT_TRUE(WaitUntil(
		[this]
		{
			Controller().Tick(LookInterval);
			return Controller().GetUnclaimedResult().IsSet();
		}));
	EXPECT_EQ(Controller().GetUnclaimedResult()->Position, 8);
}

TEST_F(OnlineFight, WhoeverIsAloneBoxesAgainstABeginner)
{
	Server.SetRivalCount(0);
	Join();
	const FOnlineFightGhostInfo& Ghost = Controller().GetGhostInfo();
	EXPECT_EQ(Ghost.AccountId, 100);
	EXPECT_EQ(Ghost.Global.Score, 1000);
	EXPECT_TEXT(Ghost.AIProfile, "Easy3");

	// There is little to win against him, and much to lose.
	Controller().CancelOpponentSearch();
	for (const int32 Board : {GlobalBoard, RegionalBoard})
		Server.SetScore(Board, FTestGameServer::AccountId, 2000);
	Controller().GetBoards().ForgetBoards();
	Controller().FindOpponent({});
	ASSERT_TRUE(WaitUntil([this] { return Controller().GetPlayerScoreInfo().Global.Score == 2000; }));
	ChooseFight();
	Controller().NotifyFightStarting();
	EXPECT_EQ(Controller().GetPlayerScoreInfo().PendingLossPoints, 45);
	ASSERT_TRUE(Finish(EFightResult::EFR_Win));
	EXPECT_EQ(GetScore(GlobalBoard), 2005);
}

TEST_F(OnlineFight, WhoeverGivesUpGetsTheNextOpponent)
{
	int32 Found = 0;
	Controller().FindOpponent(FSimpleDelegate::CreateLambda([&] { ++Found; }));
	ASSERT_TRUE(WaitUntil([this] { return Controller().GetGhostInfo().AccountId != 0; }));
	Controller().CancelOpponentSearch();
	Controller().FindOpponent({});
	EXPECT_EQ(Controller().GetGhostInfo().AccountId, 0);
	// The profile of the first one comes now.
	Game.Tick(0.2f, 0.01f);
	EXPECT_EQ(Found, 0);
}

TEST_F(OnlineFight, StandsStillUntilTheLineIsBack)
{
	StartFightAndLoseTheLine();
	const APlayerController& Boxer = *GameInstance->GetFirstLocalPlayerController();
	Server.SetAway(false);
	EXPECT_TRUE(WaitUntil([&] { return !Boxer.IsPaused(); }));
	EXPECT_TRUE(GameInstance->GetControllerServer()->IsCheckedIn());
	// Whoever gives up before that isn't kept there.
	Server.SetAway(true);
	ASSERT_TRUE(WaitUntil([&] { return Boxer.IsPaused(); }));
	Controller().FinishFight(EFightResult::EFR_Lose, {});
	EXPECT_FALSE(Boxer.IsPaused());
}

TEST_F(OnlineFight, DoesNotStandStillForTheWholeMaintenance)
{
	StartFightAndLoseTheLine();
	const APlayerController& Boxer = *GameInstance->GetFirstLocalPlayerController();
	Server.Answer(EServerRequest::Reconnect, "{\"st\":1700000000,\"sst\":1700007200}", 510);
	Server.SetAway(false);
	EXPECT_TRUE(WaitUntil([&] { return !Boxer.IsPaused(); }));
	EXPECT_TRUE(Controller().ShouldEndFight());
}

TEST(OnlineFightMenu, KeepsNobodyInARingThatStandsStill)
{
	FMenuFixture Game(TEXT("Level04GymLow__p"));
	Game.Frame();
	FCareerEventSettings Fight;
	Fight.EventType = ECareerEventType::CareerEventType_OnlineFight;
	Game.GameInstance->GetControllerCareer()->SetCurrentEventOverride(Fight);
	Game.GameInstance->GetControllerOnlineFight()->NotifyFightStarting();
	const APlayerController& Boxer = *Game.GameInstance->GetFirstLocalPlayerController();
	const auto& Line = Game.GameInstance->GetControllerServer()->OnConnectionChanged;
	Line.Broadcast(false, false);
	EXPECT_TRUE(Boxer.IsPaused());
	Game.Frame();
	EXPECT_TRUE(FScreenNames::Find(TEXT("NewsText"))) << "The game would seem to hang.";
	Game.GetHUD()->GetNavigation()->OpenPanel(TEXT("pause"));
	Game.Frame();
	Line.Broadcast(true, false);
	EXPECT_FALSE(Boxer.IsPaused());
	Game.Frame();
	EXPECT_FALSE(FScreenNames::Find(TEXT("NewsText")));
	// He may look after the line himself, outside the game.
	Line.Broadcast(false, false);
	Game.GameInstance->EnterBackground();
	Line.Broadcast(true, false);
	Game.GameInstance->Reactivate();
	EXPECT_FALSE(Boxer.IsPaused());
	// A new round doesn't wait until he has seen enough of the menu.
	EXPECT_NE(Game.GetHUD()->GetNavigation()->GetCurrentPanel(), nullptr);
	GetGameStateFight(&Boxer)->ChangeFightState(EFightState::FS_Greeting);
	EXPECT_EQ(Game.GetHUD()->GetNavigation()->GetCurrentPanel(), nullptr);
}

TEST_F(OnlineFight, ALostConnectionCountsForNothingWhereThatIsSaid)
{
	GetStore().SetSectionFromText(TEXT("OnlineFightConfig"),
		TEXT("{\"FeatureEnabled\":true,\"CountDisconnectAsLoss\":false,\"GlobalTournamentId\":3000,"
			 "\"RegionalTournamentIds\":\"3001\"}"));
	Join();
	ChooseFight();
	GameInstance->GetControllerCareer()->OnFightStarting();
	EXPECT_EQ(GameInstance->GetPlayerProfile()->GetCurrentFighter()->GetLosses(), 0);
	EXPECT_EQ(Controller().GetLosses(), 1) << "In the ranking, whoever ends the game now has lost.";
	EXPECT_TRUE(WaitUntil([&] { return GetScore(RegionalBoard) < 1000; }));
	GameInstance->GetControllerServer()->OnConnectionChanged.Broadcast(false, true);
	ASSERT_TRUE(Finish(EFightResult::EFR_Lose));
	EXPECT_EQ(Controller().GetLosses(), 0);
	EXPECT_TRUE(WaitUntil([&] { return GetScore(RegionalBoard) == 1000; }));
}

namespace
{
/** A server whose rankings end when a play says so. */
class OnlineFightPlay : public testing::Test
{
protected:
	const FTestCertificate Certificate;
	FTestGameServer Server{&Certificate};

	OnlineFightPlay()
	{
		Server.Time = FDateTime(2026, 1, 5, 12).ToUnixTimestamp();
		IConsoleManager::Get().RegisterConsoleCommand(
			TEXT("EndWorldRanking"), [this](const TArray<FString>&) { EndRanking("OnlineFightWorld", ""); });
		IConsoleManager::Get().RegisterConsoleCommand(TEXT("EndRegionalRanking"),
			[this](const TArray<FString>& Words)
			{ EndRanking("OnlineFightRegion", "OnlineFightRegional" + Words[0].ToUtf8()); });
	}
	~OnlineFightPlay() override
	{
		IConsoleManager::Get().UnregisterConsoleCommand(TEXT("EndWorldRanking"));
		IConsoleManager::Get().UnregisterConsoleCommand(TEXT("EndRegionalRanking"));
	}

private:
	void EndRanking(const std::string& Name, const std::string& Section)
	{
		++Server.Time;
		Server.ClearScores();
		Server.PushAndWait(EServerPush::GetMessagesListener,
			"{\"md\":false,\"mt\":\"control:tournament-end\",\"mb\":{\"n\":\"" + Name
				+ "\",\"st\":1,\"et\":4000000000,\"ret\":" + std::to_string(Server.Time)
				+ ",\"bp\":1,\"sv\":1700,\"tcfg\":{\"resid\":\"" + Section + "\"}}}");
	}
};
}

TEST_F(OnlineFightPlay, FromTheMapToTheRankingAndBack)
{
	IConsoleManager::Get().RegisterConsoleCommand(TEXT("OpenFriendFight"),
		[](const TArray<FString>&)
		{
			const UPG2GameInstance& Game = *CastChecked<UPG2GameInstance>(GEngine->GameInstance);
			EXPECT_EQ(Game.GetControllerOnlineFight()->GetLosses(), 1);
			FCareerEventSettings Fight;
			Fight.EventType = ECareerEventType::CareerEventType_FriendsPVP;
			EventFights::Open(Game, Fight);
			EXPECT_EQ(Game.GetControllerOnlineFight()->GetLosses(), 0);
		});
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("OnlineFight.play")), 0);
	IConsoleManager::Get().UnregisterConsoleCommand(TEXT("OpenFriendFight"));
}

TEST_F(OnlineFightPlay, TheNextBestOfTheSameRating)
{
	constexpr int32 Ratings = 1;
	for (int32 Rival = 0; Rival < 5; ++Rival)
		Server.SetScore(Ratings, FTestRankings::FirstRival + Rival, 400 + 10 * Rival);
	IConsoleManager::Get().RegisterConsoleCommand(TEXT("OpenRatedFight"),
		[](const TArray<FString>&)
		{
			FCareerEventSettings Fight;
			Fight.EventType = ECareerEventType::CareerEventType_PVP;
			EventFights::Open(*CastChecked<UPG2GameInstance>(GEngine->GameInstance), Fight);
		});
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("RatedFight.play")), 0);
	// Even the best opponent isn't worth more.
	constexpr int32 WithoutStreak = 38;
	EXPECT_GT(Server.GetScore(Ratings), WithoutStreak);
	IConsoleManager::Get().UnregisterConsoleCommand(TEXT("OpenRatedFight"));
}

TEST_F(OnlineFightPlay, FromRegionToRegion)
{
	const FName Claim = TEXT("ClaimElsewhere");
	IConsoleManager::Get().RegisterConsoleCommand(Claim,
		[this](const TArray<FString>&)
		{
			EXPECT_TRUE(Server.ChangeProfile(
				[](UPG2PlayerProfile& Profile)
				{
					Profile.GetOnlineFightData().Remove(TEXT("GlobalEndMsg_Pos"));
					Profile.MarkChanged(Profile.GetChangeCounter() + 100);
				}));
		});
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("OnlineSeasons.play")), 0);
	IConsoleManager::Get().UnregisterConsoleCommand(Claim);
	constexpr int32 Intercontinental = 3006;
	EXPECT_EQ(Server.GetScore(Intercontinental), 2000);
}

TEST_F(OnlineFight, BringsBoostsForEverybody)
{
	for (const TCHAR* BoostUID : {TEXT("Boost_A"), TEXT("Boost_B")})
		GameInstance->GetControllerItems()->BoostsData.Add_GetRef({}).BoostUID = BoostUID;
	GetStore().SetSectionFromText(TEXT("OnlineFightConfig"), TEXT("{\"FeatureEnabled\":true}"));
	GetStore().SetSectionFromText(
		TEXT("AllMultiGhostsConfig"), TEXT("{\"AllGhostsBoostsAtached\":\"Boost_B;Boost_X\"}"));
	UPG2FighterProfile* Fighter = GameInstance->GetPlayerProfile()->GetCurrentFighter();
	Fighter->BoostsDescription = TEXT("Boost_A");
	Fighter->ApplyBoosts(GameInstance);
	EXPECT_EQ(Fighter->Boosts.Num(), 1);
	ChooseFight();
	Fighter->ApplyBoosts(GameInstance);
	ASSERT_EQ(Fighter->Boosts.Num(), 2);
	EXPECT_TEXT(Fighter->Boosts[1].BoostUID, "Boost_B");
}

TEST(GhostOpponent, WearsNothingMadeAfterAFilm)
{
	using EPlace = ECustomizableAppearanceType;
	UPG2ControllerItems* Items = NewObject<UPG2ControllerItems>();
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	const auto Add = [&](TArray<FCustomizable>& List, EPlace Place, const TCHAR* ItemUID, bool bFilm)
	{
		FCustomizable& Item = List.AddDefaulted_GetRef();
		Item.ItemUID = ItemUID;
		Item.SetCategory(Place);
		Item.LuskoItem = bFilm;
	};
	Add(Items->Gloves, EPlace::ECAT_Gloves, TEXT("film_gloves"), true);
	Add(Items->Gloves, EPlace::ECAT_Gloves, TEXT("plain_gloves"), false);
	Add(Items->Boots, EPlace::ECAT_Boots, TEXT("film_boots"), true);
	Add(Items->Pants, EPlace::ECAT_Pants, TEXT("plain_pants"), false);
	Add(Items->Pants, EPlace::ECAT_Pants, TEXT("other_pants"), false);
	Fighter->SetEquippedItem(EPlace::ECAT_Gloves, TEXT("film_gloves"));
	Fighter->SetEquippedItem(EPlace::ECAT_Boots, TEXT("film_boots"));
	Fighter->SetEquippedItem(EPlace::ECAT_Pants, TEXT("other_pants"));
	ReplaceTieInItems(*Items, *Fighter);
	EXPECT_TEXT(Fighter->Appearance.GetItem(EPlace::ECAT_Gloves), "plain_gloves");
	EXPECT_TEXT(Fighter->Appearance.GetItem(EPlace::ECAT_Boots), "premium_set_shoes_1") << "there are no others";
	EXPECT_TEXT(Fighter->Appearance.GetItem(EPlace::ECAT_Pants), "other_pants");
}
