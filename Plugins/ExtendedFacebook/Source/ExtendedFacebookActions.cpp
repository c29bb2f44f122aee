/*
 * Starts requests to the network and turns their answers into events. Each factory makes an
 * action, gives the network a callback and returns the action at once, so that the caller can bind
 * its events. Begin roots the action and returns the function that ends it; the callback stores
 * what came, if the action keeps it, and calls that function, and Finish unroots the action and
 * broadcasts. Without a network Begin isn't reached, so the action comes back unrooted and stays
 * silent.
 */
#include "ExtendedFacebookActions.h"

#include "OnlineAchievementsExtendedFacebook.h"
#include "OnlineFriendsExtendedFacebook.h"
#include "OnlineIdentityExtendedFacebook.h"
#include "OnlineLeaderboardsExtendedFacebook.h"
#include "OnlineSharingExtendedFacebook.h"
#include "OnlineSubsystemExtendedFacebook.h"
#include "OnlineUserExtendedFacebook.h"

using FNetwork = FOnlineSubsystemExtendedFacebook;

// The returned function holds a bare pointer, which stays good only because the root keeps the
// action from garbage collection. Whoever calls Begin must see to it that the function is run, or
// the action is never released.
TFunction<void(bool)> UExtendedFacebookAction::Begin()
{
	AddToRoot();
	return [this](bool bSuccess) { Finish(bSuccess); };
}

void UExtendedFacebookAction::Finish(bool bSuccess)
{
	// From here on the action lives only while something else refers to it, so a listener that
	// needs its results later must hold it.
	RemoveFromRoot();
	(bSuccess ? OnSuccess : OnFail).Broadcast();
}

UFacebookLogin* UFacebookLogin::FacebookLogin()
{
	// A login that reports success with a shorter token still ends in OnFail: 10 characters fail,
	// 11 pass.
	constexpr int32 ShortestToken = 11;
	UFacebookLogin* Action = NewObject<UFacebookLogin>();
	FNetwork* Network = FNetwork::Get();
	if (!Network)
		return Action;
	const auto End = Action->Begin();
	// Subscribed before Login is called, so that the answer can't be missed. The event belongs to
	// the identity and outlives this login, hence the handle: a subscription left on would run
	// again at the next login, for an action that has already ended.
	Action->Handle = Network->GetIdentity().OnLoginComplete.AddLambda(
		[Action, End](bool bSuccess, const FString&, const FString&)
		{
			IOnlineIdentity& Identity = FNetwork::Get()->GetIdentity();
			Identity.OnLoginComplete.Remove(Action->Handle);
			End(bSuccess && Identity.GetAuthToken().Len() >= ShortestToken);
		});
	Network->GetIdentity().Login({});
	return Action;
}

UFacebookLogout* UFacebookLogout::FacebookLogout()
{
	UFacebookLogout* Action = NewObject<UFacebookLogout>();
	FNetwork* Network = FNetwork::Get();
	if (!Network)
		return Action;
	const auto End = Action->Begin();
	// Works as the login does, but the network's word is passed on as it is, with no look at the
	// token.
	Action->Handle = Network->GetIdentity().OnLogoutComplete.AddLambda(
		[Action, End](bool bSuccess)
		{
			FNetwork::Get()->GetIdentity().OnLogoutComplete.Remove(Action->Handle);
			End(bSuccess);
		});
	Network->GetIdentity().Logout();
	return Action;
}

UQueryFriends* UQueryFriends::QueryFriends()
{
	UQueryFriends* Action = NewObject<UQueryFriends>();
	// Begin is called while the callback is being built, thus only with a network. Called earlier,
	// it would root an action that nothing ends. The factories below keep to the same order.
	if (FNetwork* Network = FNetwork::Get())
		Network->GetFriends().ReadFriendsList(TEXT("Friends"),
			FOnFriendsListRead::CreateLambda(
				[End = Action->Begin()](bool bSuccess, const FString&) { End(bSuccess); }));
	return Action;
}

