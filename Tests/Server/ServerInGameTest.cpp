#include "Core/Clock.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Console.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonObject.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2TournamentService.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2MenuManager.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MultiMobileAds.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "PushNotification.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Server/PG2ServerConnection.h"
#include "Server/PG2StateManager.h"
#include "Server/ServerGameFixture.h"
#include "ServerData/PG2CustomDataManager.h"
#include "ServerData/PG2FriendsManager.h"
#include "ServerData/PG2GhostManager.h"
#include "ServerData/PG2LeaderboardMiniGame.h"
#include "ServerData/PG2LeaderboardTournament.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "ServerData/PG2MessagesManager.h"
#include "Social/PG2ControllerFriends.h"
#include "Training/PG2MinigameTraining.h"

namespace
{
class ServerInGame : public FServerGameFixture
{
};
}

TEST_F(ServerInGame, WithoutAnAddressNobodyWaits)
{
	StartGame(false);
	Game.Tick(3.0f, 0.1f);
	EXPECT_EQ(GameInstance->GetControllerGameLaunch()->GetState(), ELaunchState::LS_AboutToFinish);
	EXPECT_FALSE(Controller().IsServerEnabled());
	EXPECT_FALSE(Controller().IsCheckedIn());
	EXPECT_EQ(Controller().GetServerTimestamp(), FClock::GetUtc().ToUnixTimestamp());
	EXPECT_EQ(IPG2TournamentService::Get(), nullptr);
	Controller().GetLeaderboardsManager()->GetTotalLeaderboard()->AddScore(5);
	Controller().GetMessagesManager()->GetGiftsMessages()->SendGift(3, 1, TEXT("Coins 5"));
}

TEST_F(ServerInGame, TheProfileFollowsThePlayerToAnotherDevice)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	EXPECT_EQ(Profile().GetAccountId(), FTestGameServer::AccountId);
	EXPECT_NEAR(Controller().GetServerTimestamp(), Server.Time, 5);
	// A new account is uploaded at once.
	ASSERT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::SendPackage) > 0; }));
	Profile().AddCoins(1234);
	Profile().Save(true);
	// Another upload may be on its way.
	const auto HasCoins = [this]
	{
		const TSharedPtr<FJsonObject> Saved = GetSentProfile();
		return Saved && UPG2PlayerProfile::CreateFromData(Saved)->GetCoins() >= 1234;
	};
	ASSERT_TRUE(WaitUntil(HasCoins));

	// His last fight was counted, but the game ended before the profile could say so.
	constexpr int32 RatedBoard = 1;
	Server.SetScore(RatedBoard, FTestGameServer::AccountId, 1212);
	ForgetEverything();
	StartGame();
	const int32 Coins = Profile().GetCoins();
	// What owes him something for a video stays as it is until he has watched it.
	ASSERT_TRUE(WaitUntil([this] { return GameInstance->GetControllerAds() != nullptr; }));
	for (const TCHAR* Command : {TEXT("ads.Available 1"), TEXT("ads.Seconds 5")})
		IConsoleManager::Get().ProcessUserConsoleInput(Command);
	UMultiMobileAds::Get()->Init();
	TOptional<int32> CoinsAfterVideo;
	GameInstance->GetControllerAds()->ShowRewardedVideo(ERVPlacement::ERV_NewsBar,
		FOnRewardedVideoFinished::CreateLambda(
			[&](ERVPlacement, bool bWatched) { CoinsAfterVideo = bWatched ? Profile().GetCoins() : -1; }));
	EXPECT_TRUE(WaitUntil([&] { return CoinsAfterVideo.IsSet(); }));
	for (const TCHAR* Command : {TEXT("ads.Available 0"), TEXT("ads.Seconds 0")})
		IConsoleManager::Get().ProcessUserConsoleInput(Command);
	EXPECT_EQ(CoinsAfterVideo, Coins);
	ASSERT_TRUE(WaitForProfile());
	EXPECT_GE(Profile().GetCoins(), Coins + 1234);
	EXPECT_TRUE(WaitUntil([this] { return Profile().GetCurrentFighter()->GetEloRating() == 1212; }));
	EXPECT_NE(IPG2TournamentService::Get(), nullptr);
}

