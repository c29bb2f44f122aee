#pragma once

#include "Core/SharedPointer.h"
#include "Online/OnlineSubsystem.h"

class FOnlineAchievementsExtendedFacebook;
class FOnlineFriendsExtendedFacebook;
class FOnlineIdentityExtendedFacebook;
class FOnlineLeaderboardsExtendedFacebook;
class FOnlineSharingExtendedFacebook;
class FOnlineUserExtendedFacebook;

/** All that the game does at the social network. It is there while the device has the network's own part. */
class FOnlineSubsystemExtendedFacebook final : public IOnlineSubsystem, FNoncopyable
{
public:
	/** Null without the network. */
	static FOnlineSubsystemExtendedFacebook* Get();
	static TSharedPtr<IOnlineSubsystem> Create();

	FOnlineSubsystemExtendedFacebook();
	~FOnlineSubsystemExtendedFacebook() override;

	virtual IOnlineIdentity* GetIdentityInterface() override;
	virtual IOnlineFriends* GetFriendsInterface() override;
	virtual IOnlineAchievements* GetAchievementsInterface() override;
	virtual IOnlineLeaderboards* GetLeaderboardsInterface() override;

	FOnlineIdentityExtendedFacebook& GetIdentity() const { return *Identity; }
	FOnlineSharingExtendedFacebook& GetSharing() const { return *Sharing; }
	FOnlineFriendsExtendedFacebook& GetFriends() const { return *Friends; }
	FOnlineUserExtendedFacebook& GetUser() const { return *User; }
	FOnlineAchievementsExtendedFacebook& GetAchievements() const { return *Achievements; }
	FOnlineLeaderboardsExtendedFacebook& GetLeaderboards() const { return *Leaderboards; }

private:
	// Those below need those above.
	const TSharedPtr<FOnlineIdentityExtendedFacebook> Identity;
	const TSharedPtr<FOnlineSharingExtendedFacebook> Sharing;
	const TSharedPtr<FOnlineFriendsExtendedFacebook> Friends;
	const TSharedPtr<FOnlineUserExtendedFacebook> User;
	const TSharedPtr<FOnlineAchievementsExtendedFacebook> Achievements;
	const TSharedPtr<FOnlineLeaderboardsExtendedFacebook> Leaderboards;
};