UQueryInvitableFriends* UQueryInvitableFriends::QueryInvitableFriends(int32 Limit)
{
	UQueryInvitableFriends* Action = NewObject<UQueryInvitableFriends>();
	if (FNetwork* Network = FNetwork::Get())
		Network->GetFriends().QueryInvitableFriends(Limit,
			FOnlineFriendsExtendedFacebook::FOnInvitableFriends::CreateLambda(
				[Action, End = Action->Begin()](bool bSuccess, const TArray<FFacebookFriend>& Friends)
				{
					// Stored before End, because End broadcasts and listeners read the list from
					// the action. It is stored after a failure too.
					Action->InvitableFriends = Friends;
					End(bSuccess);
				}));
	return Action;
}

UInviteFriends* UInviteFriends::InviteFriends(const TArray<FString>& FriendsIds)
{
	UInviteFriends* Action = NewObject<UInviteFriends>();
	if (FNetwork* Network = FNetwork::Get())
		Network->GetFriends().SendInvite(FriendsIds,
			FOnInviteSent::CreateLambda(
				[Action, End = Action->Begin()](bool bSuccess, const TArray<FString>& Invited, const FString&)
				{
					// As above, the list must be in place before the event goes out.
					Action->InvitedFriends = Invited;
					End(bSuccess);
				}));
	return Action;
}

UAppInvite* UAppInvite::AppInvite(const FString& AppLinkURL)
{
	UAppInvite* Action = NewObject<UAppInvite>();
	// The function from Begin already has the shape that sharing wants, so it goes in without a
	// lambda around it.
	if (FNetwork* Network = FNetwork::Get())
		Network->GetSharing().ShareLinkContent(AppLinkURL, Action->Begin());
	return Action;
}

UQueryAchievements* UQueryAchievements::QueryAchievements()
{
	UQueryAchievements* Action = NewObject<UQueryAchievements>();
	if (FNetwork* Network = FNetwork::Get())
		Network->GetAchievements().QueryAchievements(FOnAchievementsDone::CreateLambda(Action->Begin()));
	return Action;
}

UWriteAchievement* UWriteAchievement::WriteAchievement(const FName& AchievementID)
{
	UWriteAchievement* Action = NewObject<UWriteAchievement>();
	// The name goes over as text, in a list of one.
	if (FNetwork* Network = FNetwork::Get())
		Network->GetAchievements().WriteAchievements(
			{{AchievementID.ToString(), 0.0f}}, FOnAchievementsDone::CreateLambda(Action->Begin()));
	return Action;
}

UReadLeaderboard* UReadLeaderboard::ReadLeaderboard(bool ReadOnlyMe)
{
	UReadLeaderboard* Action = NewObject<UReadLeaderboard>();
	if (FNetwork* Network = FNetwork::Get())
		Network->GetLeaderboards().ReadLeaderboards(ReadOnlyMe,
			FOnlineLeaderboardsExtendedFacebook::FOnScoresRead::CreateLambda(
				[Action, End = Action->Begin()](bool bSuccess, const TArray<FFacebookLeaderboard>& Scores)
				{
					// Also before End, for the listeners of either event.
					Action->Scores = Scores;
					End(bSuccess);
				}));
	return Action;
}

UWriteAndFlushLeaderboards* UWriteAndFlushLeaderboards::WriteAndFlushLeaderboards(int32 Score)
{
	const TCHAR* const Board = TEXT("Facebook");
	UWriteAndFlushLeaderboards* Action = NewObject<UWriteAndFlushLeaderboards>();
	FNetwork* Network = FNetwork::Get();
	// The score is flushed only once the write has been accepted. Begin belongs to the flush, so
	// the events tell how the flush ended.
	if (Network && Network->GetLeaderboards().WriteLeaderboards(Board, Score))
		Network->GetLeaderboards().FlushLeaderboards(Board, FOnLeaderboardFlushed::CreateLambda(Action->Begin()));
	return Action;
}

