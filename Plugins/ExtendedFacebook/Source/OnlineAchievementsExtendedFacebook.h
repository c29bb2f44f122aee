#pragma once

#include "ExtendedFacebookTypes.h"
#include "Online/OnlineAchievements.h"

#include <memory>

class FJsonObject;
class FOnlineIdentityExtendedFacebook;
class FOnlineSharingExtendedFacebook;

/** What the player has achieved, as others at the network see it. */
class FOnlineAchievementsExtendedFacebook final
	: public IOnlineAchievements,
	  public std::enable_shared_from_this<FOnlineAchievementsExtendedFacebook>
{
public:
	FOnlineAchievementsExtendedFacebook(const TSharedPtr<FOnlineIdentityExtendedFacebook>& InIdentity,
		const TSharedPtr<FOnlineSharingExtendedFacebook>& InSharing)
		: Identity(InIdentity), Sharing(InSharing)
	{
	}

	/** The network knows no percentages. */
	virtual void WriteAchievements(
		const TMap<FString, float>& Achievements, const FOnAchievementsDone& OnDone) override;
	void QueryAchievements(const FOnAchievementsDone& OnDone);
	const TMap<FString, FFacebookAchievement>& GetCachedAchievements() const { return CachedAchievements; }

private:
	const TSharedPtr<FOnlineIdentityExtendedFacebook> Identity;
	const TSharedPtr<FOnlineSharingExtendedFacebook> Sharing;
	TMap<FString, FFacebookAchievement> CachedAchievements;

	bool TakeAchievements(const FJsonObject& Answer);
};
