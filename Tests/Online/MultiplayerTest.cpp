#include "Career/FightMode.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "Online/OnlineSession.h"
#include "Online/OnlineSubsystem.h"
#include "Online/PG2BlockedFriendList.h"
#include "Online/PG2MultiplayerCache.h"
#include "Online/PG2MultiplayerManager.h"
#include "Online/PG2MultiplayerRatingSystem.h"
#include "Profile/PG2PlayerProfile.h"
#include "Support/GameFixture.h"

TEST(MultiplayerRating, FollowsLeaguesAndKeepsBeginnersSafe)
{
	constexpr struct
	{
		int32 Own;
		int32 Other;
		EFightResult Result;
		int32 Change;
	} Cases[] = {
		{1000, 1000, EFightResult::EFR_Win, 12},
		{501, 501, EFightResult::EFR_Win, 16},
		{502, 502, EFightResult::EFR_Win, 12},
		{1502, 1502, EFightResult::EFR_Win, 5},
		{1000, 1000, EFightResult::EFR_WinByKD, 16},
		{1000, 1000, EFightResult::EFR_Draw, 0},
		{1000, 1000, EFightResult::EFR_Lose, -7},
		// Against somebody much stronger, even that is a feat.
		{1000, 2000, EFightResult::EFR_LoseByKD, 4},
		{250, 250, EFightResult::EFR_Lose, 0},
		{350, 350, EFightResult::EFR_Lose, -9},
	};
	const UPG2MultiplayerRatingSystem* Ratings = NewObject<UPG2MultiplayerRatingSystem>();
	for (const auto& Case : Cases)
		EXPECT_EQ(Ratings->ComputeRatingChange(Case.Own, Case.Other, 0, Case.Result), Case.Change) << Case.Own;
	EXPECT_EQ(Ratings->GetAdjustedRating(500, 9), 500);
	EXPECT_EQ(Ratings->GetAdjustedRating(500, 12), 600);
	EXPECT_EQ(Ratings->GetAdjustedRating(50, -12), 0);
}

namespace
{
class FTestSession final : public IOnlineSubsystem, public IOnlineSession
{
public:
	bool bAccepts = true;
	FString ConnectText;
	virtual IOnlineSession* GetSessionInterface() override { return this; }
	virtual bool StartSession(const FName&) override { return bAccepts; }
	virtual bool DestroySession(const FName&) override { return bAccepts; }
	virtual FString GetResolvedConnectString(const FName&) const override { return ConnectText; }
};
}

TEST(Multiplayer, EveryAttemptEndsWithItsError)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
	GameInstance->GetControllerGameLaunch()->StartSequence();
	Game.Tick(3.0f, 0.1f);
	UPG2MultiplayerManager& Manager = *GameInstance->GetMultiplayerManager();
	FString Errors;
	Manager.OnMultiplayerErrorEvent.AddLambda(
		[&](EMultiplayerError Error) { Errors += UPG2MultiplayerManager::GetErrorName(Error) + TEXT(" "); });
	EXPECT_FALSE(Manager.StartSession());
	Manager.StartEloMatchmaking(500, 50, 50, 15, 2);
	const TSharedPtr<FTestSession> Kelp = MakeShared<FTestSession>();
	IOnlineSubsystem::Register(TEXT("Kelp"), Kelp);
	EXPECT_FALSE(Manager.HostSession());
	EXPECT_TRUE(Manager.DestroySession());
	Kelp->OnDestroySessionComplete.Broadcast(TEXT("pg2"), false);
	Kelp->bAccepts = false;
	EXPECT_FALSE(Manager.DestroySession());
	Kelp->OnDestroySessionComplete.Broadcast(TEXT("pg2"), false);
	IOnlineSubsystem::Register(TEXT("Kelp"), nullptr);
	EXPECT_TEXT(Errors,
		TEXT("Invalid_Online_Subsystem Multiplayer_Disabled Create_Host_Session_Failed Destroy_Session_Failed "));
	EXPECT_TEXT(UPG2MultiplayerManager::GetErrorName(static_cast<EMultiplayerError>(31)), TEXT("Undefined"));
}

