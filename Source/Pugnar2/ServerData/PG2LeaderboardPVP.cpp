#include "ServerData/PG2LeaderboardPVP.h"

#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Online/MultiplayerConfig.h"
#include "Online/PG2MultiplayerManager.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2ELOSynchronizer.h"
#include "ServerData/PG2LeaderboardsManager.h"

namespace
{
using FConfig = FMatchmakingRatingConfig;
constexpr float FConfig::*Ceilings[] = {&FConfig::BronzeGroup5Ceiling, &FConfig::BronzeGroup4Ceiling,
	&FConfig::BronzeGroup3Ceiling, &FConfig::BronzeGroup2Ceiling, &FConfig::BronzeGroup1Ceiling,
	&FConfig::SilverGroup5Ceiling, &FConfig::SilverGroup4Ceiling, &FConfig::SilverGroup3Ceiling,
	&FConfig::SilverGroup2Ceiling, &FConfig::SilverGroup1Ceiling, &FConfig::GoldGroup5Ceiling,
	&FConfig::GoldGroup4Ceiling, &FConfig::GoldGroup3Ceiling, &FConfig::GoldGroup2Ceiling, &FConfig::GoldGroup1Ceiling};
constexpr int32 DivisionCount = 5;
constexpr int32 MostPoints = 900000000;
}

FString FPVPLeague::GetBadge() const
{
	static const TCHAR* const Metals[] = {TEXT("bronze"), TEXT("silver"), TEXT("gold"), TEXT("platinum")};
	const int32 Belt = GetIndex() % DivisionCount + 1;
	const int32 Metal = GetIndex() / DivisionCount;
	constexpr int32 Platinum = 3;
	return FString::Printf(TEXT("IT_icon_belt_%d_%s"), Metal == Platinum ? DivisionCount + 1 : Belt, Metals[Metal]);
}

UPG2LeaderboardPVP* UPG2LeaderboardPVP::Init(UPG2LeaderboardsManager* InManager)
{
	const FLeaderboardConfig Config = InManager->ReadConfig(TEXT("PVPBoard"), TEXT("BoardId_PVP"));
	bIsSum = true;
	QueryIds = {.AroundPlayer = 4, .AroundPlayerOrTop = 5};
	Setup(InManager, Config.BoardId, TEXT("LBC"), Config.GameCenterName);
	return this;
}

/** The same steps as for the ratings, which are read after the server's settings. */
void UPG2LeaderboardPVP::BuildLeagues() const
{
	const UPG2MultiplayerManager* Matches = Manager->GetServer()->GetGameInstance()->GetMultiplayerManager();
	const FMatchmakingRatingConfig Config = Matches ? Matches->GetRatingConfig() : FMatchmakingRatingConfig();
	int32 Points = 0;
	for (int32 Step = 0; Step < static_cast<int32>(ARRAY_COUNT(Ceilings)); ++Step)
	{
		const int32 Next = static_cast<int32>(Config.*Ceilings[Step]);
		Leagues.Add(
			{static_cast<uint8>(Step / DivisionCount + 1), DivisionCount - Step % DivisionCount, Points, Next - 1});
		Points = Next;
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
	if (Leagues.IsEmpty())
		BuildLeagues();
	const FPVPLeague* League = Leagues.FindByPredicate(
		[=](const FPVPLeague& Other) { return Points >= Other.MinPoints && Points <= Other.MaxPoints; });
	return League ? *League : Leagues.Last();
}
