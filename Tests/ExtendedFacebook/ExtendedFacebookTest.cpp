#include "ExtendedFacebook.h"

#include "Core/Async.h"
#include "OnlineAchievementsExtendedFacebook.h"
#include "OnlineFriendsExtendedFacebook.h"
#include "OnlineIdentityExtendedFacebook.h"
#include "OnlineLeaderboardsExtendedFacebook.h"
#include "OnlineSharingExtendedFacebook.h"
#include "OnlineSubsystemExtendedFacebook.h"
#include "OnlineUserExtendedFacebook.h"
#include "Online/ScriptedAccounts.h"
#include "Support/Test.h"
#include "Support/TestSocialNetwork.h"
#include "World/Ticker.h"

namespace
{
class ExtendedFacebookNetwork : public testing::Test
{
protected:
	FTestSocialNetwork Web;
	FOnlineSubsystemExtendedFacebook& Network = *FOnlineSubsystemExtendedFacebook::Get();
	/** "yes" or "no", and perhaps how many, of each answer. */
	FString Answers;

	virtual void SetUp() override
	{
		Network.GetIdentity().OnLoginComplete.AddLambda(
			[this](bool bSuccess, const FString& Id, const FString&) { Note(bSuccess, Id); });
		Network.GetIdentity().OnLogoutComplete.AddLambda([this](bool bSuccess) { Note(bSuccess); });
	}
	virtual void TearDown() override
	{
		// The device remembers who is logged in.
		if (ISocialNetwork* Kit = ISocialNetwork::Get())
			Kit->LogOut();
	}

	void Note(bool bSuccess, const FString& What = FString())
	{
		Answers += (bSuccess ? TEXT("yes") : TEXT("no")) + What;
	}
	static void PassFrame()
	{
		std::this_thread::sleep_for(std::chrono::milliseconds(1));
		FTicker::GetCoreTicker().Tick(0.01f);
		ProcessGameThreadTasks();
	}
	/** Lets frames pass until there is an answer. */
	FString Await()
	{
		for (int32 Frame = 0; Frame < 5000 && Answers.IsEmpty(); ++Frame)
			PassFrame();
		return std::exchange(Answers, FString());
	}
	FString LogIn()
	{
		Network.GetIdentity().Login({});
		return Await();
	}
	FString ReadFriends(const TCHAR* List)
	{
		Network.GetFriends().ReadFriendsList(List,
			FOnFriendsListRead::CreateLambda([=, this](bool bSuccess, const FString&)
				{ Note(bSuccess, FString::FromInt(Network.GetFriends().GetFriendsList(List).Num())); }));
		return Await();
	}
	FString Invite(int32 Count)
	{
		TArray<FString> Ids;
		for (int32 Id = 1; Id <= Count; ++Id)
			Ids.Add(FString::FromInt(Id));
		Network.GetFriends().SendInvite(Ids,
			FOnInviteSent::CreateLambda([this](bool bSuccess, const TArray<FString>& Invited, const FString& Error)
				{ Note(bSuccess, Error.IsEmpty() ? FString::FromInt(Invited.Num()) : Error); }));
		return Await();
	}
	FString Share()
	{
		ExtendedFacebook::ShareLink(TEXT("https://pugnar2.example"), [this](bool bShared) { Note(bShared); });
		return Await();
	}
	FString WriteScore(int32 Score)
	{
		Network.GetLeaderboards().WriteLeaderboards(TEXT("Any"), Score);
		Network.GetLeaderboards().FlushLeaderboards(
			TEXT("Any"), FOnLeaderboardFlushed::CreateLambda([this](bool bSuccess) { Note(bSuccess); }));
		return Await();
	}
	FString WriteAchievement()
	{
		Network.GetAchievements().WriteAchievements({{TEXT("First & Only"), 100.0f}},
			FOnAchievementsDone::CreateLambda([this](bool bSuccess) { Note(bSuccess); }));
		return Await();
	}
};
}

