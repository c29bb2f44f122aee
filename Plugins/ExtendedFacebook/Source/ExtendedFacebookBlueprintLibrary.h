#pragma once

#include "ExtendedFacebookTypes.h"
#include "ExtendedFacebookBlueprintLibrary.generated.h"

/** What is known of the network at this moment, for the content. Without the network nothing is. */
UCLASS()
class UOnlineSubsystemExtendedFacebookBlueprintLibrary : public UObject
{
	GENERATED_BODY()

public:
	static FString GetUserId();
	static FString GetUsername();
	static FString GetAccessToken();
	static bool CheckIfPlayerLoggedIn();
	// These are false only without the network.
	static bool GetAllCachedFacebookUsersInfo(TArray<FFacebookProfile>& Users);
	static FFacebookProfile GetCachedFacebookUserInfo(const FString& UserId);
	static bool GetAllCachedFacebookFriends(TArray<FFacebookFriend>& Friends);
	static FFacebookFriend GetCachedFacebookFriend(const FString& FriendId);
	static bool GetAllCachedFacebookAchievements(TArray<FFacebookAchievement>& Achievements);
};