TEST_F(ServerInGame, WhoKeepsSomethingOfTheProfileReadsThatOfTheServer)
{
	const auto GetKept = [this]
	{
		const UPG2ControllerSegmentation& Segments = *GameInstance->GetControllerSegmentation();
		return FString::Printf(TEXT("%s %s %d %.0f"),
			*GameInstance->GetControllerStarChampionshipBoxerClass()->GetState().Boxer,
			*GameInstance->GetControllerLiveOps()->GetEvent().ConfigResourceName,
			GameInstance->GetControllerDailyTasks()->GetPanelStatus(), Segments.GetRVScore());
	};
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Game.Tick(0.1f);
	GameInstance->GetControllerStarChampionshipBoxerClass()->SetBoxer({.Name = TEXT("Rocco")});
	GameInstance->GetControllerStarChampionshipBoxerClass()->BuildStateJson(false);
	Profile().GetLiveOpsData().Set(TEXT("ConfigResourceName"), TEXT("Party"));
	Profile().GetLiveOpsData().Set(TEXT("EndTimestamp"), TEXT("1700500000"));
	GameInstance->GetControllerDailyTasks()->Update(false);
	GameInstance->GetControllerDailyTasks()->SetPanelStatus(true);
	GameInstance->GetControllerSegmentation()->RegisterRewardedVideo();
	Profile().Save(true);
	// Another upload may be on its way.
	ASSERT_TRUE(WaitUntil([this] { return WriteJsonObjectText(GetSentProfile()).Contains(TEXT("Party")); }));

	ForgetEverything();
	StartGame();
	ASSERT_TRUE(WaitUntil([this] { return GameInstance->GetControllerDailyTasks() != nullptr; }));
	GameInstance->GetControllerDailyTasks()->Update(false);
	ASSERT_TRUE(WaitForProfile());
	EXPECT_TEXT(GetKept(), TEXT("Rocco Party 1 1"));
	// Whoever saves next doesn't bring the old one back.
	GameInstance->GetControllerStarChampionshipBoxerClass()->BuildStateJson(false);
	GameInstance->GetControllerLiveOps()->OnConfigUpdated();
	GameInstance->TellProfileReplaced();
	EXPECT_TEXT(GetKept(), TEXT("Rocco Party 1 1"));
}

TEST_F(ServerInGame, WhatAPlayerOnlyTriesOnStaysWithHim)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	const auto CountUploads = [this] { return Server.CountRequests(EServerRequest::SendPackage); };
	ASSERT_TRUE(WaitUntil([&] { return CountUploads() > 0; }));
	Profile().Save(true);
	Profile().BlockSaving();
	const int32 Before = CountUploads();
	Game.Tick(60.0f, 0.5f);
	// The line keeps the order: whatever was sent before this question has arrived with it.
	UPG2ControllerProfileInfo& Pages = *GameInstance->GetControllerProfileInfo();
	Pages.RequestProfile(1001);
	ASSERT_TRUE(WaitUntil([&Pages] { return Pages.FindCachedProfile(1001) != nullptr; }));
	EXPECT_EQ(CountUploads(), Before);
	Profile().UnblockSaving();
	EXPECT_TRUE(WaitWithoutPauses([&] { return CountUploads() > Before; }));
}

TEST_F(ServerInGame, ProfilePagesShowWhoWasAskedForLast)
{
	constexpr int32 Rival = 1001;
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	ASSERT_TRUE(WaitUntil([this] { return GameInstance->GetProfilesManager()->IsUploaded(); }));
	UPG2ControllerProfileInfo& Pages = *GameInstance->GetControllerProfileInfo();
	Pages.RequestProfile(Rival);
	Pages.RequestProfile(Profile().GetAccountId());
	ASSERT_TRUE(WaitUntil([&] { return Pages.FindCachedProfile(Rival) != nullptr; }));
	EXPECT_TRUE(Pages.IsOwnProfile());
	Pages.RequestProfile(Rival);
	EXPECT_TRUE(WaitUntil([&] { return Pages.GetShownAccountId() == Rival; }));
}