TEST(Multiplayer, AnswersOfAProviderLeadOn)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
	GameInstance->GetControllerGameLaunch()->StartSequence();
	Game.Tick(3.0f, 0.1f);
	UPG2MultiplayerManager& Manager = *GameInstance->GetMultiplayerManager();
	const TSharedPtr<FTestSession> Kelp = MakeShared<FTestSession>();
	IOnlineSubsystem::Register(TEXT("Kelp"), Kelp);
	const TPair<const TCHAR*, int32> Others[] = {{TEXT("10.0.0.7 42"), 42}, {TEXT("5th"), 5}, {TEXT("nobody"), 0}};
	for (const auto& [Text, Number] : Others)
	{
		Kelp->ConnectText = Text;
		Manager.OnRecursiveMatchmakingComplete(TEXT("pg2"), true);
		EXPECT_FALSE(Manager.IsHost());
		EXPECT_EQ(Manager.OpponentNumber, Number);
	}
	Kelp->ConnectText = TEXT("HOST");
	Manager.OnRecursiveMatchmakingComplete(TEXT("pg2"), true);
	EXPECT_TRUE(Manager.IsHost());

	FString Errors;
	Manager.OnMultiplayerErrorEvent.AddLambda(
		[&](EMultiplayerError Error) { Errors += UPG2MultiplayerManager::GetErrorName(Error) + TEXT(" "); });
	Manager.OnMatchmakingComplete(TEXT("pg2"), false);
	Manager.OnHostSessionComplete(TEXT("pg2"), true);
	Manager.OnCreateSessionComplete(TEXT("pg2"), true);
	Manager.OnCreateSessionForInviteComplete(TEXT("pg2"), false);
	Manager.OnJoinSessionFromInviteComplete(TEXT("pg2"), false);
	bool bRoomReady = false;
	Manager.OnCreateRoomForInviteCompleteEvent.AddLambda([&](bool bSuccess) { bRoomReady = bSuccess; });
	Manager.OnCreateSessionForInviteComplete(TEXT("pg2"), true);
	EXPECT_FALSE(bRoomReady);
	Kelp->OnStartSessionComplete.Broadcast(TEXT("pg2"), true);
	EXPECT_TRUE(bRoomReady);
	IOnlineSubsystem::Register(TEXT("Kelp"), nullptr);
	EXPECT_TEXT(Errors, TEXT("Start_Matchmaking_Failed Join_Session_Error Create_Room_Failed Join_Room_Error "));
}

TEST(Multiplayer, RemembersAFightThatTheGameDidNotSurvive)
{
	const auto IsInProgress = []
	{
		UPG2MultiplayerCache* Cache = NewObject<UPG2MultiplayerCache>();
		Cache->Load();
		return Cache->IsFightInProgress() && Cache->OpponentRating == 700;
	};
	EXPECT_FALSE(IsInProgress());
	UPG2MultiplayerCache* Cache = NewObject<UPG2MultiplayerCache>();
	Cache->OpponentRating = 700;
	Cache->MarkFightStarted();
	EXPECT_TRUE(IsInProgress());
	Cache->MarkFightFinished();
	EXPECT_FALSE(IsInProgress());
}

/** Who has given a fight up has lost it already. */
TEST(Multiplayer, TheNextLaunchHearsOnceOfAFightThatWasCutOff)
{
	FGameFixture Game;
	const FString Level = Game.WriteLevel(TEXT("Quiet"), "{}");
	UPG2GameInstance* GameInstance = nullptr;
	const auto HearsOfFight = [&]
	{
		Game.Stop();
		GameInstance = Game.Start<UPG2GameInstance>(Level);
		GameInstance->InitControllers();
		return GameInstance->GetMultiplayerManager()->ConsumeNoticeFlag();
	};
	const auto BeginFight = [&]
	{
		const UPG2FighterProfile& Fighter = *GameInstance->GetPlayerProfile()->GetCurrentFighter();
		GameInstance->GetMultiplayerManager()->RememberFight(Fighter, Fighter);
	};
	EXPECT_FALSE(HearsOfFight());
	BeginFight();
	EXPECT_TRUE(HearsOfFight());
	EXPECT_FALSE(HearsOfFight());
	BeginFight();
	FFightMode::Of(ECareerEventType::CareerEventType_PVP).Rate(*GameInstance, EFightResult::EFR_Lose);
	EXPECT_FALSE(HearsOfFight());
}

TEST(BlockedFriends, StayBlockedUntilTheirTimeIsOver)
{
	EXPECT_FALSE(FPG2BlockedFriendList(1).IsBlocked(7));
	FPG2BlockedFriendList(1).Block(7, 100);
	FPG2BlockedFriendList(1).Block(8, 200);
	FPG2BlockedFriendList Later(1);
	Later.PurgeExpired(100);
	EXPECT_TRUE(Later.IsBlocked(7));
	Later.PurgeExpired(101);
	EXPECT_FALSE(Later.IsBlocked(7));
	Later.PurgeExpired(200);
	EXPECT_TRUE(Later.IsBlocked(8));
}