URequestNewReadPermissions* URequestNewReadPermissions::RequestNewReadPermissions(const TArray<FString>& PermissionsSet)
{
	URequestNewReadPermissions* Action = NewObject<URequestNewReadPermissions>();
	// Reading and publishing permissions go through the same call; the names in the set make the
	// difference.
	if (FNetwork* Network = FNetwork::Get())
		Network->GetSharing().RequestPermissions(PermissionsSet, Action->Begin());
	return Action;
}

URequestNewPublishPermissions* URequestNewPublishPermissions::RequestNewPublishPermissions(
	const TArray<FString>& PermissionsSet, EPermissionsPrivacy PermissionsPrivacy)
{
	URequestNewPublishPermissions* Action = NewObject<URequestNewPublishPermissions>();
	if (FNetwork* Network = FNetwork::Get())
		Network->GetSharing().RequestPermissions(PermissionsSet, Action->Begin());
	return Action;
}

UOpenGraphPost* UOpenGraphPost::OpenGraphPost(
	const FString& GraphPath, const TArray<FFacebookOpenGraphParameter>& OpenGraphParameters, bool ShareOnTimeline)
{
	UOpenGraphPost* Action = NewObject<UOpenGraphPost>();
	TMap<FString, FString> Parameters;
	// Add replaces the value of a key that is there already: "a" = "1" followed by "a" = "2" sends
	// only "2".
	for (const FFacebookOpenGraphParameter& Parameter : OpenGraphParameters)
		Parameters.Add(Parameter.Key, Parameter.Value);
	if (FNetwork* Network = FNetwork::Get())
		Network->GetSharing().OpenGraphPost(GraphPath, Parameters, ShareOnTimeline, Action->Begin());
	return Action;
}

USharePost* USharePost::SharePost(const FString& Message, const TArray<FString>& TaggedFriends)
{
	USharePost* Action = NewObject<USharePost>();
	// The null pointer stands for a post without a picture; ShareImage makes the same call with
	// one.
	if (FNetwork* Network = FNetwork::Get())
		Network->GetSharing().SharePost(Message, TaggedFriends, nullptr, Action->Begin());
	return Action;
}

USharePost* USharePost::ShareImage(const FString& Message, const TArray<FString>& TaggedFriends, const FPicture& Image)
{
	USharePost* Action = NewObject<USharePost>();
	// The picture is copied into shared memory, so the post doesn't depend on the caller's own
	// after this returns.
	if (FNetwork* Network = FNetwork::Get())
		Network->GetSharing().SharePost(Message, TaggedFriends, MakeShared<FPicture>(Image), Action->Begin());
	return Action;
}

UShareLinkContent* UShareLinkContent::ShareLinkContent(const FFacebookShareLinkContent& ShareParameter)
{
	UShareLinkContent* Action = NewObject<UShareLinkContent>();
	// The address is all that is taken from the struct, which makes this the same request as
	// UAppInvite's.
	if (FNetwork* Network = FNetwork::Get())
		Network->GetSharing().ShareLinkContent(ShareParameter.ContentURL, Action->Begin());
	return Action;
}

USharePhotoContent* USharePhotoContent::SharePhotoContent(const FPicture& Photo)
{
	USharePhotoContent* Action = NewObject<USharePhotoContent>();
	if (FNetwork* Network = FNetwork::Get())
		Network->GetSharing().SharePhotoContent(Photo, Action->Begin());
	return Action;
}

UFacebookQueryUserInfo* UFacebookQueryUserInfo::FacebookQueryUserInfo(const FString& UserId)
{
	UFacebookQueryUserInfo* Action = NewObject<UFacebookQueryUserInfo>();
	// A list of one user. The ids that come back are dropped; GetCachedFacebookUserInfo in the
	// blueprint library asks the same user object for the profile.
	if (FNetwork* Network = FNetwork::Get())
		Network->GetUser().QueryUserInfo({UserId},
			FOnlineUserExtendedFacebook::FOnUserInfoRead::CreateLambda(
				[End = Action->Begin()](bool bSuccess, const TArray<FString>&, const FString&) { End(bSuccess); }));
	return Action;
}