TEST_F(ServerInGame, OnlyTheServerGivesCoinsAway)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	FString Gifts;
	Controller().GetMessagesManager()->GetGiftsMessages()->OnGift.AddLambda(
		[&](int64, int32 Sender, int32, const FString& Text) { Gifts.Appendf(TEXT("%d %s;"), Sender, *Text); });
	const auto OnCoins = [&](const char* Sender, const char* Type, const char* Body)
	{
		Server.Push(EServerPush::GetMessagesListener,
			std::string("{\"md\":false,") + Sender + "\"mt\":\"" + Type + "\",\"mb\":" + Body + "}");
	};
	int32 Given = 0;
	Controller().GetMessagesManager()->GetProfileUpdateMessages()->OnCommand.AddLambda(
		[&](const FString&, const FJsonObject&) { ++Given; });
	const char* const Gold = "{\"op\":\"add-gold\",\"prms\":{\"v\":70}}";
	OnCoins("\"sid\":9,", "control:profile-update", Gold);
	OnCoins("\"sid\":9,", "", "{\"t\":9,\"v\":{\"op\":\"add-gold\",\"prms\":{\"v\":70}}}");
	OnCoins("\"sid\":9,", "", "{\"t\":1,\"v\":{\"t\":1,\"s\":\"Coins 5\"}}");
	ASSERT_TRUE(WaitUntil([&] { return !Gifts.IsEmpty(); }));
	EXPECT_TEXT(Gifts, TEXT("9 Coins 5;"));
	EXPECT_EQ(Given, 0);
	OnCoins("", "control:profile-update", Gold);
	EXPECT_TRUE(WaitUntil([&] { return Given == 1; }));
}

TEST_F(ServerInGame, ScoresWaitForTheServer)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	UPG2LeaderboardsManager& Boards = *Controller().GetLeaderboardsManager();
	ASSERT_TRUE(WaitUntil([&] { return Boards.IsReady(); }));
	Server.Answer(EServerRequest::SendScores, "", 0);
	Boards.GetTotalLeaderboard()->AddScore(700);
	ASSERT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::SendScores) == 1; }));

	// The game ends before the server has answered.
	StartGame();
	Server.Answer(EServerRequest::SendScores, "[{\"b\":5,\"v\":700,\"ts\":1700000001}]");
	ASSERT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::SendScores) == 2; }));
	EXPECT_NE(Server.GetBody(EServerRequest::SendScores).find("{\"b\":5,\"c\":700}"), std::string::npos);
	UPG2LeaderboardMiniGame& Total = *Controller().GetLeaderboardsManager()->GetTotalLeaderboard();
	EXPECT_TRUE(WaitUntil([&] { return Total.GetOwnEntry().Score == 700; }));

	Server.Answer(EServerRequest::GetScores,
		"{\"plrs\":[{\"aid\":9,\"an\":\"Rocco\",\"ad\":\"{\\\"l\\\":12}\"}],\"resp\":[{\"id\":0,\"brds\":[{\"bid\":5,"
		"\"plrs\":[{\"aid\":9,\"p\":3,\"s\":650},{\"aid\":5,\"p\":4,\"s\":600}]}]}]}");
	FLeaderboardEntries Entries;
	Total.RequestTop(TEXT("t"), 10,
		FOnLeaderboardLoaded::CreateLambda(
			[&](const FString&, const FLeaderboardEntries& All, bool) { Entries = All; }));
	ASSERT_TRUE(WaitUntil([&] { return !Entries.IsEmpty(); }));
	EXPECT_EQ(Entries[0]->AccountId, FTestGameServer::AccountId) << "The latest score counts at once.";
	EXPECT_EQ(Entries[0]->Position, 3);
	EXPECT_TEXT(Entries[1]->Player->Name, TEXT("Rocco"));
	EXPECT_EQ(Controller().GetCustomDataManager()->GetLevel(Entries[1]->Player->AppData), 12);

	// Among two friends the player is the second, which doesn't change his place in the world.
	Server.Answer(EServerRequest::GetScores,
		"{\"plrs\":[{\"aid\":9,\"an\":\"Rocco\"}],\"resp\":[{\"id\":10,\"brds\":[{\"bid\":5,"
		"\"plrs\":[{\"aid\":5,\"p\":1,\"s\":600},{\"aid\":9,\"p\":0,\"s\":650}]}]}]}");
	Total.RequestFriends(TEXT("f"), FOnLeaderboardLoaded());
	ASSERT_TRUE(WaitUntil([&] { return Total.GetFriends().Num() == 2; }));
	EXPECT_EQ(Total.GetFriends()[0]->AccountId, 9);
	EXPECT_EQ(Total.GetFriends()[1]->Score, 600);
	EXPECT_EQ(Total.GetPlayerPosition(), 3);
}

