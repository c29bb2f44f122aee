#include "Online/ScriptedAccounts.h"
#include "Online/ScriptedGameCenter.h"
#include "Online/SocialNetwork.h"
#include "Server/PG2ServerAccount.h"
#include "Server/ServerGameFixture.h"
#include "ServerData/PG2FriendsManager.h"
#include "ServerData/PG2MessagesManager.h"
#include "Social/PG2ControllerAvatars.h"
#include "Social/PG2ControllerFriends.h"
#include "Support/TestSocialNetwork.h"
#include "UI/Canvas/Texture2D.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2Image.h"

namespace
{
using enum ESocialServiceState;
constexpr uint8 Facebook = static_cast<uint8>(ESocialServiceType::SST_Facebook);
constexpr uint8 GameCenter = static_cast<uint8>(ESocialServiceType::SST_GameCenter);
constexpr uint8 Device = static_cast<uint8>(ESocialServiceType::SST_Device);

class SocialServices : public FServerGameFixture
{
protected:
	virtual void TearDown() override
	{
		ScriptedAccounts::SetAnswer(EScriptedAnswer::Agree);
		ScriptedAccounts::Open(TEXT("IOS"), FString());
	}
	bool WaitForBody(EServerRequest Request, const char* Text)
	{
		return WaitUntil([=, this] { return Server.GetBody(Request).find(Text) != std::string::npos; });
	}
	void Receive(int32 SenderId, const std::string& Kind, const std::string& Content)
	{
		Server.Push(EServerPush::GetMessagesListener,
			"{\"md\":false,\"mt\":\"\",\"sid\":" + std::to_string(SenderId) + ",\"t\":1767601001,\"mb\":{\"t\":" + Kind
				+ ",\"v\":" + Content + "}}");
	}
	UPG2FriendsManager& Friends() { return *Controller().GetFriendsManager(); }
};
}

TEST_F(SocialServices, LogThePlayerInAndTellTheServer)
{
	FTestSocialNetwork Web;
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	EXPECT_TRUE(Controller().IsLoggedIn(Device));
	EXPECT_TEXT(Controller().GetUserId(Device), TEXT("5"));

	ScriptedAccounts::SetAnswer(EScriptedAnswer::Fail);
	const int32 Gems = Profile().GetGems();
	Controller().LogIn(Facebook);
	ASSERT_TRUE(WaitUntil([this] { return Controller().GetSocialServiceState(Facebook) != ESSS_LoggingIn; }));
	EXPECT_EQ(Controller().GetSocialServiceState(Facebook), ESSS_LoginFailedServiceError);
	EXPECT_EQ(Profile().GetGems(), Gems);

	ScriptedAccounts::SetAnswer(EScriptedAnswer::Agree);
	ASSERT_TRUE(WaitUntil([this] { return !Controller().IsBusy(); }));
	Controller().LogIn(Facebook);
	EXPECT_TRUE(Controller().IsBusy());
	ASSERT_TRUE(WaitUntil([this] { return Controller().IsLoggedIn(Facebook); }));
	EXPECT_TEXT(Controller().GetUserName(), TEXT("Rocky B."));
	EXPECT_EQ(Profile().GetGems(), Gems + 30);
	// Who plays as well is a friend from now on.
	EXPECT_TRUE(WaitForBody(EServerRequest::AddFriends, "701"));
	// Others find his picture.
	ASSERT_TRUE(WaitUntil([this] { return !Controller().IsBusy(); }));
	EXPECT_FALSE(Profile().GetBasicInfo().SocialId.IsEmpty());
	EXPECT_TEXT(Profile().GetBasicInfo().SocialId, Controller().GetUserId(Facebook));

	int32 Invited = 0;
	const auto OnRead = [&](const TArray<FOnlineUser>& Found, bool)
	{
		TArray<FString> Ids;
		for (int32 Index = 0; Index < 50; ++Index)
			Ids.Add(Found[Index].Id);
		Friends().InviteFriends(ESocialServiceType::SST_Facebook, Ids,
			FOnSocialInvites::CreateLambda([&](bool bSuccess) { Invited = bSuccess ? 50 : -1; }));
	};
	EXPECT_TRUE(
		Friends().GetInvitableFriends(ESocialServiceType::SST_Facebook, FOnSocialFriends::CreateLambda(OnRead)));
	bool bToldNone = false;
	const auto OnAskedAgain = [&](const TArray<FOnlineUser>& Found, bool bSuccess)
	{ bToldNone = bSuccess && Found.IsEmpty(); };
	EXPECT_TRUE(
		Friends().GetInvitableFriends(ESocialServiceType::SST_Facebook, FOnSocialFriends::CreateLambda(OnAskedAgain)));
	EXPECT_TRUE(WaitUntil([&] { return Invited != 0; }));
	EXPECT_EQ(Invited, 50);
	EXPECT_TRUE(bToldNone);

	Web.TakeRequests();
	Controller().LogOut(Facebook);
	// The bar at the top shows him anew at once.
	GameInstance->GetControllerAvatars()->RequestAvatar(Profile());
	EXPECT_TRUE(WaitUntil([this] { return Controller().GetSocialServiceState(Facebook) == ESSS_NotLoggedIn; }));
	EXPECT_TRUE(WaitUntil([this] { return !Controller().IsBusy(); }));
	EXPECT_FALSE(Web.TakeRequests().Contains(TEXT("picture")));
	EXPECT_TEXT(Profile().GetBasicInfo().SocialId, TEXT(""));
	Controller().LogIn(Facebook);
	ASSERT_TRUE(WaitUntil([this] { return Controller().IsLoggedIn(Facebook); }));
	EXPECT_EQ(Profile().GetGems(), Gems + 30);
}

