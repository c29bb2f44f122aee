#include "ServerData/PG2LeaderboardMiniGame.h"

#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2LeaderboardsManager.h"

UPG2LeaderboardMiniGame* UPG2LeaderboardMiniGame::Init(UPG2LeaderboardsManager* InManager, int32 Kind)
{
	static const struct
	{
		const TCHAR* Name;
		const TCHAR* RemoteKey;
	} Kinds[KindCount] = {
		{TEXT("Jumpingrope"), TEXT("BoardId_MG_Jump")},
		{TEXT("Heavybag"), TEXT("BoardId_MG_Heavy")},
		{TEXT("Speedbag"), TEXT("BoardId_MG_Speed")},
		{TEXT("Total"), TEXT("BoardId_MG_Total")},
	};
	const FString Prefix = FString(TEXT("MiniGame_")) + Kinds[Kind].Name;
	const FLeaderboardConfig Config = InManager->ReadConfig(Prefix + TEXT("_Board"), Kinds[Kind].RemoteKey);
	QueryIds = {.Top = 7, .AroundPlayer = 9, .AroundPlayerOrTop = 9};
	Setup(InManager, Config.BoardId, FString::Printf(TEXT("LMG_%i"), Config.BoardId), Config.GameCenterName);
	return this;
}

bool UPG2LeaderboardMiniGame::RequestFriends(const FString& Context, const FOnLeaderboardLoaded& OnLoaded, bool bForce)
{
	if (bFriendsLoaded && !bForce)
	{
		OnLoaded.ExecuteIfBound(Context, Friends, true);
		return false;
	}
	const auto OnAnswer = [this, OnLoaded](const FString& Name, const FLeaderboardEntries& Entries, bool bSuccess)
	{
		bFriendsLoaded |= bSuccess;
		if (bSuccess)
			Friends = Entries;
		Friends.Sort([](const TSharedPtr<FLeaderboardEntry>& A, const TSharedPtr<FLeaderboardEntry>& B)
			{ return A->Position < B->Position; });
		OnLoaded.ExecuteIfBound(Name, Friends, bSuccess);
	};
	constexpr uint8 FriendsQuery = 10;
	return Request(Context, FScoreQuery::Friends(FriendsQuery, GetBoardId()),
		FOnLeaderboardLoaded::CreateWeakLambda(this, OnAnswer));
}

void UPG2LeaderboardMiniGame::ClearFriends()
{
	Friends.Empty();
	bFriendsLoaded = false;
}