TEST_F(ServerInGame, TheGymHasRankings)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	UPG2LeaderboardsManager& Boards = *Controller().GetLeaderboardsManager();
	ASSERT_TRUE(WaitUntil([&] { return Boards.IsReady(); }));
	Profile().SetTrainingTutorialDone(0, true);
	GameInstance->GetMenuManager()->OpenMinigame(EMinigameType::MT_HeavyBag, false);
	Game.Tick(1.5f, 0.1f);
	APG2MinigameTraining* Bag = APG2MinigameTraining::Find(Game.GetWorld());
	ASSERT_TRUE(Bag);
	Bag->SetAutoInput(true);
	Bag->StartMinigame();
	Game.Tick(8.0f, 0.05f);

	const int32 Score = Bag->GetScore();
	ASSERT_GT(Score, 0);
	Server.Answer(EServerRequest::SendScores, "[{\"b\":5,\"v\":" + std::to_string(Score) + ",\"ts\":1700000001}]");
	Bag->ExitMinigame();
	for (const UPG2LeaderboardMiniGame* Board : {Boards.GetHeavyBagLeaderboard(), Boards.GetTotalLeaderboard()})
		EXPECT_TRUE(WaitUntil([&] { return Board->GetOwnEntry().Score == Score; }));
	EXPECT_EQ(Boards.GetSpeedBagLeaderboard()->GetOwnEntry().Score, 0);
	EXPECT_NE(Server.GetBody(EServerRequest::SendScores).find(std::to_string(Score)), std::string::npos);
}

TEST_F(ServerInGame, StandingsKnowWhatHasJustBeenWon)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	ASSERT_TRUE(WaitUntil([] { return IPG2TournamentService::Get() != nullptr; }));
	Server.Answer(EServerRequest::SendScores, "[{\"b\":9,\"v\":300,\"ts\":1700000005}]");
	IPG2TournamentService::Get()->AddScore(9, 200);
	const UPG2Leaderboard& Board = *Controller().GetLeaderboardsManager()->GetLeaderboard(9);
	ASSERT_TRUE(WaitUntil([&] { return Board.GetOwnEntry().Score == 300; }));

	Server.Answer(EServerRequest::GetScores,
		"{\"plrs\":[],\"resp\":[{\"id\":0,\"brds\":[{\"bid\":9,\"plrs\":[{\"aid\":8,\"p\":0,\"s\":250,\"ts\":"
		"1700000002},"
		"{\"aid\":5,\"p\":1,\"s\":100,\"ts\":1700000001}]}]}]}");
	TArray<FPG2Standing> Standings;
	IPG2TournamentService::Get()->RequestStandings(TEXT("Test"), FPG2StandingsQuery::Top(9, 10),
		[&](bool, const TArray<FPG2Standing>& Found) { Standings = Found; });
	ASSERT_TRUE(WaitUntil([&] { return Standings.Num() == 2; }));
	EXPECT_EQ(Standings[0].AccountId, FTestGameServer::AccountId);
	EXPECT_EQ(Standings[0].Score, 300);
}

TEST_F(ServerInGame, TheTournamentsOfTheNextThreeDaysAreAnnounced)
{
	constexpr int64 Now = 1700000000, Day = 24 * 3600;
	const auto CountReminders = []
	{
		const auto IsStart = [](const FPushNotificationIOS::FScheduled& Reminder)
		{ return Reminder.Data.UserInfo.FindRef(TEXT("Type")) == TEXT("PushTournamentStart"); };
		return FPushNotificationIOS::Get().GetScheduled().FilterByPredicate(IsStart).Num();
	};
	// At night, reminders stay out.
	FClock::SetUtc(FDateTime(2026, 5, 1, 12));
	FClock::SetUtcOffset(FTimespan());
	for (const int64 PerSecond : {1, 1000})
	{
		GConfig->SetString(TEXT("ServerConnection"), TEXT("TimestampsInMiliseconds"),
			PerSecond == 1 ? TEXT("False") : TEXT("True"), GGameIni);
		Server.Time = Now * PerSecond;
		Server.Announce(7, 4711,
			R"({"tid":7,"n":"Weekly","tcfg":{"resid":"Tournament_Open"},"st":)"
				+ std::to_string((Now + 2 * Day) * PerSecond) + ",\"et\":" + std::to_string((Now + 4 * Day) * PerSecond)
				+ "}");
		StartGame();
		EXPECT_TRUE(WaitUntil([&] { return CountReminders() == 1; })) << PerSecond << " a second";
		FPushNotificationIOS::Get().CancelLocalNotification(TEXT("Type"), TEXT("PushTournamentStart"));
	}
	GConfig->SetString(TEXT("ServerConnection"), TEXT("TimestampsInMiliseconds"), TEXT("False"), GGameIni);
	FClock::Restart();
}

