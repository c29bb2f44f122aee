#pragma once

#include "Core/Array.h"
#include "Object/DelegateMacros.h"
#include "Online/OnlineUser.h"

DECLARE_DELEGATE_TwoParams(FOnFriendsListRead, bool bSuccess, const FString& Error);
DECLARE_DELEGATE_ThreeParams(FOnInviteSent, bool bSuccess, const TArray<FString>& Invited, const FString& Error);

/** The player's friends at a provider: "Friends" play already, those in "Invitable" might. */
class IOnlineFriends
{
public:
	virtual ~IOnlineFriends() = default;

	/** False when nobody is logged in; the answer says so, too. */
	virtual bool ReadFriendsList(const FString& ListName, const FOnFriendsListRead& OnRead) = 0;
	/** As it was read last. */
	virtual TArray<FOnlineUser> GetFriendsList(const FString& ListName) const = 0;
	/** The player sees the invitation first. False when nobody is logged in; the answer says so, too. */
	virtual bool SendInvite(const TArray<FString>& Ids, const FOnInviteSent& OnSent) = 0;
};
