/*
 * Answers the content's questions from what the network's objects hold, at once and without
 * events. Each function looks the network up anew and copes with its absence by giving an empty
 * value or false, so callers need no check of their own.
 */
#include "ExtendedFacebookBlueprintLibrary.h"

#include "OnlineAchievementsExtendedFacebook.h"
#include "OnlineFriendsExtendedFacebook.h"
#include "OnlineIdentityExtendedFacebook.h"
#include "OnlineSubsystemExtendedFacebook.h"
#include "OnlineUserExtendedFacebook.h"

using FNetwork = FOnlineSubsystemExtendedFacebook;
using ULibrary = UOnlineSubsystemExtendedFacebookBlueprintLibrary;

// An empty id may just mean that there is no network.
FString ULibrary::GetUserId()
{
	const FNetwork* Network = FNetwork::Get();
	return Network ? Network->GetIdentity().GetUniquePlayerId() : FString();
}

FString ULibrary::GetUsername()
{
	const FNetwork* Network = FNetwork::Get();
	return Network ? Network->GetIdentity().GetPlayerNickname() : FString();
}

FString ULibrary::GetAccessToken()
{
	const FNetwork* Network = FNetwork::Get();
	return Network ? Network->GetIdentity().GetAuthToken() : FString();
}

bool ULibrary::CheckIfPlayerLoggedIn()
{
	const FNetwork* Network = FNetwork::Get();
	return Network && Network->GetIdentity().IsLoggedIn();
}

bool ULibrary::GetAllCachedFacebookUsersInfo(TArray<FFacebookProfile>& Users)
{
	const FNetwork* Network = FNetwork::Get();
	// Whatever the caller had in the list is replaced, without a network by nothing. The empty
	// array is spelled out because both branches need one type.
	Users = Network ? Network->GetUser().GetAllCachedUserInfo() : TArray<FFacebookProfile>();
	// True says that there is a network, not that any user was found.
	return Network != nullptr;
}

FFacebookProfile ULibrary::GetCachedFacebookUserInfo(const FString& UserId)
{
	const FNetwork* Network = FNetwork::Get();
	// Without a network the profile is a default one, with an empty ID.
	return Network ? Network->GetUser().GetCachedUserInfo(UserId) : FFacebookProfile();
}

bool ULibrary::GetAllCachedFacebookFriends(TArray<FFacebookFriend>& Friends)
{
	const FNetwork* Network = FNetwork::Get();
	Friends = Network ? Network->GetFriends().GetAllFriends() : TArray<FFacebookFriend>();
	return Network != nullptr;
}

FFacebookFriend ULibrary::GetCachedFacebookFriend(const FString& FriendId)
{
	const FNetwork* Network = FNetwork::Get();
	return Network ? Network->GetFriends().FindFriend(FriendId) : FFacebookFriend();
}

bool ULibrary::GetAllCachedFacebookAchievements(TArray<FFacebookAchievement>& Achievements)
{
	const FNetwork* Network = FNetwork::Get();
	if (!Network)
		return false;
	// Emptied first, or repeated calls would pile up. Without a network this isn't reached, and
	// the caller's list stays as it was.
	Achievements.Empty();
	// The ids are only the keys of the cache; each achievement has its own ID as well.
	for (const auto& [Id, Achievement] : Network->GetAchievements().GetCachedAchievements())
		Achievements.Add(Achievement);
	return true;
}
