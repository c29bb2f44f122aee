#pragma once

#include "ExtendedFacebookTypes.h"
#include "Online/OnlineFriends.h"
#include "Online/SocialNetwork.h"

#include <memory>

class FJsonObject;
class FOnlineIdentityExtendedFacebook;
class FOnlineSharingExtendedFacebook;

/** The player's friends at the network, and those who could be invited to play. */
class FOnlineFriendsExtendedFacebook final : public IOnlineFriends,
											 public std::enable_shared_from_this<FOnlineFriendsExtendedFacebook>
{
public:
	DECLARE_DELEGATE_TwoParams(FOnInvitableFriends, bool bSuccess, const TArray<FFacebookFriend>& Friends);

	FOnlineFriendsExtendedFacebook(const TSharedPtr<FOnlineIdentityExtendedFacebook>& InIdentity,
		const TSharedPtr<FOnlineSharingExtendedFacebook>& InSharing)
		: Identity(InIdentity), Sharing(InSharing)
	{
	}

	/** All lists but "Invitable" are one. */
	virtual bool ReadFriendsList(const FString& ListName, const FOnFriendsListRead& OnRead) override;
	virtual TArray<FOnlineUser> GetFriendsList(const FString& ListName) const override;
	/** Empty for who isn't a friend. */
	FFacebookFriend FindFriend(const FString& Id) const;
	TArray<FFacebookFriend> GetAllFriends() const;

	/** Whoever could be invited. */
	bool QueryInvitableFriends(int32 Limit, const FOnInvitableFriends& OnRead);
	virtual bool SendInvite(const TArray<FString>& Ids, const FOnInviteSent& OnSent) override;

private:
	const TSharedPtr<FOnlineIdentityExtendedFacebook> Identity;
	const TSharedPtr<FOnlineSharingExtendedFacebook> Sharing;
	TMap<FString, FOnlineUser> FriendsById;
	TArray<FOnlineUser> InvitableFriends;

	bool ReadInvitableFriends(const FOnFriendsListRead& OnRead);
	void TakeFriends(const FJsonObject& Answer);
	static FFacebookFriend Describe(const FOnlineUser& Friend);
};
