/*
 * Lets content start a request to the network and wait for its end. A static factory in each
 * subclass makes the object and starts the request, while the base class has the two events and
 * keeps the object alive meanwhile. The events carry no data: subclasses with something to show
 * have a property that is filled before the event. Listeners should be bound as soon as the
 * factory returns, as the request is under way by then.
 */
#pragma once

#include "ExtendedFacebookTypes.h"
#include "Object/DelegateMacros.h"
#include "ExtendedFacebookActions.generated.h"

class FOnlineSubsystemExtendedFacebook;

/* Both events share this type, which lets Finish choose between them in one expression. */
DECLARE_DYNAMIC_MULTICAST_DELEGATE(FOnExtendedFacebookAction);

/**
 * One thing that the content wants of the network. It begins when it is made, lives until it has ended, and ends on a
 * later frame with one of its two events. Without the network neither comes.
 */
UCLASS()
class UExtendedFacebookAction : public UObject
{
	GENERATED_BODY()

public:
	/* An action ends once, so a listener hears one of the two events and not both. */
	UPROPERTY(BlueprintAssignable)
	FOnExtendedFacebookAction OnSuccess;
	UPROPERTY(BlueprintAssignable)
	FOnExtendedFacebookAction OnFail;

protected:
	/** Ends this one. */
	TFunction<void(bool)> Begin();
	/* Reached through the function that Begin returns. It takes back the root, so it belongs after
	   Begin. */
	void Finish(bool bSuccess);
};

/* Succeeds only if the network also has a long enough token after the login. */
UCLASS()
class UFacebookLogin : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	static UFacebookLogin* FacebookLogin();

private:
	/* The subscription to the identity's login event, kept so that the callback can take it off
	   again. */
	FDelegateHandle Handle;
};

UCLASS()
class UFacebookLogout : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	static UFacebookLogout* FacebookLogout();

private:
	/* The same for the logout event. */
	FDelegateHandle Handle;
};

/* Tells only whether the list was read. The friends themselves are to be had from
   GetAllCachedFacebookFriends. */
UCLASS()
class UQueryFriends : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	static UQueryFriends* QueryFriends();
};

UCLASS()
class UQueryInvitableFriends : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	/* Empty until an event comes, then whatever the network gave, even with OnFail. */
	UPROPERTY(BlueprintReadOnly)
	TArray<FFacebookFriend> InvitableFriends;

	/* The limit is handed to the network unchecked. */
	static UQueryInvitableFriends* QueryInvitableFriends(int32 Limit);
};

UCLASS()
class UInviteFriends : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	/* Taken from the network's answer, not copied from FriendsIds, so the two may differ. */
	UPROPERTY(BlueprintReadOnly)
	TArray<FString> InvitedFriends;

	static UInviteFriends* InviteFriends(const TArray<FString>& FriendsIds);
};

/** Tells others where the game can be had. */
UCLASS()
class UAppInvite : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	static UAppInvite* AppInvite(const FString& AppLinkURL);
};

/* Keeps no achievements itself; GetAllCachedFacebookAchievements asks the same object for them. */
UCLASS()
class UQueryAchievements : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	static UQueryAchievements* QueryAchievements();
};

UCLASS()
class UWriteAchievement : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	static UWriteAchievement* WriteAchievement(const FName& AchievementID);
};

UCLASS()
class UReadLeaderboard : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	/* Set just before the event, on failure too. */
	UPROPERTY(BlueprintReadOnly)
	TArray<FFacebookLeaderboard> Scores;

	static UReadLeaderboard* ReadLeaderboard(bool ReadOnlyMe);
};

/* Two steps in one action: the score is written and then flushed, and the events speak of the
   flush. */
UCLASS()
class UWriteAndFlushLeaderboards : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	static UWriteAndFlushLeaderboards* WriteAndFlushLeaderboards(int32 Score);
};

UCLASS()
class URequestNewReadPermissions : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	/** "public_profile" and the like. */
	static URequestNewReadPermissions* RequestNewReadPermissions(const TArray<FString>& PermissionsSet);
};

UCLASS()
class URequestNewPublishPermissions : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	/** The player decides at the network who sees it. */
	static URequestNewPublishPermissions* RequestNewPublishPermissions(
		const TArray<FString>& PermissionsSet, EPermissionsPrivacy PermissionsPrivacy);
};

UCLASS()
class UOpenGraphPost : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	/* The parameters become a map on the way, so their order is lost and a repeated key keeps its
	   last value. */
	static UOpenGraphPost* OpenGraphPost(
		const FString& GraphPath, const TArray<FFacebookOpenGraphParameter>& OpenGraphParameters, bool ShareOnTimeline);
};

/* Has two factories, with and without a picture. The events don't say which one was used. */
UCLASS()
class USharePost : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	static USharePost* SharePost(const FString& Message, const TArray<FString>& TaggedFriends);
	/* Copies the picture, so the caller may change or drop its own afterwards. */
	static USharePost* ShareImage(const FString& Message, const TArray<FString>& TaggedFriends, const FPicture& Image);
};

UCLASS()
class UShareLinkContent : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	static UShareLinkContent* ShareLinkContent(const FFacebookShareLinkContent& ShareParameter);
};

/* Only the photo: unlike ShareImage, it takes no message and no tagged friends. */
UCLASS()
class USharePhotoContent : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	static USharePhotoContent* SharePhotoContent(const FPicture& Photo);
};

/* Asks about one user at a time and says only whether that worked. */
UCLASS()
class UFacebookQueryUserInfo : public UExtendedFacebookAction
{
	GENERATED_BODY()

public:
	static UFacebookQueryUserInfo* FacebookQueryUserInfo(const FString& UserId);
};
