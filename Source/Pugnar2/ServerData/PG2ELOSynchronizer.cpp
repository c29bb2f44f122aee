#include "ServerData/PG2ELOSynchronizer.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2LeaderboardPVP.h"
#include "ServerData/PG2LeaderboardsManager.h"

void UPG2ELOSynchronizer::ApplyEloChange(int32 Delta)
{
	const int32 Change = FMath::Max(Delta, -Elo);
	if (Change == 0)
		return;
	Owner->GetPVPLeaderboard()->AddScore(Change);
	if (UPG2ControllerAnalyticsHelper* Helper = Owner->GetServer()->GetGameInstance()->GetControllerAnalyticsHelper())
		Helper->SetLeague(Owner->GetPVPLeaderboard()->GetLeagueForPoints(Elo).GetIndex());
}

void UPG2ELOSynchronizer::SetElo(int32 Value)
{
	// Who hasn't fought yet has none.
	if (Value == 0 && Elo == 0)
		return;
	Elo = FMath::Max(Value, 0);
	SyncToProfile();
}

void UPG2ELOSynchronizer::SyncToProfile() const
{
	UPG2PlayerProfile* Profile = Owner->GetServer()->GetGameInstance()->GetPlayerProfile();
	UPG2FighterProfile* Fighter = Profile->GetCurrentFighter();
	if (Fighter->GetEloRating() == Elo)
		return;
	Fighter->SetBasicValue(Elo);
	Profile->Save();
}
