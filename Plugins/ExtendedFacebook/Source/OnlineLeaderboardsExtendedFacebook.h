#pragma once

#include "ExtendedFacebookTypes.h"
#include "Online/OnlineLeaderboards.h"

#include <memory>

class FOnlineIdentityExtendedFacebook;
class FOnlineSharingExtendedFacebook;

/** The network keeps one score for each player of the game. */
class FOnlineLeaderboardsExtendedFacebook final
	: public IOnlineLeaderboards,
	  public std::enable_shared_from_this<FOnlineLeaderboardsExtendedFacebook>
{
public:
	DECLARE_DELEGATE_TwoParams(FOnScoresRead, bool bSuccess, const TArray<FFacebookLeaderboard>& Scores);

	FOnlineLeaderboardsExtendedFacebook(const TSharedPtr<FOnlineIdentityExtendedFacebook>& InIdentity,
		const TSharedPtr<FOnlineSharingExtendedFacebook>& InSharing)
		: Identity(InIdentity), Sharing(InSharing)
	{
	}

	/** The player's own, or those of all players. */
	void ReadLeaderboards(bool bOnlyMe, const FOnScoresRead& OnRead) const;
	virtual bool WriteLeaderboards(const FString& Name, int32 Score) override;
	virtual bool FlushLeaderboards(const FString& Name, const FOnLeaderboardFlushed& OnFlushed) override;

private:
	const TSharedPtr<FOnlineIdentityExtendedFacebook> Identity;
	const TSharedPtr<FOnlineSharingExtendedFacebook> Sharing;
	int32 ScoreToWrite = 0;
};