TEST_F(ExtendedFacebookNetwork, DoesWhatThePlayerWants)
{
	EXPECT_TEXT(LogIn(), TEXT("yesof-Rocky"));
	EXPECT_TEXT(Network.GetIdentity().GetPlayerNickname(), TEXT("Rocky B."));
	EXPECT_TEXT(ReadFriends(TEXT("Friends")), TEXT("yes1"));
	EXPECT_TEXT(ReadFriends(TEXT("Invitable")), TEXT("yes60"));
	EXPECT_TEXT(Invite(50), TEXT("yes50"));
	EXPECT_TEXT(Share(), TEXT("yes"));
	EXPECT_TEXT(Web.TakeRequests(), TEXT("GET me;GET me/friends;GET me/invitable_friends;"));

	EXPECT_TEXT(WriteScore(4200), TEXT("yes"));
	EXPECT_TRUE(Web.GetParameters().Contains(TEXT("score=4200")));
	EXPECT_TEXT(WriteAchievement(), TEXT("yes"));
	// What is written mustn't become a parameter of its own.
	EXPECT_FALSE(Web.GetParameters().Contains(TEXT("& ")));
	EXPECT_TEXT(Web.TakeRequests(), TEXT("POST me/scores;POST me/achievements;"));

	// The network still wants to tell his name when he has left again.
	Network.GetIdentity().Login({});
	Network.GetIdentity().Logout();
	EXPECT_TEXT(Await(), TEXT("no"));
	EXPECT_TEXT(Await(), TEXT("yes"));
	for (int32 Frame = 0; Frame < 200; ++Frame)
		PassFrame();
	EXPECT_TEXT(Answers, TEXT(""));
	const IOnlineIdentity& Identity = Network.GetIdentity();
	EXPECT_EQ(Identity.GetLoginStatus(), ELoginStatus::NotLoggedIn);
	// Whoever plays next on this device finds nothing of him.
	EXPECT_TEXT(Identity.GetUniquePlayerId() + Identity.GetPlayerNickname() + Identity.GetAuthToken(), TEXT(""));
	EXPECT_TEXT(FOnlineIdentityExtendedFacebook().GetAuthToken(), TEXT(""));
}

TEST_F(ExtendedFacebookNetwork, DoesNothingAgainstThePlayersWill)
{
	EXPECT_TEXT(ReadFriends(TEXT("Friends")), TEXT("no0"));
	EXPECT_TEXT(Invite(2), TEXT("nonot logged in."));
	for (const EScriptedAnswer Refusal : {EScriptedAnswer::Cancel, EScriptedAnswer::Fail})
	{
		ScriptedAccounts::SetAnswer(Refusal);
		EXPECT_TEXT(LogIn(), TEXT("no"));
		EXPECT_EQ(Network.GetIdentity().GetLoginStatus(), ELoginStatus::NotLoggedIn);
	}
	ScriptedAccounts::SetAnswer(EScriptedAnswer::Agree);
	EXPECT_TEXT(LogIn(), TEXT("yesof-Rocky"));
	Web.TakeRequests();

	const struct
	{
		EScriptedAnswer Refusal;
		const TCHAR* Invitation;
	} Cases[] = {
		{EScriptedAnswer::Cancel, TEXT("noSend Invite Cancel")}, {EScriptedAnswer::Fail, TEXT("noSend Invite Error")}};
	for (const auto& Case : Cases)
	{
		ScriptedAccounts::SetAnswer(Case.Refusal);
		EXPECT_TEXT(Invite(2), Case.Invitation);
		EXPECT_TEXT(Share(), TEXT("no"));
		EXPECT_TEXT(WriteScore(1), TEXT("no"));
		EXPECT_TEXT(WriteAchievement(), TEXT("no"));
	}
	EXPECT_TEXT(Web.TakeRequests(), TEXT(""));

	// The player agrees, but the network is out of order.
	ScriptedAccounts::SetAnswer(EScriptedAnswer::Agree);
	Web.bBroken = true;
	EXPECT_TEXT(WriteScore(1), TEXT("no"));
	EXPECT_TEXT(ReadFriends(TEXT("Friends")), TEXT("no0"));
}
