#pragma once

#include "ServerData/PG2Leaderboard.h"
#include "PG2LeaderboardMiniGame.generated.h"

/** Of one training minigame, or of all together. */
UCLASS()
class UPG2LeaderboardMiniGame : public UPG2Leaderboard
{
	GENERATED_BODY()

public:
	/** 0 jumping rope, 1 heavy bag, 2 speed bag, 3 all. */
	static constexpr int32 KindCount = 4;
	UPG2LeaderboardMiniGame* Init(UPG2LeaderboardsManager* InManager, int32 Kind);

	/** The friends' lines, the best first. Asked for once, unless forced. */
	bool RequestFriends(const FString& Context, const FOnLeaderboardLoaded& OnLoaded, bool bForce = false);
	const FLeaderboardEntries& GetFriends() const { return Friends; }
	void ClearFriends();

protected:
	/** The player may have passed some of them. */
	virtual void OnScoreConfirmed(int32) override { ClearFriends(); }

private:
	FLeaderboardEntries Friends;
	bool bFriendsLoaded = false;
};