TEST_F(ServerInGame, FriendsComeWithTheCheckIn)
{
	Server.Answer(EServerRequest::CheckIn, "{\"aid\":5,\"frds\":[{\"aid\":9,\"an\":\"Rocco\"},{\"aid\":10}]}");
	StartGame();
	FString Told;
	ASSERT_TRUE(WaitUntil([this] { return GameInstance->GetControllerAnalytics() != nullptr; }));
	GameInstance->GetControllerAnalytics()->OnDesignEvent.AddLambda(
		[&](const FString& Name, const FPG2EventParameters& Parameters)
		{
			if (Name == TEXT("[Social] How many friends"))
				Told = Parameters.Texts.FindRef(TEXT("Friends That Played plus FB"));
		});
	ASSERT_TRUE(WaitForProfile());
	UPG2FriendsManager& Friends = *Controller().GetFriendsManager();
	EXPECT_TRUE(WaitUntil([&] { return Friends.GetFriendsCount() == 2; }));
	EXPECT_TRUE(WaitUntil([&] { return Told == TEXT("2"); }));
	EXPECT_FALSE(Friends.GetFriendsInviting()->InviteFriend(9));
	EXPECT_TRUE(Friends.GetFriendsInviting()->InviteFriend(11));
	EXPECT_FALSE(Friends.GetFriendsInviting()->InviteFriend(11));
	EXPECT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::SendMessage) == 1; }));
	EXPECT_NE(
		Server.GetBody(EServerRequest::SendMessage).find("{\"msgs\":[{\"rid\":11,\"mt\":\"EMPTY\",\"mb\":{\"t\":"),
		std::string::npos)
		<< Server.GetBody(EServerRequest::SendMessage);

	Server.Push(EServerPush::FriendBecameOnline, "{\"aid\":9}");
	EXPECT_TRUE(WaitUntil([&] { return Friends.FindFriend(9)->bOnline; }));
	Friends.RemoveFriend(9);
	EXPECT_TRUE(WaitUntil([&] { return !Friends.IsFriend(9); }));
	EXPECT_NE(Server.GetBody(EServerRequest::RemoveFriends).find("[9]"), std::string::npos);
}

TEST_F(ServerInGame, TheServerHearsHowStrongThePlayerIs)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Controller().GetGhostManager()->UpdateGhostParams();
	EXPECT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::UpdateGhostParams) == 1; }));
	EXPECT_EQ(Server.GetBody(EServerRequest::UpdateGhostParams),
		"{\"prms\":{\"EloPoints\":0,\"FightsNumber\":0,\"Level\":1,\"StatsSum\":264}}");
}

TEST_F(ServerInGame, TimePassesWithoutTheServer)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Controller().Stop();
	FClock::Stop(FClock::GetUtc());
	Game.Tick(0.02f);
	const int64 Before = Controller().GetServerTimestamp();
	FClock::Advance(FTimespan::FromSeconds(25));
	Game.Tick(0.02f);
	EXPECT_EQ(Controller().GetServerTimestamp(), Before + 25);

	// A guess isn't kept.
	Controller().GetConnection()->LoseServerTime();
	Profile().SetWinStreak(3);
	EXPECT_EQ(Profile().GetWinStreakChangeTime(), 0);
	FClock::Restart();
}

TEST_F(ServerInGame, WhatHappensWhileTheLineIsBrokenIsToldLater)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Server.SetAway(true);
	ASSERT_TRUE(WaitUntil([this] { return !Controller().GetConnection()->GetSocket().IsConnected(); }));
	Profile().GetCurrentFighter()->SetName(TEXT("Rocco II"));
	Profile().Save();
	Server.SetAway(false);
	// A server that has forgotten the player meanwhile hears it when he checks in.
	const auto Hears = [this](EServerRequest Request)
	{ return Server.GetBody(Request).find("Rocco II") != std::string::npos; };
	EXPECT_TRUE(WaitWithoutPauses([&] { return Hears(EServerRequest::SetName) || Hears(EServerRequest::CheckIn); }));
}

TEST_F(ServerInGame, FriendsHearWhatHeDoesAlsoWhenTheLineBreaksMeanwhile)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	ASSERT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::SetState) == 1; }));
	Server.Answer(EServerRequest::SetState, "", 0);
	Controller().GetStateManager()->SetState(TEXT("InFight"));
	ASSERT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::SetState) == 2; }));
	Server.Cut();
	EXPECT_TRUE(WaitWithoutPauses([this] { return Server.CountRequests(EServerRequest::SetState) == 3; }));
	EXPECT_EQ(Server.CountRequests(EServerRequest::CheckIn), 1);
}