TEST_F(SocialServices, WhoLogsOutAtOnceBringsNoFriends)
{
	FTestSocialNetwork Web;
	Web.bSlow = true;
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Controller().LogIn(Facebook);
	ASSERT_TRUE(WaitUntil([this] { return Controller().IsLoggedIn(Facebook); }));
	Controller().LogOut(Facebook);
	EXPECT_TRUE(WaitUntil([this] { return Controller().GetSocialServiceState(Facebook) == ESSS_NotLoggedIn; }));
	Web.bSlow = false;
	FString Requests;
	EXPECT_TRUE(WaitUntil([&] { return (Requests += Web.TakeRequests()).Contains(TEXT("me/friends")); }));
	int32 Frames = 0;
	WaitUntil([&Frames] { return ++Frames > 100; });
	EXPECT_EQ(Server.GetBody(EServerRequest::AddFriends).find("701"), std::string::npos);
}

TEST_F(SocialServices, ARefusedLoginAtTheStartKeepsNobodyOut)
{
	const FTestSocialNetwork Web;
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Controller().LogIn(Facebook);
	ASSERT_TRUE(WaitUntil([this] { return Controller().IsLoggedIn(Facebook); }));
	for (const EScriptedAnswer Refusal : {EScriptedAnswer::Cancel, EScriptedAnswer::Fail})
	{
		// The network has forgotten him, but the game hasn't.
		ISocialNetwork::Get()->LogOut();
		ScriptedAccounts::SetAnswer(Refusal);
		StartGame();
		int32 Tries = 0;
		ASSERT_TRUE(WaitUntil([this] { return GameInstance->GetControllerServer() != nullptr; }));
		Controller().OnSocialServiceStateChanged.AddLambda(
			[&Tries](ESocialServiceType, ESocialServiceState State) { Tries += State == ESSS_LoggingIn; });
		EXPECT_TRUE(WaitUntil(
			[this] { return GameInstance->GetControllerGameLaunch()->GetState() == ELaunchState::LS_AboutToFinish; }));
		EXPECT_EQ(Tries, 1);
		EXPECT_EQ(Controller().GetSocialServiceState(Facebook), ESSS_LoginFailedServiceError);
		EXPECT_TRUE(GameInstance->GetProfilesManager()->IsSynchronized());
	}
}

TEST_F(SocialServices, WhoBeginsOfflineIsLoggedInOnceHeIsOnline)
{
	const FTestSocialNetwork Web;
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Controller().LogIn(Facebook);
	ASSERT_TRUE(WaitUntil([this] { return Controller().IsLoggedIn(Facebook); }));

	StartGame();
	GameInstance->StartOfflineMode();
	const UPG2ControllerGameLaunch& Launch = *GameInstance->GetControllerGameLaunch();
	const auto IsReady = [&Launch] { return Launch.GetState() == ELaunchState::LS_AboutToFinish; };
	ASSERT_TRUE(WaitUntil(IsReady));
	GameInstance->EndOfflineMode();
	GameInstance->GetControllerGameLaunch()->StartSequence();
	ASSERT_TRUE(WaitUntil(IsReady));
	EXPECT_TRUE(Controller().IsLoggedIn(Facebook));
	EXPECT_TRUE(GameInstance->GetProfilesManager()->IsSynchronized());
}

