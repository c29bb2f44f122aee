#pragma once

#include "Core/Function.h"
#include "Core/Name.h"
#include "Core/SharedPointer.h"

class IOnlineAchievements;
class IOnlineFriends;
class IOnlineIdentity;
class IOnlineLeaderboards;
class IOnlineSession;

/** The services of one provider outside the game. It has no more of them than it says: the others are null. */
class IOnlineSubsystem
{
public:
	virtual ~IOnlineSubsystem() = default;

	virtual IOnlineSession* GetSessionInterface() { return nullptr; }
	virtual IOnlineIdentity* GetIdentityInterface() { return nullptr; }
	virtual IOnlineFriends* GetFriendsInterface() { return nullptr; }
	virtual IOnlineAchievements* GetAchievementsInterface() { return nullptr; }
	virtual IOnlineLeaderboards* GetLeaderboardsInterface() { return nullptr; }
	/** The provider's own screen. */
	virtual void ShowUI() {}

	/** Null when there is none of that name. Callers ask each time, because one may come and go. */
	static IOnlineSubsystem* Get(const FName& Name);
	/** Gives back the one whose place it takes. Null leaves the place empty. */
	static TSharedPtr<IOnlineSubsystem> Register(const FName& Name, TSharedPtr<IOnlineSubsystem> Subsystem);

	/** Makes a provider's subsystem when somebody first asks for it. Null when the provider isn't there now. */
	using FFactory = TFunction<TSharedPtr<IOnlineSubsystem>()>;
	/** An empty one takes the place away. */
	static void RegisterPlatformService(const FName& Name, FFactory Factory);
};