TEST_F(ServerInGame, NobodyIsChallengedLongAfterwards)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Server.SetAway(true);
	ASSERT_TRUE(WaitUntil([this] { return !Controller().GetConnection()->GetSocket().IsConnected(); }));
	const UPG2MessagesManager& Messages = *Controller().GetMessagesManager();
	Messages.GetFightInvitationMessages()->SendInvitation(1004, nullptr);
	Messages.GetGiftsMessages()->SendGift(1004, 0, TEXT("Coins 5"));
	const FDateTime Later = FClock::GetUtc() + FTimespan::FromSeconds(60);
	ASSERT_TRUE(WaitWithoutPauses([Later] { return FClock::GetUtc() > Later; }));
	Server.SetAway(false);
	EXPECT_TRUE(WaitWithoutPauses(
		[this] { return Server.GetBody(EServerRequest::SendMessage).find("Coins 5") != std::string::npos; }));
	EXPECT_EQ(Server.CountRequests(EServerRequest::SendMessage), 1);
}

TEST_F(ServerInGame, WhoseNameIsRefusedIsLetInAllTheSame)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	FClock::Stop(FClock::GetUtc());
	const auto WaitInSteps = [this](double Seconds, TFunctionRef<bool()> IsDone)
	{
		return WaitUntil(
			[&]
			{
				FClock::Advance(FTimespan::FromSeconds(Seconds));
				return IsDone();
			});
	};
	Server.Answer(EServerRequest::SetName, "{}", 400);
	Profile().GetCurrentFighter()->SetName(TEXT("Rocco II"));
	Profile().Save();
	// By then the game pauses for a minute between two attempts.
	const FDateTime Later = FClock::GetUtc() + FTimespan::FromSeconds(90);
	EXPECT_TRUE(WaitInSteps(0.1, [Later] { return FClock::GetUtc() > Later; }));
	EXPECT_GT(Server.CountRequests(EServerRequest::SetName), 5);

	Controller().Stop();
	EXPECT_FALSE(Controller().IsCheckedIn());
	Controller().Start();
	const FDateTime Back = FClock::GetUtc();
	EXPECT_TRUE(WaitInSteps(0.01, [this] { return Controller().IsCheckedIn(); }));
	EXPECT_LT((FClock::GetUtc() - Back).GetTotalSeconds(), 20.0);
	FClock::Restart();
}

TEST_F(ServerInGame, WhoIsAddedAgainIsAskedAgain)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	UPG2PlayerProfile* Friend = UPG2PlayerProfile::CreateFromData(Profile().SerializeToJson());
	Friend->SetAccountId(1004);
	for (int32 Times = 1; Times <= 2; ++Times)
	{
		GameInstance->GetFriendsController()->AddFriend(Friend, TEXT("t"));
		EXPECT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::SendMessage) == Times; }));
		GameInstance->GetFriendsController()->RemoveFriend(Friend);
	}
}

TEST_F(ServerInGame, TheServerHearsOfAFriendAlsoInTheNextGame)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Server.SetAway(true);
	ASSERT_TRUE(WaitUntil([this] { return !Controller().GetConnection()->GetSocket().IsConnected(); }));
	GameInstance->GetFriendsController()->AcceptFriend(1004);
	Server.SetAway(false);
	StartGame();
	EXPECT_TRUE(
		WaitUntil([this] { return Server.GetBody(EServerRequest::AddFriends).find("1004") != std::string::npos; }));
}

TEST_F(ServerInGame, TheBestTimeOfANightIsSentOnceTheServerIsBack)
{
	constexpr int32 Seconds = 16;
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	ASSERT_TRUE(WaitUntil([this] { return GameInstance->GetControllerBoxingNight() != nullptr; }));
	const int32 Board = GameInstance->GetControllerBoxingNight()->GetLeaderboardId(0);
	Server.SetAway(true);
	ASSERT_TRUE(WaitUntil([this] { return !Controller().GetConnection()->GetSocket().IsConnected(); }));
	Profile().SetBoxingNightCounter(0, Seconds);
	Profile().GetNamedRecord(TEXT("BoxingNightTimes")).SetInt(TEXT("0"), 1);
	Server.SetAway(false);
	EXPECT_TRUE(WaitWithoutPauses([&] { return Server.GetScore(Board) == Seconds; }));
}