TEST_F(SocialServices, ShowWhatThePlayerHasReached)
{
	ScriptedAccounts::Open(TEXT("IOS"), TEXT("Rocky"));
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Controller().AutoLogin();
	ASSERT_TRUE(WaitUntil([this] { return Controller().IsLoggedIn(GameCenter); }));
	EXPECT_TRUE(Controller().WriteLeaderboardInteger(GameCenter, TEXT("OnlineFights"), 1200));
	EXPECT_TRUE(Controller().UnlockAchievement(GameCenter, TEXT("FirstWin"), 100.0f));
	const auto& Service = *static_cast<FScriptedGameCenter*>(IOnlineSubsystem::Get(TEXT("IOS")));
	EXPECT_TRUE(WaitUntil([&] { return Service.Achievements.Contains(TEXT("FirstWin")); }));
	EXPECT_EQ(Service.Scores.FindRef(TEXT("OnlineFights")), 1200);
}

TEST_F(SocialServices, PlayersBecomeFriends)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Receive(8, "7", "{\"n\":\"<b>Ann\",\"i\":8}");
	// Nobody asks in another's name.
	Receive(9, "7", "{\"n\":\"Bob\",\"i\":10}");
	Receive(11, "7", "{\"n\":\"Cid\",\"i\":11}");
	ASSERT_TRUE(WaitUntil([this] { return Friends().GetFriendsInviting()->GetInvitations().Num() == 2; }));

	// The player answers in the next game.
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	UPG2FriendsInviting& Inviting = *Friends().GetFriendsInviting();
	ASSERT_EQ(Inviting.GetInvitations().Num(), 2);
	EXPECT_EQ(Inviting.GetInvitations()[0].AccountId, 8);
	EXPECT_FALSE(Inviting.GetInvitations()[0].Name.Contains(TEXT("<")));
	Inviting.DeclineInvitation(11);

	Server.Answer(EServerRequest::AddFriends, "{\"frds\":[{\"aid\":8,\"an\":\"Ann\"}]}");
	GameInstance->GetFriendsController()->AcceptFriend(8);
	EXPECT_TRUE(Inviting.GetInvitations().IsEmpty());
	EXPECT_TRUE(WaitForBody(EServerRequest::AddFriends, "8"));
	EXPECT_TRUE(WaitForBody(EServerRequest::SendMessage, "\"t\":2"));
	EXPECT_TRUE(WaitUntil([&] { return GameInstance->GetFriendsController()->IsFriend(8); }));
}

TEST_F(SocialServices, WhoIsRemovedBeforeTheServerHasAnsweredIsNoFriend)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	ASSERT_TRUE(WaitUntil([this] { return Friends().IsReady(); }));
	Server.Answer(EServerRequest::AddFriends, "{\"frds\":[{\"aid\":8,\"an\":\"Ann\"}]}");
	Friends().AddFriend(8);
	ASSERT_TRUE(WaitUntil([this] { return !Friends().IsReady(); }));
	Friends().RemoveFriend(8);
	EXPECT_TRUE(WaitForBody(EServerRequest::RemoveFriends, "8"));
	EXPECT_TRUE(WaitUntil([this] { return Friends().IsReady() && !Friends().IsFriend(8); }));
}

TEST_F(SocialServices, WhoGivesTenGiftsGetsSomethingHimself)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	UPG2ControllerFriends& Controller = *GameInstance->GetFriendsController();
	UPG2PlayerProfile* Ann = UPG2PlayerProfile::CreateFromData(Profile().SerializeToJson());
	Ann->SetAccountId(8);
	Controller.RotateGifts();
	const int32 Coins = Profile().GetCoins();
	for (int32 Given = 0; Given < 10; ++Given)
	{
		Controller.ClaimGiverReward();
		EXPECT_TRUE(Controller.SendGift(Ann, 0, TEXT("t")));
	}
	EXPECT_EQ(Profile().GetCoins(), Coins);
	Controller.ClaimGiverReward();
	Controller.ClaimGiverReward();
	EXPECT_EQ(Profile().GetCoins(), Coins + 500);
	EXPECT_TEXT(Controller.GetGiverReward(), TEXT("HardCurrency 100"));
}

