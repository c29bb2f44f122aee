#include "ServerData/PG2LeaderboardPVP.h"

#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2ELOSynchronizer.h"
#include "ServerData/PG2LeaderboardsManager.h"

namespace
{
const TCHAR* const TierNames[] = {TEXT("Bronze"), TEXT("Silver"), TEXT("Gold")};
constexpr int32 DivisionCount = 5;
constexpr int32 MostPoints = 900000000;
}

UPG2LeaderboardPVP* UPG2LeaderboardPVP::Init(UPG2LeaderboardsManager* InManager)
{
	const FLeaderboardConfig Config = InManager->ReadConfig(TEXT("PVPBoard"), TEXT("BoardId_PVP"));
	QueryIds = {.AroundPlayer = 4, .AroundPlayerOrTop = 5};
	Setup(InManager, Config.BoardId, TEXT("LBC"), Config.GameCenterName);
	BuildLeagues();
	return this;
}

void UPG2LeaderboardPVP::BuildLeagues()
{
	const UPG2ControllerOnlineSettings& Settings =
		*Manager->GetServer()->GetGameInstance()->GetControllerOnlineSettings();
	int32 Points = 0;
	for (uint8 Tier = 0; Tier < ARRAY_COUNT(TierNames); ++Tier)
	{
		for (int32 Division = DivisionCount; Division > 0; --Division)
		{
			const FString Name = TierNames[Tier] + FString::FromInt(Division);
			const int32 Next = Settings.GetInt(Name, TEXT("PVPLeagues"), Points);
			Leagues.Add({static_cast<uint8>(Tier + 1), Division, Points, Next - 1});
			Points = Next;
		}
	}
	Leagues.Add({4, DivisionCount, Points, MostPoints});
}

void UPG2LeaderboardPVP::SetOwnEntry(const FLeaderboardEntry& Entry)
{
	Super::SetOwnEntry(Entry);
	SetElo(Entry.Score);
}

void UPG2LeaderboardPVP::OnScoreConfirmed(int32 Value)
{
	SetElo(Value);
}

void UPG2LeaderboardPVP::SetElo(int32 Elo)
{
	ELOSynchronizer->SetElo(Elo);
	if (UPG2ControllerAnalyticsHelper* Helper = Manager->GetServer()->GetGameInstance()->GetControllerAnalyticsHelper())
		Helper->SetLeague(GetLeagueForPoints(ELOSynchronizer->GetElo()).GetIndex());
}

int32 UPG2LeaderboardPVP::GetElo() const
{
	return Manager->GetServer()->IsCheckedIn() ? ELOSynchronizer->GetElo() : 0;
}

const FPVPLeague& UPG2LeaderboardPVP::GetLeagueForPoints(int32 Points) const
{
	const FPVPLeague* League = Leagues.FindByPredicate(
		[=](const FPVPLeague& Other) { return Points >= Other.MinPoints && Points <= Other.MaxPoints; });
	return League ? *League : Leagues.Last();
}
