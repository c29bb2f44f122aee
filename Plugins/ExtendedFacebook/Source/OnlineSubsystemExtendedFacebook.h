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

	// What the network may learn beyond what the player does there.

	/** How often he plays. */
	static void SetAutoLogAppEventsEnabled(bool bEnabled);
	/** These concern a part of the network that isn't on these machines. */
	static void SetAdvertiserIDCollectionEnabled(bool bEnabled)
	{
		ReportSwitch(TEXT("Advertising identifier"), bEnabled);
	}
	static void SetAdvertiserTrackingEnabled(bool bEnabled) { ReportSwitch(TEXT("Tracking"), bEnabled); }

	FOnlineIdentityExtendedFacebook& GetIdentity() const { return *Identity; }
	FOnlineSharingExtendedFacebook& GetSharing() const { return *Sharing; }
	FOnlineFriendsExtendedFacebook& GetFriends() const { return *Friends; }
	FOnlineUserExtendedFacebook& GetUser() const { return *User; }
	FOnlineAchievementsExtendedFacebook& GetAchievements() const { return *Achievements; }
	FOnlineLeaderboardsExtendedFacebook& GetLeaderboards() const { return *Leaderboards; }

private:
	static void ReportSwitch(const TCHAR* Name, bool bEnabled);

	// Those below need those above.
	const TSharedPtr<FOnlineIdentityExtendedFacebook> Identity;
	const TSharedPtr<FOnlineSharingExtendedFacebook> Sharing;
	const TSharedPtr<FOnlineFriendsExtendedFacebook> Friends;
	const TSharedPtr<FOnlineUserExtendedFacebook> User;
	const TSharedPtr<FOnlineAchievementsExtendedFacebook> Achievements;
	const TSharedPtr<FOnlineLeaderboardsExtendedFacebook> Leaderboards;
};