TEST_F(SocialServices, PlayersSeeEachOther)
{
	const FTestSocialNetwork Web;
	Server.Answer(EServerRequest::CheckIn,
		"{\"aid\":5,\"frds\":[{\"aid\":8,\"an\":\"Ann\",\"acts\":[{\"nt\":1,\"nid\":\"701\"}]},{\"aid\":9,\"an\":"
		"\"Bob\"}]}");
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	UPG2ControllerAvatars& Avatars = *GameInstance->GetControllerAvatars();
	TArray<int32> Seen;
	Avatars.OnAvatarReceived.AddLambda([&Seen](int32 AccountId, UTexture2D*) { Seen.Add(AccountId); });
	Avatars.RequestAvatar(9);
	Avatars.RequestAvatar(8);
	EXPECT_TRUE(WaitUntil([&] { return !Seen.IsEmpty(); }));
	EXPECT_EQ(Seen, TArray<int32>({8}));

	// A stranger's profile says where his picture is.
	UPG2PlayerProfile* Stranger = UPG2PlayerProfile::CreateFromData(Profile().SerializeToJson());
	Stranger->SetAccountId(12);
	Stranger->GetBasicInfo().SocialId = TEXT("702");
	Avatars.RequestAvatar(*Stranger);
	// Somebody else wants the same one.
	bool bArrived = false;
	Avatars.RequestPicture(FString(), TEXT("702"), FPG2OnPicture::CreateLambda([&](UTexture2D*) { bArrived = true; }));
	EXPECT_FALSE(bArrived);
	EXPECT_TRUE(WaitUntil([&] { return Seen.Contains(12) && bArrived; }));

	// Who has chosen one of the game's pictures keeps it when his own one arrives elsewhere.
	UPG2ControlPlayerAvatarWidget* Widgets[2];
	for (UPG2ControlPlayerAvatarWidget*& Widget : Widgets)
	{
		Widget = CreateWidget<UPG2ControlPlayerAvatarWidget>(GameInstance);
		Widget->Initialize();
		Widget->SetPlayer(8, FString());
	}
	const auto GetPicture = [&Widgets](int32 Index) { return Widgets[Index]->AvatarImage->Brush.ResourceObject; };
	const UObject* const Own = GetPicture(1);
	Widgets[0]->SetPlayer(8, TEXT("IT_icon_avatar_basic"));
	const UObject* const Chosen = GetPicture(0);
	Widgets[1]->SetPlayer(8, FString());
	EXPECT_NE(GetPicture(1), Own);
	EXPECT_EQ(GetPicture(0), Chosen);
}

TEST_F(SocialServices, ChallengesWaitWhileALevelLoads)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	ASSERT_EQ(GameInstance->GetMenuHUD(), nullptr);
	GameInstance->GetFriendsController()->WelcomeFriend(8);
	for (const int32 SenderId : {8, 9})
		Controller().GetMessagesManager()->GetFightInvitationMessages()->OnInvitation.Broadcast(
			SenderId, TEXT("Ann"), FString());
	ASSERT_EQ(Friends().GetFightInvitations().Num(), 1);
	EXPECT_EQ(Friends().GetFightInvitations()[0].SenderId, 8);
}

TEST_F(SocialServices, ChallengesWaitForABusyPlayer)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	Friends().KeepFightInvitation({8, TEXT("Ann"), FString()});
	Friends().KeepFightInvitation({9, TEXT("Bob"), FString()});
	Friends().KeepFightInvitation({8, TEXT("Ann again"), FString()});
	ASSERT_EQ(Friends().GetFightInvitations().Num(), 2);
	EXPECT_TEXT(Friends().GetFightInvitations()[0].Name, TEXT("Bob"));
	Friends().DeclineFightInvitation(9);
	EXPECT_FALSE(Friends().IsBlocked(9));
	Friends().DeclineAllFightInvitations();
	EXPECT_TRUE(Friends().IsBlocked(8));
	EXPECT_TRUE(Friends().GetFightInvitations().IsEmpty());
}
